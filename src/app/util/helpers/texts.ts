/** The number at the beginning of a text, or the default where there is none. */
export function parseIntWithDefaultNum(text: string | null | undefined, defaultNumber: number): number {
  const number = parseInt(text ?? '', 10);
  return Number.isNaN(number) ? defaultNumber : number;
}

export interface Range {
  min: number | string;
  /** Without one, or with 0, the range is open upwards. */
  max?: number | string | null;
}

/** Whether a whole number lies in the range, both ends included. */
export function isInRange(value: number | string, range?: Range | null): boolean {
  if (!range) return false;
  const [number, min] = [whole(value), whole(range.min)];
  return number >= min && (!range.max || number <= whole(range.max));
}

export function lpad(value: number | string, width: number): string {
  return String(value).padStart(width, '0');
}

/** How many letters the longest word of a name has: a column that holds them breaks none. */
export function longestWordOf(name: string): number {
  return Math.max(...name.split(/[ -]/).map(({ length }) => length));
}

/** A whole number as it is read, "1,250,000". The browser's own way first loads its tables, which a start has no time for. */
export function grouped(value: number): string {
  return String(value).replace(/\B(?=(\d{3})+$)/g, ',');
}

/** The three fields of a change-log row, each behind a "#". The last may hold more of them. */
export function extractDbLogText(row: string): (string | undefined)[] {
  const [, id, mode, ...text] = row.split('#');
  return [id, mode, text.join('#')];
}

/** Long texts in pieces that a console shows whole. */
export function consoleLog(text: string, blockSize = 1024): void {
  for (let start = 0; start <= text.length; start += blockSize) {
    console.log(text.slice(start, start + blockSize));
  }
}

function whole(value: number | string): number {
  return parseInt(String(value), 10);
}
