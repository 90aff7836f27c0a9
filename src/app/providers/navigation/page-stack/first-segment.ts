/** "/in-race-horse-details/1766…" gives "in-race-horse-details": the name by which a page is known. */
export function firstSegment(address: string): string {
  return address?.replace(/^\//, '').split(/[/?#]/)[0] ?? address;
}
