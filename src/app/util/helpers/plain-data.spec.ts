/*
 * Exercises the small helpers for bytes, lists, pointer positions and texts, which need no app
 * services. Most tests put several inputs through one helper and compare all the results at once,
 * so the order of the inputs matters.
 */
import { expect, it } from 'vitest';
import { blobToBase64, convertBase64ToBlob, convertBytesToInteger, soundTypeOf } from './bytes';
import { chunkArray, compare, deepCopy, getCircularReplacer, groupArrayBy } from './lists';
import { getPointerQuarter, getPointerSide } from './pointer';
import { extractDbLogText, grouped, isInRange, parseIntWithDefaultNum } from './texts';

// The low byte comes first: 0x34 + 0x12 * 256 = 4660. The top bit is the sign, at 16 bits with two
// bytes and at 8 bits with one, so a lone 0x80 is -128.
it.each([
  [0x34, 0x12, 4660],
  [0xff, 0xff, -1],
  [0x00, 0x80, -32768],
  [0xff, 0x7f, 32767],
  [0x80, undefined, -128],
  ['127', undefined, 127],
])('reads the bytes %s and %s as %i', (low, high, value) => {
  expect(convertBytesToInteger(low, high)).toBe(value);
});

it('carries bytes through Base64 unharmed', async () => {
  // Every possible byte value occurs once, so a detour through text encoding would show.
  const bytes = Uint8Array.from({ length: 256 }, (_, i) => i);
  const text = await blobToBase64(new Blob([bytes]));
  expect(new Uint8Array(await convertBase64ToBlob(text))).toEqual(bytes);
  await expect(convertBase64ToBlob('§')).rejects.toThrow();
});

it.each([
  ['audio/mp4', [0, 0, 0, 0x24, 0x66, 0x74, 0x79, 0x70, 0x69, 0x73, 0x6f, 0x6d]],
  ['audio/webm', [0x1a, 0x45, 0xdf, 0xa3, 0x9f, 0x42, 0x86, 0x81]],
  ['audio/ogg', [0x4f, 0x67, 0x67, 0x53, 0, 2]],
  ['', [1, 2, 3]],
])('knows %s by its first bytes', async (type, bytes) => {
  expect(await soundTypeOf(new Blob([Uint8Array.from(bytes)]))).toBe(type);
});

it('groups, slices and sorts', () => {
  const items = [10, 2, 'a', 2, 1].map((key, place) => ({ key, place }));
  // Groups come in the order of their keys 1, 2, 10, 'a', and equal keys keep their original
  // order, as places 1 and 3 do.
  expect(groupArrayBy(items, 'key')!.map((group) => group.map(({ place }) => place))).toEqual([
    [4],
    [1, 3],
    [0],
    [2],
  ]);
  expect([groupArrayBy([], 'key'), groupArrayBy(null, 'key')]).toEqual([[], null]);
  expect(chunkArray([1, 2, 3, 4, 5], 2)).toEqual([[1, 2], [3, 4], [5]]);
  // By default the greatest comes first and a numeric text counts as its number; false as third
  // argument turns the order round.
  expect([3, '5', 0, -4].sort(compare)).toEqual(['5', 3, 0, -4]);
  expect(['R10', 'R2'].sort((a, b) => compare(a, b, false))).toEqual(['R2', 'R10']);
});

it('copies records with all that is in them', () => {
  const source = { at: new Date(0), list: [{ a: 1 }], map: new Map([['k', { b: 2 }]]), none: null };
  const copy = deepCopy(source);
  expect(copy).toEqual(source);
  // Changes to the copy, inside the list and inside the map, must not reach the source.
  copy.list[0]!.a = 9;
  copy.map.get('k')!.b = 9;
  expect([source.list[0]!.a, source.map.get('k')!.b]).toEqual([1, 2]);
});

it('writes a record that contains itself as JSON', () => {
  const horse: Record<string, unknown> = { name: '星火' };
  horse['self'] = horse;
  // A record met a second time is left out: as a property it vanishes, as an array element JSON
  // writes null.
  expect(JSON.stringify([horse, horse], getCircularReplacer())).toBe('[{"name":"星火"},null]');
});

it('reads numbers and fields out of texts', () => {
  expect(['7.9', '3+', 'x', undefined].map((text) => parseIntWithDefaultNum(text, 1))).toEqual([7, 3, 1, 1]);
  // A max of 0 sets no upper limit, and the unit in '1200m' is ignored.
  expect([
    isInRange(1200, { min: 1000, max: 1200 }),
    isInRange('1200m', { min: 1000, max: 0 }),
    isInRange(1, { min: 'x' }),
    isInRange(1, null),
  ]).toEqual([true, true, false, false]);
  expect([999, 12_000, 1_250_000].map(grouped)).toEqual(['999', '12,000', '1,250,000']);
  // Only the first two fields are split off; the rest keeps its own # signs.
  expect([extractDbLogText('#5#1#A#B'), extractDbLogText('#5#1')]).toEqual([
    ['5', '1', 'A#B'],
    ['5', '1', ''],
  ]);
});

it('tells the side and quarter of a tap', () => {
  const width = window.innerWidth;
  expect([0.5, 0.51].map((part) => getPointerSide({ clientX: width * part }))).toEqual([0, 1]);
  // The right edge gives 1 * 4 = 4, which is held down to the last quarter, 3.
  expect([0, 0.25, 0.74, 1].map((part) => getPointerQuarter({ clientX: width * part }))).toEqual([
    0, 1, 2, 3,
  ]);
});
