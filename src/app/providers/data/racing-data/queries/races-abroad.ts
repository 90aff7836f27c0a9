/*
 * Reads a horse's races abroad with one statement and turns the raw rows into records ready for
 * display. The SQL supplies the translated texts and the state of the user's notes; the mapping
 * afterwards formats dates, times, odds and money. Both names that `racesAbroad` binds lead to the
 * same function.
 */
import { type OverseasRecord } from '#app/model/overseas-record';
import { textOf } from '#app/util/constants/sql/names';
import { RACING_NOTES_KEY_TYPE } from '#app/util/enums/notes';
import { Util } from '#app/util/util';
import { bind, type Db, getRows } from '#app/providers/data/connection/query';
import { getLoseLength } from './form-records';
import { hasNote, isNotedForHorse } from './noted-side';

/** What a horse ran before it came here, newest first. The form records take the same rows. */
export const racesAbroad = (db: Db) =>
  bind(db, { getHorseOverseasDetails, getHorseOverseasFormRecords: getHorseOverseasDetails });

/**
 * The statement is built anew on each call, since its texts depend on the language set at that
 * moment. A horse without such races gives an empty list.
 */
export async function getHorseOverseasDetails(db: Db, horseId: number): Promise<OverseasRecord[]> {
  const races = await getRows<RaceAbroad>(db, racesOf(), [horseId]);
  // The spread has to come first, so that the computed `RaceID` and the full `VideoUrl` replace
  // what the row holds under those names. `RaceID` becomes the ID of the overseas entry, which is
  // also the key by which notes are matched.
  return races.map((race) => ({
    ...race,
    RaceID: race.HorseOverseasDetailID,
    DisplayRaceDate: Util.convertDate2DDMMYY(race.RaceDateTime),
    RaceCourseInfo: [race.ShortCountry, race.RaceCourse].filter((text) => text !== null),
    Gears: race.HorseGear?.split('/') ?? [],
    DisplayOdds: race.Odds ? Util.convertOddsTruncate(race.Odds) : '',
    DisplayLoseLength: getLoseLength(db, race.LoseLength),
    DisplayFinishTime: Util.convertTime(race.FinishTime),
    DisplayFirstHorseFinishTime: Util.convertTime(race.FirstHorseFinishTime),
    DisplayTotalReward: amount(race.TotalReward),
    DisplayRewardObtained: amount(race.RewardObtained),
    DisplayRewardObtainedHkd: amount(race.RewardObtainedHkd),
    VideoUrl: Util.getFullMediaUrl(race.VideoUrl),
  }));
}

/**
 * Whatever is listed here is left out of the row type, so the compiler demands that the mapping
 * supply it, including a `Display` field added to `OverseasRecord` later.
 */
type Computed = 'RaceID' | 'RaceCourseInfo' | 'Gears' | Extract<keyof OverseasRecord, `Display${string}`>;

interface RaceAbroad extends Omit<OverseasRecord, Computed> {
  HorseGear: string | null;
  /**
   * Null and 0 both lead to an empty `DisplayOdds`.
   */
  Odds: number | null;
  LoseLength: number | null;
  FinishTime: number | null;
  FirstHorseFinishTime: number | null;
  TotalReward: number | null;
  RewardObtained: number | null;
  RewardObtainedHkd: number | null;
}

/**
 * Null shows as "0", and 1250000 as "1,250,000" whatever the language of the app.
 */
const amount = (money: number | null) => (money ?? 0).toLocaleString('en-US');

/**
 * Each name stands for a column with `MsgID` appended: `RaceName` is looked up through
 * `Past.RaceNameMsgID` and returned as `RaceName`.
 */
const TEXTS = ['FullCountry', 'ShortCountry', 'RaceCourse', 'RaceName', 'TrackCondition', 'Finisher1Country', 'Finisher2Country', 'Finisher3Country']; // prettier-ignore

const ON_IT = [RACING_NOTES_KEY_TYPE.OverseaRecord, '= Past.ID'] as const;

/** In the language that the app shows now. */
const racesOf = () => `
  SELECT Past.*, Past.ID AS HorseOverseasDetailID,
    ${TEXTS.map((text) => `${textOf(`Past.${text}MsgID`)} AS ${text}`).join(', ')},
    ${hasNote(...ON_IT)} AS HasOverseaRecordReminder, ${isNotedForHorse(...ON_IT)} AS IsOverseaRecordProsReminder
  FROM HorseOverseasDetail Past WHERE HorseID = ? ORDER BY RaceDateTime DESC`;
