/**
 * The squares of a QR code, row by row, true for a dark one: any text of up to 180 bytes, of which a scanner may miss
 * 15 percent (level M).
 */
export function qrSquares(text: string): boolean[][] {
  const bytes = new TextEncoder().encode(text);
  const version = VERSIONS.findIndex((_, i) => dataWordsOf(i + 1) >= bytes.length + 2) + 1;
  if (!version) throw new RangeError('The text is too long for a QR code');
  const { squares, isTaken } = frameOf(version);
  fillIn(wordsOf(bytes, version), squares, isTaken);
  return squares;
}

/** By version, from 1: all words, the blocks that they are split into, and the words of correction in each block. */
const VERSIONS = [
  [26, 1, 10],
  [44, 1, 16],
  [70, 1, 26],
  [100, 2, 18],
  [134, 2, 24],
  [172, 4, 16],
  [196, 4, 18],
  [242, 4, 22],
  [292, 5, 22],
] as const;

/** Says "level M" and "every other square is turned over". */
const FORMAT = 0b101010000010010;

function dataWordsOf(version: number): number {
  const [all, blocks, correction] = VERSIONS[version - 1]!;
  return all - blocks * correction;
}

/** The text with its kind and length in front, filled up, and each block's words of correction after all the blocks. */
function wordsOf(bytes: Uint8Array, version: number): number[] {
  const size = dataWordsOf(version);
  // Half a word says "bytes follow", so everything after it lies across two words.
  const halves = [4, bytes.length >> 4, bytes.length & 15, ...[...bytes].flatMap((b) => [b >> 4, b & 15]), 0];
  const data = Array.from(
    { length: halves.length / 2 },
    (_, i) => (halves[2 * i]! << 4) | halves[2 * i + 1]!,
  );
  for (let i = 0; data.length < size; i++) data.push(i % 2 ? 0x11 : 0xec);

  const [, count, correction] = VERSIONS[version - 1]!;
  const short = Math.floor(size / count);
  const blocks: number[][] = [];
  for (let i = 0, start = 0; i < count; i++) {
    const length = short + (i < count - (size % count) ? 0 : 1);
    blocks.push(data.slice(start, (start += length)));
  }
  return [...inTurns(blocks), ...inTurns(blocks.map((block) => correctionOf(block, correction)))];
}

/** The first word of each block, then the second ones. */
function inTurns(blocks: readonly number[][]): number[] {
  const longest = Math.max(...blocks.map(({ length }) => length));
  return Array.from({ length: longest }, (_, i) => blocks.flatMap((block) => block.slice(i, i + 1))).flat();
}

/** Reed and Solomon's code: what is left when the words, as a polynomial, are divided by the generator. */
export function correctionOf(words: readonly number[], count: number): number[] {
  let generator = [1];
  for (let i = 0, root = 1; i < count; i++, root = times(root, 2)) {
    const raised = [...generator, 0];
    generator = raised.map((factor, k) => factor ^ times(generator[k - 1] ?? 0, root));
  }
  const rest = [...words, ...Array<number>(count).fill(0)];
  for (let i = 0; i < words.length; i++) {
    const lead = rest[i]!;
    generator.forEach((factor, k) => (rest[i + k]! ^= times(factor, lead)));
  }
  return rest.slice(words.length);
}

/** In the field of 256 numbers. */
function times(a: number, b: number): number {
  let product = 0;
  for (let bit = 7; bit >= 0; bit--) {
    product = (product << 1) ^ (product & 0x80 ? 0x11d : 0);
    if ((b >> bit) & 1) product ^= a;
  }
  return product;
}

/** What is the same in every code of a size: by it, a scanner finds the code and the place of each square. */
function frameOf(version: number): { squares: boolean[][]; isTaken: boolean[][] } {
  const size = 17 + 4 * version;
  const [squares, isTaken] = [0, 1].map(() =>
    Array.from({ length: size }, () => Array<boolean>(size).fill(false)),
  ) as [boolean[][], boolean[][]];
  const put = (x: number, y: number, isDark: boolean) => {
    if (x < 0 || y < 0 || x >= size || y >= size) return;
    squares[y]![x] = isDark;
    isTaken[y]![x] = true;
  };
  /** Rings around a middle, of which the second from outside is light. */
  const eye = (x: number, y: number, radius: number, light: readonly number[]) => {
    for (let dy = -radius; dy <= radius; dy++) {
      for (let dx = -radius; dx <= radius; dx++)
        put(x + dx, y + dy, !light.includes(Math.max(Math.abs(dx), Math.abs(dy))));
    }
  };

  for (let i = 0; i < size; i++) {
    put(6, i, i % 2 === 0);
    put(i, 6, i % 2 === 0);
  }
  for (const [x, y] of [
    [3, 3],
    [size - 4, 3],
    [3, size - 4],
  ] as const)
    eye(x, y, 4, [2, 4]);
  const last = size - 7;
  const lines = version === 1 ? [] : version < 7 ? [6, last] : [6, (6 + last) / 2, last];
  for (const x of lines) {
    for (const y of lines) {
      const isCorner = (x === 6 && y === 6) || (x === 6 && y === last) || (x === last && y === 6);
      if (!isCorner) eye(x, y, 2, [1]);
    }
  }

  for (let i = 0; i < 15; i++) {
    const isDark = ((FORMAT >> i) & 1) === 1;
    if (i < 8) {
      put(8, i < 6 ? i : i + 1, isDark);
      put(size - 1 - i, 8, isDark);
    } else {
      put(i === 8 ? 7 : 14 - i, 8, isDark);
      put(8, size - 15 + i, isDark);
    }
  }
  put(8, size - 8, true);
  if (version >= 7) {
    let rest = version;
    for (let i = 0; i < 12; i++) rest = (rest << 1) ^ ((rest >> 11) * 0x1f25);
    const bits = (version << 12) | rest;
    for (let i = 0; i < 18; i++) {
      const [far, near] = [size - 11 + (i % 3), Math.floor(i / 3)];
      put(far, near, ((bits >> i) & 1) === 1);
      put(near, far, ((bits >> i) & 1) === 1);
    }
  }
  return { squares, isTaken };
}

/** Up and down in columns two squares wide, from the right; every other square is turned over. */
function fillIn(words: readonly number[], squares: boolean[][], isTaken: readonly boolean[][]): void {
  const size = squares.length;
  let bit = 0;
  let isUp = true;
  for (let right = size - 1; right > 0; right -= 2, isUp = !isUp) {
    if (right === 6) right--;
    for (let i = 0; i < size; i++) {
      const y = isUp ? size - 1 - i : i;
      for (const x of [right, right - 1]) {
        if (isTaken[y]![x]) continue;
        const isSet = ((words[bit >> 3] ?? 0) >> (7 - (bit & 7))) & 1;
        squares[y]![x] = (isSet === 1) !== ((x + y) % 2 === 0);
        bit++;
      }
    }
  }
}
