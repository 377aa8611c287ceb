/** The host's texts in Hindi and Tamil, by module. What is missing shows in English. */
const texts: Record<string, Record<string, [hindi: string, tamil: string]>> = {
  com: {},
  ds: {
    ds_hns_contact_us: ['संपर्क करें', 'எங்களை தொடர்பு கொள்ளுங்கள்'],
    ds_hns_no: ['नहीं', 'இல்லை'],
    ds_hns_no_ticket_yet: ['अभी कोई टिकट नहीं है', 'இதுவரை டிக்கெட்டுகள் இல்லை'],
    ds_hns_ticket_shown: ['आपके सभी टिकट यहां दिखाई देंगे', 'உங்கள் எல்லா டிக்கெட்டுகளும் இங்கே காட்டப்படும்'],
    ds_hns_yes: ['हां', 'ஆம்'],
  },
  gps: {
    gps_vd_ubl_op_are_you_near: ['क्या आप गाड़ी के पास हैं?', 'நீங்கள் வாகனத்தின் அருகில் இருக்கிறீர்களா?'],
    gps_vd_ubl_op_vehicle_low_network: ['गाड़ी कमज़ोर नेटवर्क में है', 'வாகனம் குறைந்த நெட்வொர்க்கில் உள்ளது'],
    gps_vd_ubl_op_yes_near_vehicle: ['हां, मैं गाड़ी के पास हूं', 'ஆம், நான் வாகனத்தின் அருகில் இருக்கிறேன்'],
    gps_vd_ubl_op_no_driver_near: [
      'नहीं, ड्राइवर गाड़ी के पास है',
      'இல்லை, ஓட்டுநர் வாகனத்தின் அருகில் இருக்கிறார்',
    ],
    gps_vd_ubl_op_unlock_via_ble: [
      'ब्लूटूथ से इंजन अनलॉक हो रहा है...',
      'புளூடூத் மூலம் எஞ்சின் திறக்கப்படுகிறது...',
    ],
    gps_vd_ubl_op_ble_connection_fail: ['ब्लूटूथ कनेक्ट नहीं हुआ!', 'புளூடூத் இணைப்பு தோல்வியடைந்தது!'],
    gps_vd_ubl_op_make_sure_device_close: [
      'ध्यान रखें कि अनलॉक करने वाला फ़ोन गाड़ी के पास हो।',
      'திறக்கப் பயன்படுத்தும் ஃபோன் வாகனத்தின் அருகில் இருப்பதை உறுதிசெய்யவும்.',
    ],
    gps_vd_ubl_op_enable_driver: ['ड्राइवर को अनलॉक करने दें', 'ஓட்டுநர் திறக்க அனுமதிக்கவும்'],
    gps_vd_ubl_op_retry: ['फिर कोशिश करें', 'மீண்டும் முயலவும்'],
    gps_vd_ubl_op_raise_ticket: ['टिकट बनाएं', 'டிக்கெட் பதிவு செய்யவும்'],
    gps_vd_ubl_op_give_driver_number: ['ड्राइवर का नंबर दें', 'ஓட்டுநரின் எண்ணைத் தரவும்'],
    gps_vd_ubl_op_unlock_shared_number: [
      'अनलॉक लिंक इस नंबर पर भेजा जाएगा',
      'திறப்பதற்கான இணைப்பு இந்த எண்ணுக்குப் பகிரப்படும்',
    ],
    gps_vd_ubl_op_share_link: ['लिंक शेयर करें', 'இணைப்பைப் பகிரவும்'],
    gps_vd_ubl_op_invalid_number: ['गलत नंबर', 'தவறான எண்'],
    gps_vd_ubl_op_unlock_sent_success_title: [
      'अनलॉक लिंक भेज दिया गया',
      'திறப்பதற்கான இணைப்பு அனுப்பப்பட்டது',
    ],
    gps_vd_ubl_op_unlock_sent_success_subtitle: [
      'हमने %s पर WhatsApp और SMS से अनलॉक लिंक भेजा है। यह सिर्फ़ 30 मिनट तक चलेगा',
      '%s எண்ணுக்கு WhatsApp மற்றும் SMS மூலம் இணைப்பை அனுப்பியுள்ளோம். இது 30 நிமிடங்களுக்கு மட்டுமே செல்லும்',
    ],
    gps_vd_ubl_op_failed_send_link_title: [
      'अनलॉक लिंक नहीं भेजा जा सका',
      'திறப்பதற்கான இணைப்பை அனுப்ப முடியவில்லை',
    ],
    gps_vd_ubl_op_failed_send_link_subtitle: [
      'हम %s पर अनलॉक लिंक नहीं भेज सके। कृपया दूसरा नंबर दें या फिर से भेजें।',
      '%s எண்ணுக்கு இணைப்பை அனுப்ப முடியவில்லை. வேறு எண்ணை முயலவும் அல்லது மீண்டும் அனுப்பவும்.',
    ],
    gps_vd_ubl_op_resend_link: ['लिंक फिर भेजें', 'இணைப்பை மீண்டும் அனுப்பவும்'],
    gps_vd_ubl_op_link_shared_to: ['लिंक इन्हें भेजा', 'இணைப்பு பகிரப்பட்டவர்'],
    gps_vd_ubl_op_link_shared_via: ['लिंक इससे भेजा', 'இணைப்பு பகிரப்பட்ட வழி'],
    gps_vd_ubl_op_edit_link: ['बदलें', 'திருத்தவும்'],
    gps_vd_ubl_op_how_to_unlock_heading: [
      'भेजे गए लिंक से ब्लूटूथ द्वारा गाड़ी कैसे अनलॉक करें?',
      'பகிர்ந்த இணைப்பின் மூலம் புளூடூத்தில் வாகனத்தைத் திறப்பது எப்படி?',
    ],
    gps_vd_ubl_op_how_to_unlock_title_1: ['देख लें कि ऐप मौजूद है।', 'ஆப் இருப்பதை உறுதிசெய்யவும்.'],
    gps_vd_ubl_op_how_to_unlock_title_2: ['लिंक पर क्लिक करें', 'இணைப்பைக் கிளிக் செய்யவும்'],
    gps_vd_ubl_op_how_to_unlock_title_3: ['गाड़ी अनलॉक करें', 'வாகனத்தைத் திறக்கவும்'],
    gps_vd_ubl_op_expired: ['वैधता समाप्त', 'காலாவதியானது'],
    gps_vd_ubl_op_done: ['हो गया', 'முடிந்தது'],
    gps_vd_ubl_op_unlock_success: ['गाड़ी अनलॉक हो गई', 'வாகனம் வெற்றிகரமாகத் திறக்கப்பட்டது'],
    gps_vd_ubl_op_ble_perm_title: [
      'बेहतर सेवा के लिए कृपया ये अनुमतियां दें',
      'சிறந்த சேவைக்குப் பின்வரும் அனுமதிகளை வழங்கவும்',
    ],
    gps_vd_ubl_op_deny_perm: ['मना करें', 'மறுக்கவும்'],
    gps_vd_ubl_op_allow_perm: ['अनुमति दें', 'அனுமதிக்கவும்'],
    gps_vd_ubl_op_go_settings: ['सेटिंग खोलें', 'அமைப்புகளைத் திறக்கவும்'],
    gps_vd_ubl_dr_go_closer_truck: ['ट्रक के करीब जाओ', 'லாரிக்கு அருகில் செல்லவும்'],
    gps_vd_ubl_dr_retry: ['दोबारा कोशिश करे', 'மீண்டும் முயலவும்'],
    gps_vd_ubl_dr_unlock_cta_text: ['इंजन अनलॉक करें', 'எஞ்சினைத் திறக்கவும்'],
    gps_vd_ubl_dr_link_expire: ['अनलॉक लिंक की समय सीमा समाप्त!', 'திறப்பதற்கான இணைப்பு காலாவதியானது!'],
    gps_vd_ubl_dr_ble_adapter_off: ['ब्लूटूथ बंद है', 'புளூடூத் அணைக்கப்பட்டுள்ளது'],
    gps_vd_ubl_dr_turn_on: ['चालू करे', 'இயக்கவும்'],
  },
}

