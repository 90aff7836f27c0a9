/*
 * Shows a strip of eight race tabs over a card that names the chosen race. The colours bound in
 * the template and changedTab are inherited from TabContainer, and the class supplies the four
 * colour methods. A click goes to changedTab first and then stores the payload in race, which
 * feeds the text below.
 */
import { Component } from '@angular/core';
import { BramwixTabComponent } from '#app/components/controls/tab-button/tab-button.component';
import { TabContainer } from '#app/components/controls/tab-container/tab-container';
import { MarkupKeyDirective } from '#app/directives/markup.directive';
import { SayPipe } from '../say.pipe';

@Component({
  selector: 'app-tabs-example',
  imports: [BramwixTabComponent, MarkupKeyDirective, SayPipe],
  template: `
    <div class="strip">
      @for (number of races; track number) {
        <bramwix-tab
          margin="0 1px"
          [payload]="number"
          [active]="number === 3"
          [activeBgColor]="activeBgColor"
          [activeTextColor]="activeTextColor"
          [inactiveBgColor]="inactiveBgColor"
          [inactiveTextColor]="inactiveTextColor"
          (clickedTab)="changedTab($event); race = $event.payload"
        >
          {{ number }}
        </bramwix-tab>
      }
    </div>
    <p class="ui-card">
      <span appMarkupKey="raceNum2" [params]="{ raceNum: race }"></span>
      {{ ['沙田草地 1200米 好地', '沙田草地 1200米 好地', 'Sha Tin turf 1200m Good'] | say }}
    </p>
  `,
  styles: `
    .strip {
      display: flex;
      padding: 6px 6px 0;
      border-radius: var(--radius) var(--radius) 0 0;
      background: var(--brand);
    }
    bramwix-tab {
      flex: 1;
      font-size: var(--text-s);
    }
    p {
      margin: 0;
      padding: var(--space-3);
      border-radius: 0 0 var(--radius) var(--radius);
    }
  `,
})
export class TabsExample extends TabContainer<number> {
  /**
   * Must match the 3 in the template's active binding. That binding gives a tab the same value on
   * each pass, so it sets only the starting tab and does not follow race.
   */
  protected race = 3;
  protected readonly races = [1, 2, 3, 4, 5, 6, 7, 8];

  getActiveBgColor(): string {
    return '#ffffff';
  }

  /**
   * Dark green for the white active tab; the inactive pair turns this round, with white text on
   * green.
   */
  getActiveTextColor(): string {
    return '#0b5f47';
  }

  getInactiveBgColor(): string {
    return '#2a7761';
  }

  getInactiveTextColor(): string {
    return '#ffffff';
  }
}
