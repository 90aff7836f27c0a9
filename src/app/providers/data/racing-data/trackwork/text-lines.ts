/** One character a byte, so that text can be cut and joined anywhere and no letter of several bytes is harmed. */
export function arrayBufferToString(buffer: ArrayBuffer): string {
  const bytes = new Uint8Array(buffer);
  let text = '';
  // More arguments at a time than this overflow the stack.
  for (let i = 0; i < bytes.length; i += SLICE) text += String.fromCharCode(...bytes.subarray(i, i + SLICE));
  return text;
}

const SLICE = 2 ** 16 - 1;

/** Where the last whole line ends. A line break in quotes belongs to its field. */
export function endOfLines(text: string): number {
  let isQuoted = false;
  let end = 0;
  for (let i = 0; i < text.length; i++) {
    if (text[i] === '"') isQuoted = !isQuoted;
    else if (text[i] === '\n' && !isQuoted) end = i + 1;
  }
  return end;
}

/** The fields of each line. The text has one character a byte and holds whole lines. */
export function readLines(text: string): string[][] {
  const lines: string[][] = [];
  let fields: string[] = [];
  // `Uint8Array.from` takes fifty times as long, while the page stands still.
  const bytes = new Uint8Array(text.length);
  for (let i = 0; i < text.length; i++) bytes[i] = text.charCodeAt(i);
  const decoded = new TextDecoder().decode(bytes);
  for (const [, quoted, plain, end] of decoded.matchAll(/(?:"((?:[^"]|"")*)"|([^,\r\n]*))(,|\r?\n|$)/g)) {
    if (end === '' && quoted === undefined && !plain && !fields.length) break;
    fields.push(quoted === undefined ? plain : quoted.replaceAll('""', '"'));
    if (end === ',') continue;
    lines.push(fields);
    fields = [];
  }
  return lines;
}
