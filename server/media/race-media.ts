import { fileURLToPath } from 'node:url';
import { Hono, type Context } from 'hono';
import { DOWNLOADS } from '#protocol/downloads';
import { placeOf } from '#protocol/placing';
import { racingOrdinal, type RacingStatement } from '#protocol/statements';
import { sendFile } from '../downloads/send-file';
import { answerInTurn } from '../link/turns';
import { type Season } from '../racing/season';
import { type Finisher } from '../season/pictures/finish-photo';
import { photoOf } from './finish-photos';

const CLIP = fileURLToPath(new URL('sample.mp4', import.meta.url));
const FILMS = 'replay-full|replay-patrol|replay-leading|replay-drone|passthrough|barrier-trials|programmes';

/**
 * What the racing authority would have of a race: its films, all the same clip here, and photos of the finish, which
 * askers have drawn one after the other.
 */
export function raceMedia(season: Season, askerOf: (context: Context) => string = () => ''): Hono {
  const routes = new Hono();
  routes.get(DOWNLOADS.sampleClip, (context) => sendFile(context, CLIP));
  // Records that were written before the clip was an MP4, here and on devices, name it so.
  routes.get('/media/sample.webm', (context) => sendFile(context, CLIP));
  routes.get(`/media/:kind{${FILMS}}/*`, (context) => sendFile(context, CLIP));

  // "20261223R4_L.jpg" is the whole finish, "20261223-4-2.jpg" the second horse on the line.
  routes.get('/media/result-photos/:file', (context) =>
    answerInTurn(context, askerOf(context), () => {
      const name = /^(\d{4})(\d\d)(\d\d)(?:R(\d+)_L|-(\d+)-(\d+))\.jpg$/.exec(context.req.param('file'));
      if (!name) return context.text('Not found', 404);
      const [, year, month, day, whole, race, place] = name;
      const finishers = finishersOf(season, `${year}-${month}-${day}`, Number(whole ?? race));
      if (!finishers.length) return context.text('Not found', 404);
      return context.body(photoOf(finishers, Number(place ?? 1)), 200, {
        'Content-Type': 'image/png',
        'Cache-Control': 'max-age=3600',
      });
    }),
  );
  return routes;
}

interface RunnerRow {
  ID: number;
  HorseNum: number;
  FinishPlace: number | null;
  LoseLength: number | null;
}

/** In their order; nobody before the result is out. */
function finishersOf(season: Season, day: string, race: number): Finisher[] {
  const runners = season.racing.all<RunnerRow>(
    `SELECT RaceHorse.ID, HorseNum, FinishPlace, LoseLength FROM RaceHorse JOIN Race ON Race.ID = RaceID
     WHERE RaceDateTime BETWEEN ? AND ? AND RaceNum = ?`,
    day,
    `${day} 24`,
    race,
  );
  // The racing file stays as it was made this morning: what happened since is in the change log.
  const isOld = runners.some(({ FinishPlace }) => FinishPlace === 1);
  const results = isOld ? new Map() : logged(season, 'RunnerResult');
  const fromReserve = isOld ? new Map() : logged(season, 'RunnerFromReserve');
  return runners
    .map(({ ID, HorseNum, FinishPlace, LoseLength }) => {
      const [place, margin] = results.get(ID) ?? [FinishPlace, LoseLength];
      return {
        number: fromReserve.get(ID)?.[0] ?? HorseNum,
        place: placeOf(place) ?? 0,
        margin: margin ?? 0,
      };
    })
    .filter(({ place, number }) => place && number > 0)
    .sort((a, b) => a.place - b.place || a.number - b.number);
}

/** What a numbered statement said of each runner; the runner's id is its last parameter. */
function logged(season: Season, statement: RacingStatement): Map<number, number[]> {
  const rows = season.db.all<{ Query: string }>(
    'SELECT Query FROM LogEntry WHERE Mode > 0 AND Ordinal = ?',
    racingOrdinal(statement),
  );
  return new Map(
    rows.map(({ Query }) => JSON.parse(Query) as number[]).map((values) => [values.at(-1) ?? 0, values]),
  );
}
