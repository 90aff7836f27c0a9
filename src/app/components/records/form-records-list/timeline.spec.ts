/*
 * Checks timelineOf and withRuns by turning each entry into one short line of text and comparing
 * whole lists, so that order, season heads and day blocks are tested together. The builders make
 * records from a day alone, lifeOf gathers them into a HorseLife, and read does the turning into
 * text. Runs must be given newest first within each list, as HorseLife demands.
 */
import { expect, it } from 'vitest';
import { type BarrierTrialRecord } from '#app/model/barrier-trial';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type HorseInjury } from '#app/model/horse-injury';
import { type OverseasFormRecord } from '#app/model/overseas-record';
import { type TrainerChange } from '#app/providers/data/racing-data/queries/trackwork';
import { partOf } from '#app/providers/data/testing/part-of';
import { type HorseLife, timelineOf, type TimelineEntry, withRuns } from './timeline';

/**
 * The season is passed apart from the day, because a race carries its own: 2026-09-13 can still
 * belong to season 25, which becomes "RaceSeason_Y2025_26". The id is the day's digits, such as
 * 20251220.
 */
const race = (day: string, season: number, FinishPlace = 5, HorseRating = 60) =>
  partOf<HorseFormRecord>({
    RaceHorseID: Number(day.replaceAll('-', '')),
    RaceDateTime: `${day} 19:15:00`,
    SeasonDisplay: `RaceSeason_Y20${season}_${season + 1}`,
    FinishPlace,
    HorseRating,
  });
const trial = (day: string) =>
  partOf<BarrierTrialRecord>({
    BarrierTrialID: Number(day.replaceAll('-', '')),
    TrialDate: `${day} 00:00:00`,
  });
/**
 * The id is fixed, so a life should hold no more than one of these if entry ids are to stay
 * distinct.
 */
const abroad = (day: string) => partOf<OverseasFormRecord>({ RaceID: 7, RaceDateTime: `${day} 15:00:00` });
type Life = Partial<HorseLife> & { since?: string | null; hurt?: string[]; moved?: string[] };
/**
 * Lists that a case leaves out are empty. Without since, the trackwork has no first day.
 */
const lifeOf = ({ since = null, hurt = [], moved = [], ...runs }: Life): HorseLife => ({
  ...{ races: [], trials: [], abroad: [], ...runs },
  trackwork: {
    since,
    trackworks: [],
    trainerChanges: moved.map((day) => partOf<TrainerChange>({ ChangeDate: `${day} 00:00:00` })),
    injuries: hurt.map((day) => partOf<HorseInjury>({ InjuryDate: `${day} 00:00:00` })),
    voidedRaces: [],
  },
});

/**
 * The test's shorthand for an entry; an unforeseen change in a kind's text breaks many cases at
 * once.
 */
function read(entry: TimelineEntry): string {
  switch (entry.kind) {
    case 'season':
      // Cuts the 12 characters "RaceSeason_Y", leaving "2025_26". Null reads as "abroad", and trim
      // drops the space that empty ratings leave behind.
      return `# ${entry.season?.slice(12) ?? 'abroad'} ${entry.ratings}`.trim();
    case 'days': {
      const moves = entry.days
        .filter((day) => day.trainerChange)
        .map(({ dateValue }) => ` moved ${dateValue}`);
      // Days run from newest to oldest, so the block's latest day is printed first. Both ends
      // exist because timelineOf adds no block without days.
      const days = `${entry.days[0]!.dateValue} … ${entry.days.at(-1)!.dateValue}`;
      // The gap is printed only along with since. It runs from run to run, not over the listed
      // days: from 2024-03-02 to 2025-07-12 makes 497, though just two days are shown.
      return `${days}${entry.since ? ` of ${entry.gap}` : ''}${moves.join('')}`;
    }
    case 'trial':
      return `trial ${entry.trial.TrialDate.slice(0, 10)}${entry.injury ? ' hurt' : ''}`;
    case 'race':
      return `race ${entry.race.RaceDateTime.slice(0, 10)}${entry.injury ? ' hurt' : ''}`;
    // Only runs abroad are left here, and they carry no injury.
    default:
      return `${entry.kind} ${entry.race.RaceDateTime.slice(0, 10)}`;
  }
}

