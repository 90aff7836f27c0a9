/*
 * Checks which picture files are asked for under each combination of options. Every download fails
 * here, so the returned ids also show that failures neither stop the others nor reach the caller.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { DbProvider } from '#app/providers/data/db';
import { TipsterDownloads } from './tipster-downloads';
import { TipsterPictures } from './tipster-pictures';

it('fetches both pictures of each tipster, or the one that failed, and goes on past those that fail', async () => {
  let fetched: string[] = [];
  const download = async (file: string) => {
    fetched.push(file);
    throw new Error('no network');
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: DbProvider, useValue: { getTipsterIdByRaceId: async () => [7, 8] } },
      { provide: TipsterPictures, useValue: { download } },
    ],
  });
  const downloads = TestBed.inject(TipsterDownloads);
  const after = async (...options: boolean[]) => {
    fetched = [];
    expect(await downloads.downloadTipsterIconsByIds([7], ...options)).toEqual([7]);
    return fetched;
  };
  expect(await after()).toEqual(['tipster7.png', 'tipster7-sel.png']);
  // The arguments are download, retry after an error, and plain picture. A retry asks for one
  // file: the plain one here, the chosen one in the next line.
  expect(await after(true, true, true)).toEqual(['tipster7.png']);
  expect(await after(true, true)).toEqual(['tipster7-sel.png']);
  expect(await after(false)).toEqual([]);

  expect(await downloads.downloadTipsterIcons([301, 302])).toEqual([7, 8]);
  // Two tipsters with two pictures each. The downloads are not awaited, but all four are started
  // before the ids come back.
  expect(fetched).toHaveLength(4);
});
