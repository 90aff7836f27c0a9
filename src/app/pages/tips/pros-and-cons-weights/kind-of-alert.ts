const PLACES = /(?:\{\{param\d\}\}\s*)+/g;

/**
 * What a kind of alert says of any horse: "{{param0}} wins {{param1}}% of rides" reads "Wins …% of rides". A name at
 * the beginning of an English text goes, and a lone value at the end of a Chinese one.
 */
export function textOfKind(template: string): string {
  const text = template
    .replace(/<[^>]*>/g, '')
    .replace(PLACES, (places) => (/\s$/.test(places) ? '… ' : '…'))
    .trim()
    .replace(/^…(?:['’]s)?\s+(?=[a-z])/i, '')
    .replace(/(?<=^[^…]*\p{Script=Han})…$/u, '');
  return text.charAt(0).toUpperCase() + text.slice(1);
}
