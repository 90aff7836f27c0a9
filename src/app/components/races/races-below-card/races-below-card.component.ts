import {
  type AfterViewChecked,
  Component,
  ElementRef,
  EventEmitter,
  inject,
  Input,
  NgZone,
  Output,
  ViewChild,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { type EntryTab } from '#app/providers/data/racing-data/queries/races';
import { RaceClass, RaceClassShort } from '#app/util/enums/index';

/** The races of a list on one line, with class and distance. */
@Component({
  selector: 'race-tabs-simple',
  imports: [TranslatePipe],
  templateUrl: './races-below-card.component.html',
  styleUrl: './races-below-card.component.scss',
})
export class RaceTabsSimpleComponent implements AfterViewChecked {
  @Input({ required: true }) racesList: readonly EntryTab[] = [];
  @Input() selectedRaceID?: number;
  /** Larger numbers. */
  @Input() isLarge = false;
  @Output() readonly chosen = new EventEmitter<EntryTab>();

  @ViewChild('strip') private readonly strip!: ElementRef<HTMLElement>;
  private raceInSight?: number;
  private readonly zone = inject(NgZone);

  protected readonly isMobile = inject(ResponsiveProvider).isMobile();

  ngAfterViewChecked(): void {
    if (this.raceInSight === this.selectedRaceID) return;
    const strip = this.strip.nativeElement;
    const tab = strip.querySelector<HTMLElement>('[aria-current]');
    if (!tab) return;
    this.raceInSight = this.selectedRaceID;
    // With the next frame: asked amid the rendering, the tab's place costs a layout of the half-made page.
    this.zone.runOutsideAngular(() =>
      requestAnimationFrame(() => {
        // Not `scrollIntoView`: the page itself must stay where it is.
        strip.scrollLeft = tab.offsetLeft - strip.offsetLeft - (strip.clientWidth - tab.offsetWidth) / 2;
      }),
    );
  }

  protected classOf(race: EntryTab): string {
    return (this.isMobile ? RaceClassShort : RaceClass)[race.Class] ?? '';
  }
}
