/** Makes white text readable over streets and satellite pictures alike. */
export const mapBubble =
  'bg-[#3a3a3a77] text-white backdrop-blur-[3px] backdrop-brightness-60 text-shadow-xs text-shadow-black/60'