/** The texts of one module as the host sends them. */
export function translations(module: string, language: string): string {
  // Turns the language into a position within each pair: 'hi' gives 0, 'ta' gives 1 and anything
  // else, such as 'en', gives -1. The order here must therefore follow the order of the tuple in
  // the table, or the two languages would be swapped without an error. The comparison is exact, so
  // 'HI' or 'hi-IN' count as unknown. A further language needs a code here and a text at the same
  // position in each entry.
  const column = ['hi', 'ta'].indexOf(language)
  // An unknown language yields no entries at all, so the pairs are never read at position -1. An
  // unknown module falls back to an empty object and ends the same way, as does com, which is
  // listed but has no texts yet. In all three cases the result is the text {} and not an error,
  // which leaves each key missing and so shown in English. There is no partial case within a known
  // module, as the tuple type demands both languages for each key.
  const known = column < 0 ? [] : Object.entries(texts[module] ?? {})
  // Picks one text from each pair and keeps the keys, in the order of the table. For module ds the
  // key ds_hns_yes becomes 'हां' with 'hi' and 'ஆம்' with 'ta'. The result is JSON as a string, so
  // a caller must not encode it again. Placeholders such as %s pass through unfilled; whoever
  // shows the text has to put the number in, so a translation must keep the %s of its counterpart.
  // JSON.stringify leaves the Hindi and Tamil letters as they are.
  return JSON.stringify(Object.fromEntries(known.map(([key, words]) => [key, words[column]])))
}
