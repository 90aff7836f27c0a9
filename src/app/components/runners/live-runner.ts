import {
  ChangeDetectorRef,
  Directive,
  type DoCheck,
  inject,
  type QueryList,
  ViewChildren,
} from '@angular/core';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { RunnerOddsComponent } from '#app/components/odds/runner-odds/runner-odds.component';

/**
 * The base of whatever shows a runner's record: rows, boxes, lines of a table. The record changes in place, so nothing
 * announces its news. With `OnPush` an heir is left alone in a pass but for this comparison: new odds redraw their own
 * cells, and only a new mark of the user redraws the whole.
 */
@Directive()
export abstract class LiveRunner implements DoCheck {
  protected readonly changes = inject(ChangeDetectorRef);
  protected readonly responsive = inject(ResponsiveProvider);
  @ViewChildren(RunnerOddsComponent) private readonly odds?: QueryList<RunnerOddsComponent>;

  abstract horse?: Pick<RaceCardHorse, 'FavType' | 'favColor'>;

  private favType?: number;
  private favColor?: number;
  private width?: number;

  ngDoCheck(): void {
    const { horse, responsive } = this;
    if (!horse) return;
    const { FavType, favColor } = horse;
    const width = responsive.currentScreenWidth.value;
    if (FavType !== this.favType || favColor !== this.favColor || width !== this.width) {
      this.favType = FavType;
      this.favColor = favColor;
      this.width = width;
      this.changes.markForCheck();
    }
    this.odds?.forEach((cell) => cell.follow());
  }
}
