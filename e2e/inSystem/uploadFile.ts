export { uploadFile } from '../../src/core/rest/uploadFile'
