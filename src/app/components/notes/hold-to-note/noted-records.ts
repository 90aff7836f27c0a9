/*
 * Turns the identifiers of a race, trial, injury or race abroad into the parameter that opens its
 * note. The functions are pure and look nothing up; `keyType` tells how `key` is to be read.
 */
import { type BarrierTrialRecord } from '#app/model/barrier-trial';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { type RacingNotesParam } from '#app/model/racing-notes';
import { RACING_NOTES_KEY_TYPE } from '#app/util/enums/notes';

// What the editor is opened with for each kind of record.

export function noteOnRace(
  { RaceHorseID, RaceID, HorseID }: Pick<HorseFormRecord, 'RaceHorseID' | 'RaceID' | 'HorseID'>,
  raceDate?: string,
): RacingNotesParam {
  const keyType = RACING_NOTES_KEY_TYPE.RaceHorse;
  return { keyType, key: RaceHorseID, raceHorseId: RaceHorseID, raceId: RaceID, horseId: HorseID, raceDate };
}

export function noteOnTrial(
  { RaceHorseID, HorseID }: Pick<BarrierTrialRecord, 'RaceHorseID' | 'HorseID'>,
  raceDate?: string,
): RacingNotesParam {
  // Trials are keyed by `RaceHorseID` just as races are, so only this type keeps the two apart.
  const keyType = RACING_NOTES_KEY_TYPE.TrialResult;
  return { keyType, key: RaceHorseID, raceHorseId: RaceHorseID, horseId: HorseID, raceDate };
}

/**
 * Carries no race date: `readHorseRecords` answers for injuries and races abroad before it looks
 * at one.
 */
export const noteOnInjury = (key: number, horseId: number): RacingNotesParam => ({
  keyType: RACING_NOTES_KEY_TYPE.HorseInjuryID,
  key,
  horseId,
});

export const noteOnRaceAbroad = (key: number, horseId: number): RacingNotesParam => ({
  keyType: RACING_NOTES_KEY_TYPE.OverseaRecord,
  key,
  horseId,
});
