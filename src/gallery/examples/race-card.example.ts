/*
 * Draws one set of sample runners as three cards that differ in order, entry mode and detail. A
 * change of Constants.LANG_NAME, noticed in ngDoCheck, brings new runners and decides between the
 * Chinese and the English row.
 */
import { Component, type DoCheck } from '@angular/core';
import { HorseComponent } from '#app/components/runners/horse-row/horse-row-chinese.component';
import { HorseEngComponent } from '#app/components/runners/horse-row/horse-row-english.component';
import { HorseHeadComponent } from '#app/components/runners/horse-column-heads/horse-column-heads.component';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { DbProvider } from '#app/providers/data/db';
import { HorseMarksProvider } from '#app/providers/runners/horse-marks/horse-marks';
import { Constants } from '#app/util/constants';
import { noUserFile, sampleRaceCard } from '../race-card';

/**
 * HorseMarksProvider is provided here beside the replaced DbProvider so that it is created in this
 * component's injector. An instance from the root injector would look up its dependencies there
 * and not see noUserFile.
 */
@Component({
  selector: 'app-race-card-example',
  imports: [HorseComponent, HorseEngComponent, HorseHeadComponent],
  providers: [HorseMarksProvider, { provide: DbProvider, useValue: noUserFile }],
  template: `
    @for (list of lists; track $index) {
      <div class="ui-card" [class.detailed]="list.isDetailed">
        <horse-head [isEntryCard]="list.isEntry" />
        @for (horse of horses; track horse) {
          @if (isEnglish) {
            <horse-eng [horse]="horse" [selectedOrder]="list.order" [isEntryCard]="list.isEntry" />
          } @else {
            <horse [horse]="horse" [selectedOrder]="list.order" [isEntryCard]="list.isEntry" />
          }
        }
      </div>
    }
  `,
  styles: `
    .ui-card {
      margin-bottom: var(--space-4);
    }
  `,
})
export class RaceCardExample implements DoCheck {
  /**
   * order and isEntry go to the rows as inputs, while isDetailed only puts a CSS class on the
   * card.
   */
  protected readonly lists = [
    { order: 4, isEntry: false, isDetailed: false },
    { order: 0, isEntry: false, isDetailed: true },
    { order: 4, isEntry: true, isDetailed: false },
  ] as const;
  protected horses: RaceCardHorse[] = [];
  protected isEnglish = false;
  private language = '';

  ngDoCheck(): void {
    if (this.language === Constants.LANG_NAME) return;
    this.language = Constants.LANG_NAME;
    this.isEnglish = Constants.isEnglish();
    // The three cards share these objects, so a change to one runner shows in all of them. Rows
    // are tracked by object identity, hence a new set makes new rows.
    this.horses = sampleRaceCard();
  }
}
