import {
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  DestroyRef,
  EventEmitter,
  inject,
  Input,
  NgZone,
  Output,
} from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { Util } from '#app/util/util';

const SECOND = 1000;
/** From then on the clock says more than a count. */
const LONG_AGO = 60;

/**
 * How old the odds are, and a tap for newer ones. Pushed odds count the seconds since the last; where they are fetched,
 * it counts down to the next.
 */
@Component({
  selector: 'odds-settings-refresh-btn',
  imports: [IconComponent, TranslatePipe],
  template: `
    <button type="button" [attr.aria-label]="'refleshData' | translate" (click)="refresh.emit()">
      <app-icon name="refresh" />
      <span class="text" [class.old]="!isLive">{{ text }}</span>
    </button>
  `,
  styleUrl: './refresh-button.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OddsSettingsRefreshBtnComponent {
  private readonly translate = inject(TranslateService);

  /** The server's time of the odds on screen, in milliseconds; nothing while there are none. */
  @Input() lastUpdateTime?: number;
  /** When they are fetched next; 0 while they are, nothing where they come by themselves. */
  @Input() nextUpdateTime: number | null = null;
  /** Newer ones come, and none is missing. */
  @Input() isLive = true;
  /** None will follow. */
  @Input() isFinal = false;
  /** What became of a tap, while there is something to say: a translation key. */
  @Input() word = '';
  @Output() readonly refresh = new EventEmitter<void>();

  constructor() {
    const view = inject(ChangeDetectorRef);
    const timer = inject(NgZone).runOutsideAngular(() => setInterval(() => view.detectChanges(), SECOND));
    inject(DestroyRef).onDestroy(() => clearInterval(timer));
  }

  /** Seconds left before the next odds; 0 while they are fetched. */
  protected get sec(): number {
    return Math.max(0, Math.ceil(((this.nextUpdateTime ?? 0) - Date.now()) / SECOND));
  }

  protected get text(): string {
    const { translate, lastUpdateTime: last, sec } = this;
    if (this.word) return translate.instant(this.word);
    if (!last) return translate.instant('refleshData');
    const age = Math.max(0, Math.floor((Date.now() - last) / SECOND));
    if (this.isFinal) return translate.instant('finalOdds');
    if (this.isLive && this.nextUpdateTime !== null)
      return translate.instant(sec ? 'updateAfter' : 'updating', { sec });
    if (this.isLive && age < LONG_AGO) return translate.instant('oddsSecondsAgo', { sec: age });
    return Util.withoutToday(Util.getCurrentDateTimeFormat2(Util.toRaceDate(last)));
  }
}
