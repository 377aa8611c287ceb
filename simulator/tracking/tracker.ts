/** What unlocks an engine at its tracker, as the services tell it and the tracker expects it. */
export const unlockOrder = { command: '7e0155f10d0a', serviceId: 'fff0', charId: 'fff6' }

export const unlockReply = '7e0155f1004f4b0d0a'
/** The engine stays locked. */
export const refusingReply = '7e0155f1014e4f0d0a'
