import { finishPhoto, type Finisher } from '../season/pictures/finish-photo';

/** The photos that were wanted last: all who look at a result want the same ones. */
const drawn = new Map<string, Uint8Array<ArrayBuffer>>();
const KEPT = 100;

/** Drawing one takes so long that hundreds in a row would silence the server. */
export function photoOf(finishers: readonly Finisher[], place: number): Uint8Array<ArrayBuffer> {
  const key = JSON.stringify([place, finishers]);
  const photo = drawn.get(key) ?? new Uint8Array(finishPhoto(finishers, place));
  drawn.delete(key);
  drawn.set(key, photo);
  for (const oldest of drawn.keys()) {
    if (drawn.size <= KEPT) break;
    drawn.delete(oldest);
  }
  return photo;
}
