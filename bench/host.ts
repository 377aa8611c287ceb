import { SimulatedHost } from '../simulator/host'

/** The simulated host without its buttons and its log, which would take time from the system. */
const host = new SimulatedHost(Math.random().toString(36).slice(2))
const frame = document.body.appendChild(document.createElement('iframe'))
const system = frame.contentWindow!
host.plugPhoneInto(system)
frame.onload = () => host.connect(system)
frame.src = `/index.html?session=${host.session}`
window.host = host
