import { type HorseBonus } from '#app/components/races/bonus/bonus.component';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { type RaceCard } from '#app/providers/data/racing-data/queries/race-cards';

/** Says which runner has taken the number of a scratched horse. */
export interface Replacement {
  horseNum: number;
  horseName: string;
  newHorseName: string;
}

/** All that the screen shows of one race, worked out once so that the template only has to place it. */
export interface LoadedCard {
  race: RaceCard;
  /** By number. */
  runners: RaceCardHorse[];
  reservedHorseList: RaceCardHorse[];
  /** Horses that left the race and gave their number to another. */
  scratchedHorseList: RaceCardHorse[];
  replacements: Replacement[];
  bonusList: HorseBonus[];
}

export function cardOf(race: RaceCard, scratchedCard: RaceCard | null): LoadedCard {
  const horses = race.HorseList;
  const runners = horses.filter(({ HorseNum }) => HorseNum > 0);
  const scratchedHorseList = scratchedCard?.HorseList ?? [];
  return {
    race,
    runners,
    reservedHorseList: horses.filter(({ HorseNum }) => HorseNum <= 0),
    scratchedHorseList,
    replacements: scratchedHorseList.flatMap(({ HorseNum, HorseName }) => {
      const runner = runners.find((horse) => horse.HorseNum === HorseNum);
      return runner ? [{ horseNum: HorseNum, horseName: HorseName, newHorseName: runner.HorseName }] : [];
    }),
    bonusList: runners.flatMap(({ Bonus, ImportType, HorseNum, HorseName }) =>
      Bonus && Bonus > 0 ? [{ Bonus, ImportType: ImportType ?? 0, HorseNum, HorseName }] : [],
    ),
  };
}
