export { unbuiltModule as default } from '../widgets/UnbuiltPage'
