export { registerPlugin } from '@capacitor/core'
export { MethodChannel } from '../../src/core/hostChannel'
