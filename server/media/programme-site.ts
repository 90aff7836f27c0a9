/*
 * Maps addresses to the generators of feeds, page and script, and draws the episode pictures
 * itself. The address gives the language and the server lends its clock alone. Feeds and page hand
 * out addresses that lead back to the picture and video routes here.
 */
import { Hono } from 'hono';
import { DOWNLOADS } from '#protocol/downloads';
import { type AppServer } from '../app-server';
import { addDays, dayOf, wallTime } from '../season/clock';
import { photoOf } from './finish-photos';
import {
  broadcastPage,
  episodeFeed,
  programmeFeed,
  PRYING_SCRIPT,
  PRYING_SCRIPT_PATH,
  SITE_FILES,
} from './programmes';

const LANGUAGES = { 'zh-hant': 'ZH_TW', 'zh-hans': 'ZH_CN', en: 'EN' } as const;
const SEGMENT = '/:language{zh-han[st]|en}';

/** What the maker's web site has of its programmes: the feed, a page, pictures and films. */
export function programmeSite(server: Pick<AppServer, 'now'>): Hono {
  const routes = new Hono();
  // The cast holds because the route patterns let no other segment through.
  const languageOf = (segment = '') => LANGUAGES[segment as keyof typeof LANGUAGES];
  routes.get(SEGMENT + DOWNLOADS.episodes, (context) =>
    context.json(
      episodeFeed(languageOf(context.req.param('language')), addDays(dayOf(wallTime(server.now())), 2)),
    ),
  );
  routes.get(SEGMENT + DOWNLOADS.programmes, (context) =>
    context.json(programmeFeed(languageOf(context.req.param('language')))),
  );
  // There is no `en` here, as the page is written in the two Chinese scripts alone.
  routes.get(`/:script{zh-han[st]}${DOWNLOADS.broadcastPage}`, (context) =>
    context.html(broadcastPage(context.req.param('script') === 'zh-hans' ? 'ZH_CN' : 'ZH_TW')),
  );
  routes.get(PRYING_SCRIPT_PATH, (context) =>
    context.body(PRYING_SCRIPT, 200, { 'Content-Type': 'text/javascript' }),
  );
  routes.get(`${SITE_FILES}/pictures/:file{episode-\\d@[123]x\\.webp}`, (context) => {
    const [number] = /\d/.exec(context.req.param('file'))!;
    // Episode 1 gets the numbers 9, 12, 1, 4 and 7. Steps of 3 within 14 do not repeat in five
    // places, so no two finishers share a number.
    const finishers = [1, 2, 3, 4, 5].map((place) => ({
      number: ((Number(number) * 5 + place * 3) % 14) + 1,
      margin: (place - 1) * 60,
    }));
    return context.body(photoOf(finishers, 2), 200, {
      'Content-Type': 'image/png',
      'Cache-Control': 'max-age=3600',
    });
  });
  routes.get(`${SITE_FILES}/video/*`, (context) => context.redirect(DOWNLOADS.sampleClip));
  return routes;
}
