import { Component } from '@angular/core';
import { HorseFavComponent } from '#app/components/runners/mark-button/mark-button.component';
import { HorsePriorityIconComponent } from '#app/components/runners/priority-mark/priority-mark.component';
import { TimerComponent } from '#app/components/races/timer/timer.component';
import { DbProvider } from '#app/providers/data/db';
import { HorseMarksProvider } from '#app/providers/runners/horse-marks/horse-marks';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { runners } from '../samples';
import { SayPipe } from '../say.pipe';

const { FAV, NORMAL, HIDE } = HORSE_FAV_TYPE;

/** Without the user's file, marks last as long as the page. */
const noFile = {
  storeHorsePreferences: async () => {},
  // An empty list, not null, so the reader finds a user who has no marks yet.
  getEntryHorsePreferences: async () => [],
  updateClientDb2Server: async () => {},
};

@Component({
  selector: 'app-marks-example',
  imports: [HorseFavComponent, HorsePriorityIconComponent, SayPipe, TimerComponent],
  providers: [HorseMarksProvider, { provide: DbProvider, useValue: noFile }],
  template: `
    <div class="ui-card">
      <p><timer raceTime="13:05" [endTime]="later" /> <timer raceTime="13:05" [endTime]="soon" /></p>
      @for (horse of horses; track horse.HorseID) {
        <div class="runner">
          <span class="ui-figure">{{ horse.HorseID }}</span>
          <span class="name">{{ horse.name | say }}</span>
          @for (column of horse.icons; track $index) {
            <horse-priority-icon [columns]="column" [rowCountLimit]="3" />
          }
          <horse-fav [horse]="horse" />
        </div>
      }
      <horse-fav [horse]="horses[1]!" [isOneline]="true" />
      <horse-fav [horse]="horses[1]!" [inPopover]="true" />
    </div>
  `,
  styles: `
    .ui-card {
      padding: var(--space-3);
    }
    p {
      display: flex;
      gap: var(--space-4);
    }
    .runner {
      display: flex;
      align-items: center;
      gap: var(--space-2);
      height: var(--row);
    }
    .name {
      flex: 1;
    }
    horse-fav:nth-last-child(2) {
      display: block;
    }
  `,
})
export class MarksExample {
  /**
   * Twelve minutes ahead of the race clock, and the next one five hours ahead. Both are fixed when
   * the component is created, and the 13:05 in the template is a plain label that does not follow
   * them.
   */
  protected readonly soon = new Date(Util.raceNowDate().getTime() + 12 * 60_000);
  protected readonly later = new Date(Util.raceNowDate().getTime() + 5 * 3_600_000);
  /**
   * The slice has to match the four entries of the arrays below. The second and third runners are
   * favourites with colours 0 and 5; the normal and the hidden one have -1. Icon values rise with
   * the position: the first runner has preference 1 and class change -1, the fourth has 4 and 2.
   * The 3 passed with them equals the rowCountLimit in the template.
   */
  protected readonly horses = runners.slice(0, 4).map(({ num, name }, i) => ({
    RaceID: 1,
    HorseID: num,
    name,
    FavType: [NORMAL, FAV, FAV, HIDE][i]!,
    favColor: [-1, 0, 5, -1][i]!,
    icons: Util.getHorsePriorityImageSrc(
      { IsChangeJockey: 1, Priority: i % 2, Preference: i + 1, ClassChange: i - 1, Bonus: i },
      3,
    ),
  }));
}
