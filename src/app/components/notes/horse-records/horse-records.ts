import {
  noteOnInjury,
  noteOnRace,
  noteOnRaceAbroad,
  noteOnTrial,
} from '#app/components/notes/hold-to-note/noted-records';
import { describeTrial } from '#app/components/records/barrier-trial-rows/trial-line';
import { describePastRace, drawOf, MISSING } from '#app/components/records/past-race-row/past-race';
import { type Finishers, finishersOf } from '#app/components/records/races-abroad/race-abroad';
import { type BarrierTrialRecord } from '#app/model/barrier-trial';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type HorseInjury } from '#app/model/horse-injury';
import { type OverseasRecord } from '#app/model/overseas-record';
import { type RacingNotesParam } from '#app/model/racing-notes';
import { type RaceCourseDisplayed } from '#app/model/race-course-displayed';
import { type DbProvider } from '#app/providers/data/db';
import { RACING_NOTES_KEY_TYPE } from '#app/util/enums/notes';
import { sinceDay } from '#app/util/helpers/dates';
import { placeOf } from '#app/util/helpers/placing';

/** One record of a horse, as the editor lists it for choice. Of injuries and races abroad there is less to say. */
export interface HorseRecord {
  /** What a note on it is opened with. */
  note: RacingNotesParam;
  date: string;
  course?: RaceCourseDisplayed;
  /** In its season, as "#345"; empty for a trial. */
  number?: string;
  /** Translation key, where the course does not tell it. */
  track?: string;
  draw?: string;
  /** As "3/12". */
  place?: string;
  /** How long after the run before, or how long ago: a translation key with its days, behind a figure. */
  since?: { figure?: number; label: string; days?: number };
  text?: string;
  /** Not of a race whose result the user hides. */
  race?: HorseFormRecord;
  trial?: BarrierTrialRecord;
  injury?: HorseInjury;
  abroad?: OverseasRecord;
  /** Of a race abroad. */
  finishers?: Finishers;
}

/** The records among which the user may change while a note on one of them is open, newest first. */
export async function readHorseRecords(
  db: DbProvider,
  { keyType, key, horseId, raceDate, horseFormRecords }: RacingNotesParam,
  isResultShown: (raceDate: string) => boolean,
): Promise<HorseRecord[]> {
  if (keyType === RACING_NOTES_KEY_TYPE.HorseInjuryID)
    return (await db.getHorseInjuries(horseId)).map((injury) => ofInjury(injury, horseId));
  if (keyType === RACING_NOTES_KEY_TYPE.OverseaRecord)
    return (await db.getHorseOverseasDetails(horseId)).map((race) => ofRaceAbroad(race, horseId));
  const races = horseFormRecords ?? (await db.getHorseFormRecords(horseId));
  const noted = races.find(
    ({ RaceHorseID }) => keyType === RACING_NOTES_KEY_TYPE.RaceHorse && RaceHorseID === key,
  );
  const day = raceDate ?? noted?.RaceDateTime.slice(0, 10);
  const { records: trials } = await db.getBarrierTrialForFormRecords(horseId, day);
  const isShown = ({ RaceDateTime }: HorseFormRecord) => isResultShown(RaceDateTime.slice(0, 10));
  const runs = [
    ...races
      .filter((race) => isShown(race) || race.RaceHorseID === key)
      .map((race) => ({
        start: race.RaceDateTime,
        record: isShown(race) ? ofRace(race, day) : ofHiddenRace(race, day),
      })),
    ...trials.map((trial) => ({ start: trial.TrialDate, record: ofTrial(trial, day) })),
  ];
  return runs.sort((a, b) => b.start.localeCompare(a.start)).map(({ record }) => record);
}

function ofHiddenRace(race: HorseFormRecord, raceDate?: string): HorseRecord {
  return {
    note: noteOnRace(race, raceDate),
    date: race.raceDateTimeDisplayed,
    course: race.raceCourseDisplayed,
    number: race.Censored > 0 ? MISSING : `#${race.SeasonRaceNum}`,
    draw: drawOf(race.Draw),
  };
}

function ofRace(race: HorseFormRecord, raceDate?: string): HorseRecord {
  const { place, finishPlace, since, days } = describePastRace(race);
  return {
    ...ofHiddenRace(race, raceDate),
    place: finishPlace ? `${place}/${race.TotalHorses}` : place,
    since: since ? { label: since, days } : undefined,
    race,
  };
}

function ofTrial(trial: BarrierTrialRecord, raceDate?: string): HorseRecord {
  const { place, draw, track } = describeTrial(trial);
  const { FinishPlace, TotalHorses, DaysToNextRace: days } = trial;
  return {
    note: noteOnTrial(trial, raceDate),
    date: trial.DisplayTrialDate,
    course: trial.raceCourseDisplayed,
    number: '',
    track,
    draw,
    place: FinishPlace ? `${place}/${TotalHorses}` : place,
    since: days === undefined ? undefined : { label: 'daysBeforeMatch', days },
    trial,
  };
}

function ofInjury(injury: HorseInjury, horseId: number): HorseRecord {
  return {
    note: noteOnInjury(injury.HorseInjuryID, horseId),
    date: injury.FormattedInjuryDate,
    since: sinceDay(injury.DaysBetween),
    text: injury.Details,
    injury,
  };
}

const ofRaceAbroad = (abroad: OverseasRecord, horseId: number): HorseRecord => ({
  note: noteOnRaceAbroad(abroad.HorseOverseasDetailID, horseId),
  date: abroad.DisplayRaceDate,
  place: placeOf(abroad.FinishPlace) ? `${abroad.FinishPlace}/${abroad.TotalHorses}` : MISSING,
  text: [...abroad.RaceCourseInfo, abroad.RaceDistance].join(' '),
  abroad,
  finishers: finishersOf(abroad),
});
