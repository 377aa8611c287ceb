import { t } from '../../core/languages'

/** What the owner and, from "dr" on, the driver read while an engine is unlocked. */
export const UnlockTexts = {
  gps_vd_ubl_op_are_you_near: 'Are you near the vehicle?',
  gps_vd_ubl_op_vehicle_low_network: 'Vehicle in Low Network',
  gps_vd_ubl_op_yes_near_vehicle: "Yes, I'm near the vehicle",
  gps_vd_ubl_op_no_driver_near: 'No, driver is near vehicle',
  gps_vd_ubl_op_unlock_via_ble: 'Unlocking engine via bluetooth...',
  gps_vd_ubl_op_ble_connection_fail: 'Bluetooth connection failed!',
  gps_vd_ubl_op_make_sure_device_close:
    "Make sure the device you're using to unlock is close to the vehicle.",
  gps_vd_ubl_op_location_off: "Your phone's location is off",
  gps_vd_ubl_op_location_off_sub: 'Bluetooth finds the vehicle only while it is on.',
  gps_vd_ubl_op_turn_on_location: 'Turn on location',
  gps_vd_ubl_op_enable_driver: 'Enable driver to unlock',
  gps_vd_ubl_op_retry: 'Retry',
  gps_vd_ubl_op_raise_ticket: 'Raise a Ticket',
  gps_vd_ubl_op_give_driver_number: 'Give the driver’s number',
  gps_vd_ubl_op_unlock_shared_number: 'Unlock link will be shared to this number',
  gps_vd_ubl_op_share_link: 'Share Link',
  gps_vd_ubl_op_invalid_number: 'Invalid Number',
  gps_vd_ubl_op_unlock_sent_success_title: 'Unlock link sent successfully',
  gps_vd_ubl_op_unlock_sent_success_subtitle:
    'We have sent the unlock link to %s via WhatsApp and SMS. It will only be valid for 30 ins',
  gps_vd_ubl_op_failed_send_link_title: 'Failed to send unlock link',
  gps_vd_ubl_op_failed_send_link_subtitle:
    'We weren’t able to send unlock link to %s. Please try a different number or sending it again.',
  gps_vd_ubl_op_resend_link: 'Resend Link',
  gps_vd_ubl_op_link_shared_to: 'Link Shared to',
  gps_vd_ubl_op_link_shared_via: 'Link Shared via',
  gps_vd_ubl_op_edit_link: 'Edit',
  gps_vd_ubl_op_whatsapp_sent: 'WhatsApp',
  gps_vd_ubl_op_how_to_unlock_heading: 'How to Unlock vehicle with shared link via bluetooth?',
  gps_vd_ubl_op_how_to_unlock_title_1: 'Make sure you have the app.',
  gps_vd_ubl_op_how_to_unlock_subtitle_1:
    'Ensure that you the person you sent the link to has the quorvanta app on their phone.',
  gps_vd_ubl_op_how_to_unlock_title_2: 'Click on the link',
  gps_vd_ubl_op_how_to_unlock_subtitle_2:
    'Clicking the link would open the app at the “Unlock %s” screen.',
  gps_vd_ubl_op_how_to_unlock_title_3: 'Unlock vehicle',
  gps_vd_ubl_op_how_to_unlock_subtitle_3:
    'The person with unlock link will have to go close to the vehicle & click the big button',
  gps_vd_ubl_op_expired: 'Expired',
  gps_vd_ubl_op_done: 'Done',
  gps_vd_ubl_op_unlock_success: 'Vehicle Unlocked Successfully',
  gps_vd_ubl_op_ble_perm_title: 'Please grant following permission(s) for us to serve you better',
  gps_vd_ubl_op_ble_perm_subtitle:
    'Bluetooth: Grant permission to enable and use bluetooth to enhance your vehicle management system. Your data will not be used elsewhere, ensuring a smoother user experience.',
  gps_vd_ubl_op_deny_perm: 'Deny',
  gps_vd_ubl_op_allow_perm: 'Allow',
  gps_vd_ubl_op_go_settings_desc:
    'Quorvanta would like to access your location and nearby devices. Please go to the settings and allow permissions.',
  gps_vd_ubl_op_go_settings: 'Open Settings',
  gps_vd_ubl_dr_go_closer_truck: 'ट्रक के करीब जाओ',
  gps_vd_ubl_dr_ble_connection_fail_title: 'Bluetooth कनेक्ट नहीं हो पाया!',
  gps_vd_ubl_dr_ble_connection_fail_subtitle:
    'कृपया ध्यान दे की आपका bluetooth चालू हो और आपका मोबाइल गाडी के पास हो',
  gps_vd_ubl_dr_location_off: 'मोबाइल की लोकेशन बंद है',
  gps_vd_ubl_dr_location_off_sub: 'लोकेशन चालू होने पर ही bluetooth से गाडी मिलती है',
  gps_vd_ubl_dr_retry: 'दोबारा कोशिश करे',
  gps_vd_ubl_dr_unlock_cta_title: 'इंजन अनलॉक करने के लिए यहां दबाएं',
  gps_vd_ubl_dr_unlock_cta_text: 'इंजन अनलॉक करें',
  gps_vd_ubl_dr_unlocking: 'इंजन अनलॉक हो \nरहा है...',
  gps_vd_ubl_dr_unlock_success: ' का इंजन अनलॉक कर दिया गया है| ट्रक शुरू करने का प्रयास करें..',
  gps_vd_ubl_dr_link_expire: 'अनलॉक लिंक की समय सीमा समाप्त!',
  gps_vd_ubl_dr_link_expire_sub:
    'जिस लिंक को आप चलने की कोशिश कर रहे है उसकी समय सीमा समाप्त हो चुकी है| कृपया नया लिंक मांगे',
  gps_vd_ubl_dr_ble_adapter_off: 'ब्लूटूथ बंद है',
  gps_vd_ubl_dr_turn_on: 'चालू करे',
  gps_vd_ubl_dr_error_text: 'कुछ अनुचित हो रहा है',
  gps_vd_ubl_dr_error_text_sub: 'हम समस्या का समाधान करने की पूरी कोशिश कर रहे है',
  gps_vd_ubl_dr_offline: 'आप ऑफ़लाइन हैं। इंटरनेट चालू करके दोबारा कोशिश करें।',
  gps_vd_ubl_dr_no_answer: 'सर्विस से जवाब नहीं मिला। कृपया दोबारा कोशिश करें।',
}

/** The text in the owner's language, with a value in the place that it leaves for one. */
export function unlockText(
  key: keyof typeof UnlockTexts,
  { value, otherwise = UnlockTexts[key] }: { value?: string; otherwise?: string } = {},
): string {
  const text = t(key, otherwise)
  return value === undefined ? text : text.replace('%s', () => value)
}
