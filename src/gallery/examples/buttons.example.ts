/*
 * Lays out the buttons, icon buttons, switches, arrows and chips of the UI kit in their various
 * states. Three fields hold what can be changed by hand: one flag for both switches, one index for
 * the choice that is pressed, and one index for the chip that is off. Clicks in the template write
 * these fields directly, except for the arrows, which go through step.
 */
import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ArrowsComponent } from '#app/components/controls/floating-arrows/floating-arrows.component';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { ToggleSwitchComponent } from '#app/components/controls/toggle-switch/toggle-switch.component';
import { DirectivesModule } from '#app/directives/directives.module';
import { SayPipe } from '../say.pipe';

/**
 * The busy and disabled buttons are fixed states with no handler. The choice and the chips are
 * drawn from the same list but keep separate indexes, so pressing one group leaves the other as it
 * was.
 */
@Component({
  selector: 'app-buttons-example',
  imports: [ArrowsComponent, DirectivesModule, IconComponent, SayPipe, ToggleSwitchComponent, TranslatePipe],
  template: `
    <div class="ui-card">
      <p>
        <button class="ui-button" type="button" touch-feedback>{{ 'login' | translate }}</button>
        <button class="ui-button" type="button" aria-busy="true">{{ 'login' | translate }}</button>
        <button class="ui-button" type="button" disabled>{{ 'login' | translate }}</button>
      </p>
      <p>
        <button class="ui-button ui-button-quiet" type="button">{{ 'cancel' | translate }}</button>
        <button class="ui-button ui-button-plain" type="button">{{ 'close' | translate }}</button>
        <button class="ui-button ui-button-danger" type="button">
          {{ ['刪除', '删除', 'Delete'] | say }}
        </button>
      </p>
      <p>
        <button class="ui-icon-button" type="button" [attr.aria-label]="'close' | translate">
          <app-icon name="close" />
        </button>
        <button class="ui-icon-button" type="button" [attr.aria-label]="'back' | translate">
          <app-icon name="back" />
        </button>
        <toggle-switch [isSwitchOn]="on" [label]="'odds'" (toggleSwitch)="on = !on" />
        <toggle-switch [isSwitchOn]="!on" [label]="'draw'" (toggleSwitch)="on = !on" />
        <span class="arrows"><arrows (arrowHandler)="step($event)" /></span>
      </p>
      <p>
        <span class="ui-choice" role="group" aria-label="View">
          @for (view of views; track $index) {
            <button type="button" [attr.aria-pressed]="$index === shown" (click)="shown = $index">
              {{ view | say }}
            </button>
          }
        </span>
      </p>
      <p class="chips">
        @for (view of views; track $index) {
          <button
            class="ui-chip"
            type="button"
            [attr.aria-pressed]="$index !== hidden"
            (click)="hidden = hidden === $index ? -1 : $index"
          >
            {{ view | say }}
          </button>
        }
      </p>
    </div>
  `,
  styles: `
    .ui-card {
      padding: var(--space-3);
    }
    p {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--space-2);
      margin-bottom: var(--space-3);
    }
    .arrows {
      transform: translate(0);
      width: 112px;
      height: 60px;
    }
  `,
})
export class ButtonsExample {
  /**
   * Each entry is one label in Traditional Chinese, Simplified Chinese and English, in the order
   * used by the other labels given to the say pipe.
   */
  protected readonly views = [
    ['簡單', '简单', 'Simple'],
    ['詳細', '详细', 'Detailed'],
    ['專業', '专业', 'Pro'],
  ] as const;
  /**
   * The second switch shows the opposite of this flag, so turning either one flips both.
   */
  protected on = true;
  protected shown = 0;
  /**
   * The index of the one chip that is not pressed, or -1 when all are pressed. Clicking chip 1 at
   * the start gives -1; clicking chip 2 instead gives 2, which also turns chip 1 back on.
   */
  protected hidden = 1;

  /**
   * Moves the pressed choice round in a ring, so the arrows never run off either end.
   */
  protected step(by: number): void {
    // Zero means back and any other number means forward. Adding 2 modulo 3 is one step back
    // without going below zero: from 0 it gives 2, and from 2 it gives 1. The 3 is the length of
    // views and has to change with it.
    this.shown = (this.shown + (by ? 1 : 2)) % 3;
  }
}
