// Unit tests run at Hong Kong time, whatever machine they run on.
process.env['TZ'] = 'Asia/Hong_Kong';

// jsdom's own blobs cannot be read.
Object.assign(globalThis, { Blob: process.getBuiltinModule('node:buffer').Blob });
