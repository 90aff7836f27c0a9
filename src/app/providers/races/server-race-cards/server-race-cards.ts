import { Injectable } from '@angular/core';
import { type RawRaceCard, type RawRunner } from '#protocol/race-day';
import { HorseModel, HorseNoteModel, HorseRaceModel } from '#app/model/horse';
import {
  HorseBetInfoModel,
  HorseInRaceTipsModel,
  HorsePackagedTipsModel,
  type HorseTipsterModel,
} from '#app/model/tips';
import { QQPStrategiesChoice, WPStrategiesChoice } from '#app/util/enums/bet-strategies';
import { ConfidenceLevel } from '#app/util/enums/tips';

/** All racing notes on one horse, as the server sends them. */
export interface RawHorseNotes {
  Horse: HorseModel;
  RacingNote?: { id: number; notes: string; racingNoteOptions: unknown; RaceCard: RawRaceCard }[];
}

/** The horses that have racing notes. */
export interface RawNoteHorses {
  HorseRacingNote?: { Horse: Pick<HorseModel, 'id' | 'code' | 'name'> }[];
}

/** Turns what the server sends into the app's models, and tips from one of their shapes into the other. */
@Injectable({ providedIn: 'root' })
export class HorseDataConverterProvider {
  /** With `bIncludePackage`, an entry of race 0 goes first: the tips package, which opens with race 1. */
  convertRawDataToRaceCards(
    rawRaceCards: readonly RawRaceCard[],
    bIncludePackage: boolean,
  ): HorseRaceModel[] {
    const cards = rawRaceCards.map((card) => this.convertRawDataToSingleRaceCard(card));
    const [first] = cards;
    return bIncludePackage && first ? [{ ...first, raceId: 0, raceNum: 0 }, ...cards] : cards;
  }

  convertRawDataToSingleRaceCard(raw: RawRaceCard): HorseRaceModel {
    return new HorseRaceModel(
      raw.raceId,
      raw.raceNum,
      raw.raceName,
      raw.raceDistance,
      raw.raceDate,
      raw.raceTime,
      raw.raceCourse,
      raw.raceClass,
      raw.raceTrack,
      raw.raceTrackCondition,
      raw.horses.map(runner),
      raw.hasP,
      raw.hasQ,
      raw.hasQP,
      [],
    );
  }

  /** An empty runner when the list has none with the number. */
  getHorse(horses: readonly HorseModel[], _raceNum: number, horseNum: number): HorseModel {
    return (
      horses.find(({ num }) => num === horseNum) ?? runner({ id: 0, code: '', num: 0, scratched: false })
    );
  }

  convertRawDataToNotes({ Horse, RacingNote = [] }: RawHorseNotes): HorseNoteModel[] {
    return RacingNote.map(
      ({ id, notes, racingNoteOptions, RaceCard }) =>
        new HorseNoteModel(
          id,
          this.convertRawDataToSingleRaceCard(RaceCard),
          Horse,
          racingNoteOptions,
          notes,
        ),
    );
  }

  convertRawDataToNoteHorses({ HorseRacingNote = [] }: RawNoteHorses): HorseModel[] {
    return HorseRacingNote.map(({ Horse: { id, code, name } }) =>
      runner({ id, code, name, num: 0, scratched: false }),
    );
  }

  convertInRaceTipsToPackagedTips(tip: HorseInRaceTipsModel): HorsePackagedTipsModel {
    return new HorsePackagedTipsModel(
      tip.id,
      tip.raceNum,
      tip.raceId,
      tip.qqpSelHorses,
      tip.notes,
      tip.confidenceLevel === ConfidenceLevel.ConfidenceLevel_Strong,
      tip.profitMargin,
      tip.dividend,
      tip.confidenceLevel !== ConfidenceLevel.ConfidenceLevel_Try,
    );
  }

  /** Not the way back: a package knows neither bankers nor whether the tip counts. */
  convertPackagedTipsToInRaceTips(
    pick: HorsePackagedTipsModel,
    tipster: HorseTipsterModel,
  ): HorseInRaceTipsModel {
    return new HorseInRaceTipsModel(
      pick.id,
      pick.raceNum,
      pick.raceId,
      tipster,
      pick.notes,
      '',
      '',
      0,
      WPStrategiesChoice.None,
      [],
      QQPStrategiesChoice.None,
      [],
      pick.horses,
      pick.keyRace ? ConfidenceLevel.ConfidenceLevel_Strong : ConfidenceLevel.ConfidenceLevel_Good,
      new HorseBetInfoModel(),
      pick.profitMargin,
      pick.dividend,
      true,
      '',
    );
  }
}

function runner({ id, code, num, name, draw, jockeyName, trainerName, scratched }: RawRunner): HorseModel {
  return new HorseModel(
    id,
    code,
    num,
    name ?? '',
    draw ?? 0,
    0,
    jockeyName ?? '',
    trainerName ?? '',
    scratched,
  );
}
