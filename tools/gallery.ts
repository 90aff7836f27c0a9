import { serveGallery } from '../e2e/support/gallery';

/** Shows every shared widget on one page, for a look while one changes it. */
const { address } = await serveGallery();
console.log(`The gallery stands at ${address}`);
