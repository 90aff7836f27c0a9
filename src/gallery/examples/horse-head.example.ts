/*
 * Shows the head of each sample horse, first as on a race card and then as on an entry card. One
 * of two components is used, depending on whether the app is in English. Card rows are rebuilt
 * when the language changes, and withFacts adds the career facts that the head also reads.
 */
import { Component, type DoCheck } from '@angular/core';
import { InRaceHorseDetailMenuInfoHeaderComponent } from '#app/components/horses/horse-head/horse-head-chinese.component';
import { InRaceHorseDetailHeaderEngComponent } from '#app/components/horses/horse-head/horse-head-english.component';
import { type HorseHeader } from '#app/model/horse-header';
import { DbProvider } from '#app/providers/data/db';
import { HorseMarksProvider } from '#app/providers/runners/horse-marks/horse-marks';
import { Constants } from '#app/util/constants';
import { noUserFile, sampleRaceCard } from '../race-card';

/**
 * Matched to the horses by position; a horse after the fifth would get undefined.
 */
const GRADES = ['A', 'B', 'C', '', 'D'];

/**
 * The marks provider is declared at this level so that it is given noUserFile as its DbProvider.
 */
@Component({
  selector: 'app-horse-head-example',
  imports: [InRaceHorseDetailHeaderEngComponent, InRaceHorseDetailMenuInfoHeaderComponent],
  providers: [HorseMarksProvider, { provide: DbProvider, useValue: noUserFile }],
  template: `
    @for (isEntry of [false, true]; track isEntry) {
      @for (horse of horses; track horse) {
        @let grade = GRADES[$index];
        @if (isEnglish) {
          <in-race-horse-detail-header-eng
            [horse]="horse"
            [isEntryCard]="isEntry"
            [isRaceVoided]="0"
            [horseGradeIco]="grade"
          />
        } @else {
          <in-race-horse-detail-menu-info-header
            [horse]="horse"
            [isEntryCard]="isEntry"
            [isRaceVoided]="0"
            [horseGradeIco]="grade"
          />
        }
      }
    }
  `,
})
export class HorseHeadExample implements DoCheck {
  protected readonly GRADES = GRADES;
  protected horses: HorseHeader[] = [];
  protected isEnglish = false;
  private language = '';

  ngDoCheck(): void {
    if (this.language === Constants.LANG_NAME) return;
    this.language = Constants.LANG_NAME;
    this.isEnglish = Constants.isEnglish();
    // The cast runs ahead of the facts: a row is complete as a HorseHeader only after withFacts
    // has filled it in.
    this.horses = sampleRaceCard().map((row, i) => withFacts(row as HorseHeader, i));
  }
}

/** What the page reads beside the row of the card: an old campaigner, and a horse that has not run. */
function withFacts(horse: HorseHeader, i: number): HorseHeader {
  // A rating of -1 stands for a horse that has not run; its counts become zero and its lowest and
  // highest ratings -1.
  const isNew = horse.HorseRating === -1;
  // The numbers vary with the position. For i = 2 they are 4 firsts, 8 seconds and 11 thirds in 86
  // starts, which leaves 63 for LoseCount.
  const [firsts, seconds, thirds, starts] = isNew ? [0, 0, 0, 0] : [i * 2, 10 - i, 11, 86];
  // Makes the field names from the prefix, so one set of counts serves both the whole career and
  // the distance.
  const record = (prefix: string) => ({
    [`${prefix}FirstPosCount`]: firsts,
    [`${prefix}SecondPosCount`]: seconds,
    [`${prefix}ThirdPosCount`]: thirds,
    [`${prefix}LoseCount`]: Math.max(0, starts! - firsts! - seconds! - thirds!),
    [`${prefix}RaceCount`]: starts,
  });
  // Writes into the row it was given and returns that same object. The two reminder flags use
  // different remainders, so the first four rows cover every pairing of them: 0 and 0, 1 and 1, 1
  // and 0, 0 and 1. Only the fourth row has NoComingRace set.
  return Object.assign(horse, record('Horse'), record('HorseDistance'), {
    HorseColour: { ZH_TW: '深棗', ZH_CN: '深枣', EN: 'Chestnut' }[Constants.LANG_NAME],
    HorseSex: i % 6,
    CountryOfOriginAbbv: { ZH_TW: '紐西蘭', ZH_CN: '新西兰', EN: 'NZ' }[Constants.LANG_NAME],
    HorseImportType: 'PPG',
    NoComingRace: i === 3 ? 1 : 0,
    JockeyWeightDifferent: horse.WeightDifferent || '+0',
    LowestRating: isNew ? -1 : 52,
    HighestRating: isNew ? -1 : 108,
    HasPriorityNPreferenceReminder: i % 3 ? 1 : 0,
    IsPriorityNPreferenceProsReminder: i % 2,
  });
}
