/*
 * Checks which articles, comments and pictures are still there without a network, when they are
 * fetched again and when they are dropped. ArticlesAndLikes runs on a real Files, while fetch, the
 * server and the member are fakes steered by isOnline and member. startApp() makes a new service
 * but hands it the same Files, so what is read offline after it must have been kept there.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Files } from '#app/platform/storage/files';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { WebSocketService } from '#app/services/web-socket.service';
import { Util } from '#app/util/util';
import { ArticlesAndLikes } from './articles-and-likes';

const TODAY = { raceDate: '2026-01-14', raceId: 71, tipsterId: 7 };

let isOnline: boolean;
let member: number;
let files: Files;
let articles: ArticlesAndLikes;
let startApp: () => void;
const getAllArticleDetails = vi.fn();

beforeEach(() => {
  isOnline = true;
  member = 42;
  const fetched = async (address: string) => {
    if (!isOnline) throw new TypeError('Failed to fetch');
    // Anything but a png is answered with a page and still ok, so only the type tells that no
    // picture came.
    const type = address.endsWith('png') ? 'image/png' : 'text/html';
    return { ok: true, blob: async () => new Blob([address], { type }) };
  };
  vi.stubGlobal('fetch', vi.fn(fetched));
  vi.spyOn(URL, 'createObjectURL').mockImplementation((blob) => `blob:${(blob as Blob).type}`);
  const getArticleDetails = async (tipsterId: number, raceId: number) => {
    // Zero lies between the -1 and 1 that the meeting's articles carry below: the single article
    // is first the newer one, then the older.
    return { Articles: tipsterId === 7 ? [{ raceId, text: 'On the rail', modifiedTime: 0 }] : [] };
  };
  const getArticleReaction = async (runner: number) => ({
    Reactions: [{ tipsterID: 7, text: `On ${runner}` }],
  });
  files = new Files();
  startApp = () => {
    TestBed.resetTestingModule().configureTestingModule({
      providers: [
        { provide: Files, useValue: files },
        { provide: CustomStorageProvider, useValue: { get: () => member } },
        {
          provide: WebSocketService,
          useValue: {
            getArticleDetails,
            getAllArticleDetails,
            getArticleReaction,
            isConnected: () => isOnline,
          },
        },
      ],
    });
    articles = TestBed.inject(ArticlesAndLikes);
  };
  startApp();
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  Util.setRaceNow();
});

it('has an article that was seen once, and its pictures, without a network, until the next race day', async () => {
  expect(await articles.read(TODAY)).toBeNull();
  await articles.fetch(TODAY);
  await articles.picture(TODAY, '/map.png');
  isOnline = false;
  startApp();
  expect(await articles.read(TODAY)).toMatchObject({ raceId: 71, text: 'On the rail' });
  // The new service knows no addresses yet and fetch would throw, so this can only come from the
  // kept file.
  expect(await articles.picture(TODAY, '/map.png')).toBe('blob:image/png');

  isOnline = true;
  // Keeping something for the 18th removes the folders of earlier days; the dates are compared as
  // text.
  await articles.fetch({ ...TODAY, raceDate: '2026-01-18', raceId: 81 });
  expect(await files.list('articles/2026-01-14')).toEqual([]);
});

it('has all of a meeting that came together half an hour apart, and of each the latest words', async () => {
  const all = (modifiedTime: number) => ({
    Articles: [
      { raceId: 71, tipsterId: 7, text: 'Rail', modifiedTime },
      { raceId: 71, tipsterId: 9, text: 'Pace', modifiedTime },
    ],
  });
  getAllArticleDetails.mockReset().mockResolvedValueOnce(all(-1)).mockResolvedValue(all(1));
  const texts = () =>
    Promise.all([7, 9].map(async (tipsterId) => (await articles.read({ ...TODAY, tipsterId }))?.text));
  Util.setRaceNow('2026-01-14 20:00:00');
  await articles.fetch(TODAY);
  await articles.fetchAll(TODAY.raceDate);
  await articles.fetchAll(TODAY.raceDate);
  // The first call finds nothing kept and asks; the second finds a reply less than half an hour
  // old and returns.
  expect(getAllArticleDetails).toHaveBeenCalledOnce();
  // Tipster 7's single article stays, as 0 is not less than -1; tipster 9 has only the one from
  // the meeting.
  expect(await texts()).toEqual(['On the rail', 'Pace']);
  Util.setRaceNow('2026-01-14 20:31:00');
  await articles.fetchAll(TODAY.raceDate);
  expect(await texts()).toEqual(['Rail', 'Pace']);
});

it('has the comments on a runner that a member has seen once, with what that member likes', async () => {
  const runner = { raceDate: TODAY.raceDate, raceHorseId: 501 };
  expect(await articles.readComments(runner)).toBeNull();
  await articles.fetchComments(runner);
  isOnline = false;
  startApp();
  expect(await articles.fetchComments(runner)).toBeNull();
  expect(await articles.readComments(runner)).toEqual([{ tipsterID: 7, text: 'On 501' }]);
  // The member is part of the path and read at each call, so 43 finds nothing, even without a
  // restart.
  member = 43;
  expect(await articles.readComments(runner)).toBeNull();
});

it('says that there is no article, and keeps nothing', async () => {
  const other = { ...TODAY, tipsterId: 9 };
  expect(await articles.fetch(other)).toBeNull();
  expect(await articles.read(other)).toBeNull();
});

it.each([
  ['a picture that does not come', () => (isOnline = false), '/other.png'],
  ['a page in place of a picture', () => {}, '/missing'],
])('leaves %s to the page, and asks again the next time', async (_, prepare, path) => {
  // Has to run inside the test, because beforeEach puts isOnline back to true.
  prepare();
  expect(await articles.picture(TODAY, path)).toMatch(/^http.*\/(other\.png|missing)$/);
  await articles.picture(TODAY, path);
  // A failure takes the address out of the known pictures. If it stayed, the second call would get
  // the first promise and fetch would have run only once.
  expect(fetch).toHaveBeenCalledTimes(2);
});
