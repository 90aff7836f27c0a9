// Keeps the app on the device. The page that brings this worker along has its files from the network and goes on that
// way until the whole app is stored: taken over at once, its requests, the sign-in among them, would wait for that.
const takeOver = self.clients.claim.bind(self.clients);
self.clients.claim = () => Promise.resolve();

// A browser keeps drawings in its memory over a restart of the app, for as long as their answers allow: a new version
// would show the old ones. What is stored here is as good as the version that it belongs to, and asking costs nothing.
const put = Cache.prototype.put;
Cache.prototype.put = function (request, response) {
  const { status, statusText, headers, body } = response;
  if (!headers.get('Cache-Control')?.startsWith('max-age')) return put.call(this, request, response);
  const stored = new Response(body, { status, statusText, headers });
  stored.headers.set('Cache-Control', 'no-cache');
  return put.call(this, request, stored);
};

importScripts('./ngsw-worker.js');

// The script above sends it to itself when its service begins.
self.addEventListener('message', (event) => {
  if (event.data?.action === 'INITIALIZE') event.waitUntil(stored().then(takeOver));
});

/** The files are stored one after the other: all are there when the last one is. */
async function stored() {
  const { assetGroups } = await (await fetch('ngsw.json')).json();
  const last = assetGroups.findLast(({ installMode }) => installMode === 'prefetch').urls.at(-1);
  while (!(await caches.match(last))) await new Promise((resolve) => setTimeout(resolve, 1000));
}
