/*
 * Picks a single runner's odds for a template by race, kind of odds and position in the list, and
 * gives null while any of these is missing.
 */
import { Pipe, type PipeTransform } from '@angular/core';
import { type LastOdds } from '#app/model/last-odds';

interface RaceOdds {
  raceID: number;
  oddW: LastOdds[];
  oddP: LastOdds[];
}

/** One runner's odds out of those of all races: `odds | extractRacesOdds: raceId : 'oddW' : horseNum - 1`. */
@Pipe({ name: 'extractRacesOdds' })
export class ExtractRacesOddsPipe implements PipeTransform {
  transform(
    racesOdds: readonly (RaceOdds | undefined)[] | null | undefined,
    raceID: number | null | undefined,
    oddType: 'oddW' | 'oddP' | '' | null | undefined,
    horseNum: number,
  ): LastOdds | null | undefined {
    if (!racesOdds?.length || !raceID || !oddType || horseNum < 0) return null;
    const race = racesOdds.find((odds) => odds?.raceID === raceID);
    // A position past the end of the list gives undefined, not null, so callers must expect both.
    return race ? race[oddType][horseNum] : null;
  }
}
