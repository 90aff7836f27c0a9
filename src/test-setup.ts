// Unit tests run at Hong Kong time, whatever machine they run on.
process.env['TZ'] = 'Asia/Hong_Kong';

// jsdom's blobs can only be read the old way.
Blob.prototype.arrayBuffer ??= function (this: Blob) {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as ArrayBuffer);
    reader.onerror = () => reject(reader.error);
    reader.readAsArrayBuffer(this);
  });
};
Blob.prototype.text ??= async function (this: Blob) {
  return new TextDecoder().decode(await this.arrayBuffer());
};

// Without a layout nothing comes into sight or changes its size.
class Blind {
  observe() {}
  disconnect() {}
}
globalThis.IntersectionObserver ??= Blind as unknown as typeof IntersectionObserver;
globalThis.ResizeObserver ??= Blind as unknown as typeof ResizeObserver;