// Days between two runs are added before the season changes, so 2025-09-20 … 2025-08-27 stands
// above the 2024_25 head although the trial below it opens that season. A move on the day of a run
// joins the block above that run, which is why 2025-12-20 gets a block of its own.
it.each([
  {
    of: 'a horse in the middle of its career',
    today: '2025-12-22',
    life: lifeOf({
      races: [race('2025-12-20', 25, 1, 68), race('2025-09-24', 25, 9, 62), race('2025-07-12', 24)],
      trials: [trial('2025-12-01'), trial('2025-09-21'), trial('2025-08-26')],
      abroad: [abroad('2024-03-02')],
      since: '2025-07-10',
    }),
    shows: [
      '# 2025_26 62–68',
      '2025-12-22 … 2025-12-21',
      'race 2025-12-20',
      '2025-12-19 … 2025-12-02',
      'trial 2025-12-01',
      '2025-11-30 … 2025-09-25',
      'race 2025-09-24',
      '2025-09-23 … 2025-09-22',
      'trial 2025-09-21',
      '2025-09-20 … 2025-08-27',
      '# 2024_25 60',
      'trial 2025-08-26',
      '2025-08-25 … 2025-07-13',
      'race 2025-07-12',
      '2025-07-11 … 2025-07-10 of 497',
      '# abroad',
      'abroad 2024-03-02',
    ],
  },
  {
    of: 'a horse that ran today, the day after a trial',
    today: '2025-12-22',
    life: lifeOf({
      races: [race('2025-12-22', 25)],
      trials: [trial('2025-12-21')],
      since: '2025-12-21',
    }),
    shows: ['# 2025_26 60', 'race 2025-12-22', 'trial 2025-12-21'],
  },
  {
    of: 'a horse that has run in the last days of a season, after the summer',
    today: '2026-09-20',
    life: lifeOf({ races: [race('2026-09-13', 25), race('2026-07-12', 25)], trials: [trial('2026-08-25')] }),
    shows: ['# 2025_26 60', 'race 2026-09-13', 'trial 2026-08-25', 'race 2026-07-12'],
  },
  {
    of: 'a horse that has not run in this season yet',
    today: '2025-10-01',
    life: lifeOf({ races: [race('2025-07-12', 24)], since: '2025-07-12' }),
    shows: ['# 2025_26', '2025-10-01 … 2025-07-13', '# 2024_25 60', 'race 2025-07-12'],
  },
  {
    of: 'a horse that ran abroad between two races here',
    today: '2025-12-20',
    life: lifeOf({
      races: [race('2025-12-20', 25), race('2025-11-07', 25)],
      abroad: [abroad('2025-12-01')],
    }),
    shows: ['# 2025_26 60', 'race 2025-12-20', 'abroad 2025-12-01', 'race 2025-11-07'],
  },
  {
    of: 'a horse that was hurt on the day of a race, of a trial, and before its work was recorded',
    today: '2025-12-21',
    life: lifeOf({
      races: [race('2025-12-20', 25), race('2025-11-07', 25)],
      trials: [trial('2025-12-01')],
      since: '2025-12-19',
      hurt: ['2025-12-20', '2025-12-01', '2025-11-20', '2025-10-02'],
    }),
    shows: [
      '# 2025_26 60',
      '2025-12-21 … 2025-12-21',
      'race 2025-12-20 hurt',
      '2025-12-19 … 2025-12-19 of 19',
      'trial 2025-12-01 hurt',
      '2025-11-20 … 2025-11-20',
      'race 2025-11-07',
      '2025-10-02 … 2025-10-02',
    ],
  },
  {
    of: 'a horse that changed its stable on the days of a race and a trial, and in between',
    today: '2025-12-20',
    life: lifeOf({
      races: [race('2025-12-20', 25)],
      trials: [trial('2025-12-01')],
      since: '2025-12-01',
      moved: ['2025-12-20', '2025-12-10', '2025-12-01'],
    }),
    shows: [
      '# 2025_26 60',
      '2025-12-20 … 2025-12-20 moved 2025-12-20',
      'race 2025-12-20',
      '2025-12-19 … 2025-12-01 moved 2025-12-10 moved 2025-12-01',
      'trial 2025-12-01',
    ],
  },
  {
    of: 'a new horse with a trial',
    today: '2025-12-02',
    life: lifeOf({ trials: [trial('2025-12-01')], since: '2025-11-30' }),
    shows: ['# 2025_26', '2025-12-02 … 2025-12-02', 'trial 2025-12-01', '2025-11-30 … 2025-11-30'],
  },
])('tells the life of $of', ({ life, today, shows }) => {
  expect(timelineOf(life, today).map(read)).toEqual(shows);
});

// The ratings still read 62–68 although the race rated 62 is filtered out, since the range is
// taken from life.races. Season 24 gets no head because none of its races pass, and the trial and
// the days are left out.
it('shows the races that pass a filter alone, with what they say of their whole season', () => {
  const races = [race('2025-12-20', 25, 1, 68), race('2025-11-20', 25, 9, 62), race('2025-05-12', 24, 4)];
  const life = lifeOf({ races, trials: [trial('2025-12-01')], since: '2025-05-01' });
  const won = timelineOf(life, '2025-12-22', ({ FinishPlace }) => FinishPlace === 1);
  expect(won.map(read)).toEqual(['# 2025_26 62–68', 'race 2025-12-20']);
});

it('is cut before the first run too many', () => {
  const entries = timelineOf(
    lifeOf({ races: [race('2025-12-20', 25), race('2025-07-12', 24)] }),
    '2025-12-20',
  );
  // The cut falls right before the second run, at index 3, so the head of its season stays as the
  // last entry.
  expect(withRuns(entries, 1).map(read)).toEqual(['# 2025_26 60', 'race 2025-12-20', '# 2024_25 60']);
  // There is no third run to cut at, so all four entries come back.
  expect(withRuns(entries, 2)).toHaveLength(4);
});
