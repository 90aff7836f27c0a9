// Keeps the app on the device. The page that brings this worker along has its files from the network and goes on that
// way: taken over, its requests, the sign-in among them, would wait until the whole app is stored.
self.clients.claim = () => Promise.resolve();
importScripts('./ngsw-worker.js');
