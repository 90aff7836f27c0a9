/** What a horse wears, without the marks of the race card: "B-" was taken off, "B1" is worn for the first time. */
export function wornGear(gear: readonly string[]): string[] {
  return gear.filter((code) => !code.endsWith('-')).map((code) => code.replace(/\d+$/, ''));
}
