/** Tabs that a phone has room for, those to the next and the former page included. */
export const MOBILE_MAX_HORSES_PER_PAGE = 8;

/** Places in the list of runners, from 0; `end` is that of the last one. */
export interface StripPage {
  start: number;
  end: number;
}

/** Cuts the runners into pages of a phone. The last page is full, with runners of the page before if need be. */
export function pagesOf(runners: number): StripPage[] {
  const last = runners - 1;
  if (runners <= MOBILE_MAX_HORSES_PER_PAGE) return [{ start: 0, end: last }];
  const perPage = MOBILE_MAX_HORSES_PER_PAGE - 1;
  const pages = [{ start: 0, end: perPage - 1 }];
  // A page between two others has a tab to each of them.
  for (let next = perPage; last - next >= perPage; next = pages.at(-1)!.end + 1)
    pages.push({ start: next, end: next + perPage - 2 });
  return [...pages, { start: runners - perPage, end: last }];
}

/** The first page, counted from 1, that has the runner at this place. */
export function pageWith(place: number, runners: number): number {
  return pagesOf(runners).findIndex(({ end }) => place <= end) + 1;
}
