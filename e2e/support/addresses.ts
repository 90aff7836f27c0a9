import { readFileSync } from 'node:fs';

/** Every page that the app has, as somebody may type it or have it among the bookmarks. */
export const ADDRESSES = ['src/app/app.routes.ts', 'src/app/pages/account/account.routes.ts']
  .flatMap((file) => [...readFileSync(file, 'utf8').matchAll(/(?:path: |\.\.\.\[)'([\w/:-]+)'/g)])
  .map(([, path]) => `/${path!.replace(':time', '1')}`);
