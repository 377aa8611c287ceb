/** Readable over streets and satellite pictures. A blur would cost a gliding truck a quarter of its frames. */
export const mapBubble =
  'bg-[#3a3a3a77] inset-shadow-[0_0_0_999px_#00000059] text-white text-shadow-xs text-shadow-black/60'
