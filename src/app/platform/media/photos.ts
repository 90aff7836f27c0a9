import { Injectable } from '@angular/core';

/** The user's photos: those that the device keeps, and new ones where a page may open the camera. */
@Injectable({ providedIn: 'root' })
export class Photos {
  /** Only phones and tablets open the camera for a page; elsewhere it would be one more list of files. */
  readonly hasCamera = 'capture' in HTMLInputElement.prototype;

  /**
   * An upright JPEG of at most `side` pixels in width and height; nothing when the user takes none. Must follow a tap.
   * Rejects when the device cannot read the file.
   */
  async pick(fromCamera: boolean, side: number): Promise<Blob | undefined> {
    const file = await choose(fromCamera);
    return file && scale(file, side);
  }
}

function choose(fromCamera: boolean): Promise<File | undefined> {
  const input = document.createElement('input');
  input.type = 'file';
  input.accept = 'image/*';
  if (fromCamera) input.capture = 'user';
  input.hidden = true;
  // Some phones forget a field that is on no page while the camera is open.
  document.body.append(input);
  return new Promise<File | undefined>((resolve) => {
    input.onchange = () => resolve(input.files?.[0]);
    input.oncancel = () => resolve(undefined);
    input.click();
  }).finally(() => input.remove());
}

async function scale(file: Blob, side: number): Promise<Blob> {
  const picture = await createImageBitmap(file, { imageOrientation: 'from-image' });
  const factor = Math.min(1, side / Math.max(picture.width, picture.height));
  const canvas = document.createElement('canvas');
  canvas.width = Math.max(1, Math.round(picture.width * factor));
  canvas.height = Math.max(1, Math.round(picture.height * factor));
  const context = canvas.getContext('2d')!;
  // A JPEG has no clear parts: they would turn black.
  context.fillStyle = '#fff';
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.drawImage(picture, 0, 0, canvas.width, canvas.height);
  picture.close();
  const jpeg = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.9));
  if (!jpeg) throw new Error('The picture cannot be written');
  return jpeg;
}
