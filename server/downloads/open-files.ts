/*
 * Builds a router whose answers come from the live settings, the season folder, the database and
 * the media modules. Live settings and the language are read on each request, so what a control
 * action changes shows the next time an app asks. Names taken from the address go through fileIn,
 * which ties them to one folder, before sendFile answers.
 */
import { join } from 'node:path';
import { Hono, type Context } from 'hono';
import { DISCLAIMER_PATH } from '#protocol/accounts';
import { DOWNLOADS } from '#protocol/downloads';
import { APP_NOTICES_PATH } from '#protocol/notices';
import { type AppServer } from '../app-server';
import { languageOf } from '../commands/languages';
import { userOf } from '../link/require-sign-in';
import { senderOf } from '../link/sender';
import { bannerList, bannerPicture, NO_PHOTO } from '../media/banners';
import { programmeSite } from '../media/programme-site';
import { raceMedia } from '../media/race-media';
import { radioStream } from '../media/radio';
import { disclaimer, termsPage } from '../media/terms';
import { usersGuide } from '../media/users-guide';
import { appNotices } from '../racing/notices';
import { SEASON_FILES } from '../season/server-tables';
import { fileIn, sendFile } from './send-file';
import { sendStored } from './send-stored';

/**
 * no-cache lets browsers keep a picture but has them ask before they use it again, whereas the
 * no-store of the radio stream forbids keeping it.
 */
const SVG = { 'Content-Type': 'image/svg+xml', 'Cache-Control': 'no-cache' };

/** What every visitor may load: settings, pages, pictures, sound and film. */
export function openFiles(server: AppServer): Hono {
  const { season, db } = server;
  const routes = new Hono();

  // A sign-in is not required here, but whatever userOf finds is passed on to choose the notices.
  routes.get(APP_NOTICES_PATH, (context) => context.json(appNotices(server, userOf(server, context))));
  routes.get(DISCLAIMER_PATH, (context) =>
    context.json({ message: disclaimer(languageOf(context.req.query())) }),
  );
  routes.get(DOWNLOADS.terms, (context) => context.html(termsPage(languageOf(context.req.query()))));
  routes.get(`/:script{zh-han[st]}${DOWNLOADS.usersGuide}`, (context) => {
    // A language in the query wins over the one in the path: /zh-hans alone gives ZH_CN, but with
    // ?lang=EN it is EN that counts.
    const lang = context.req.query('lang') ?? (context.req.param('script') === 'zh-hans' ? 'ZH_CN' : 'ZH_TW');
    return context.html(usersGuide(languageOf({ lang })));
  });
  // Only null or undefined brings in the server's own stream. An empty address, which the radio
  // action stores to go off the air, is sent as it is; with || in place of ?? the radio would come
  // back on.
  routes.get(DOWNLOADS.radio, (context) =>
    context.json({ url: server.live.radioUrl ?? server.baseUrlOf(context.req.url) + DOWNLOADS.radioStream }),
  );
  routes.get(DOWNLOADS.video, (context) => context.json({ enabled: true }));
  routes.get(DOWNLOADS.banners, (context) => context.json(bannerList(languageOf(context.req.query()))));

  routes.get(DOWNLOADS.radioStream, (context) =>
    context.body(radioStream(), 200, { 'Content-Type': 'audio/wav', 'Cache-Control': 'no-store' }),
  );
  routes.get('/media/banners/:file', (context) => {
    const picture = bannerPicture(context.req.param('file'));
    return picture ? context.body(picture, 200, SVG) : context.text('Not found', 404);
  });

  routes.get(`${DOWNLOADS.speedMaps}/:file`, (context) =>
    sendFile(context, fileIn(join(season.folder, SEASON_FILES.speedMaps), context.req.param('file'))),
  );
  const tipsterIcon = (file: string) => fileIn(join(season.folder, SEASON_FILES.tipsterIcons), file);
  routes.get(`${DOWNLOADS.tipsterIcons}/:file`, (context) =>
    sendFile(context, tipsterIcon(context.req.param('file'))),
  );
  // The same faces under the names that the pages of a tipster ask for.
  routes.get('/video/:path{(small/)?(fbT|t)ipster\\d+L?\\.jpg}', (context) => {
    // The route admits only paths with digits in this place, so the match cannot be null:
    // small/fbTipster12L.jpg gives 12 and leads to tipster12.png.
    const [id] = /\d+/.exec(context.req.param('path'))!;
    return sendFile(context, tipsterIcon(`tipster${id}.png`));
  });

  routes.get('/video/viraBanner.jpg', (context) =>
    context.body(bannerPicture('tips-large-ZH_TW.svg')!, 200, SVG),
  );

  const askerOf = (context: Context) => senderOf(context, server.proxyHeader);
  routes.get('/iads/images/:type/:file{\\d+\\.jpg}', async (context) => {
    // parseInt stops at the dot, so 42.jpg asks for the picture of user 42. The type in the path
    // makes no difference.
    const photo = { userId: parseInt(context.req.param('file'), 10), kind: 'picture' } as const;
    const headers = { 'Content-Type': 'image/jpeg', 'Cache-Control': 'no-cache' };
    // A user without a stored photo still gets status 200, with a drawing under the SVG headers
    // instead of the JPEG ones.
    return (
      (await sendStored(context, askerOf(context), db, photo, headers)) ?? context.body(NO_PHOTO, 200, SVG)
    );
  });
  routes.route('/', raceMedia(season, askerOf));
  routes.route('/', programmeSite(server));
  return routes;
}
