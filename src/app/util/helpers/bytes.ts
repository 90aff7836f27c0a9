import { EIGHT_BIT, SIXTEEN_BIT } from '#app/util/constants/limits';

/** One byte, or a low and a high one, as a signed number. */
export function convertBytesToInteger(low: number | string, high?: number | string): number {
  const main = typeof low === 'string' ? parseInt(low, 10) : low;
  if (high === undefined) return main & 0x80 ? main - EIGHT_BIT : main;
  const upper = typeof high === 'string' ? parseInt(high, 10) : high;
  const value = (upper << 8) | main;
  return upper & 0x80 ? value - SIXTEEN_BIT : value;
}

/** Decodes Base64; fails when the text is none. */
export async function convertBase64ToBlob(text: string): Promise<ArrayBuffer> {
  return Uint8Array.from(atob(text), (character) => character.charCodeAt(0)).buffer;
}

/** The kind of a recorded sound, told from its first bytes: every browser records another. Empty for an unknown one. */
export async function soundTypeOf(sound: Blob): Promise<string> {
  const head = new TextDecoder('latin1').decode(await sound.slice(0, 8).arrayBuffer());
  return SOUND_TYPES.find(([mark]) => mark.test(head))?.[1] ?? '';
}

const SOUND_TYPES: readonly (readonly [RegExp, string])[] = [
  [/^....ftyp/s, 'audio/mp4'],
  [/^\x1aE\xdf\xa3/, 'audio/webm'],
  [/^OggS/, 'audio/ogg'],
  [/^RIFF/, 'audio/wav'],
];

export async function blobToBase64(blob: Blob): Promise<string> {
  let text = '';
  for (const byte of new Uint8Array(await blob.arrayBuffer())) text += String.fromCharCode(byte);
  return btoa(text);
}

/** The blob as a data address. */
export function createImageFromBlob(blob?: Blob | null): Promise<string> {
  return new Promise((resolve, reject) => {
    if (!blob) return reject();
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(blob);
  });
}

/** A picture of any kind as the data address of a PNG. */
export async function base64EncodeImageByCanvas(blob: Blob): Promise<string> {
  const address = URL.createObjectURL(blob);
  try {
    const picture = new Image();
    await new Promise<void>((resolve, reject) => {
      picture.onload = () => resolve();
      picture.onerror = () => reject();
      picture.src = address;
    });
    const canvas = document.createElement('canvas');
    canvas.width = picture.naturalWidth;
    canvas.height = picture.naturalHeight;
    canvas.getContext('2d')!.drawImage(picture, 0, 0);
    return canvas.toDataURL('image/png');
  } finally {
    URL.revokeObjectURL(address);
  }
}
