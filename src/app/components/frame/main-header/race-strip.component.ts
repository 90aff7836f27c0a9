import {
  type AfterViewInit,
  Component,
  ElementRef,
  inject,
  Input,
  NgZone,
  type OnChanges,
  type OnDestroy,
  type SimpleChanges,
  ViewChild,
} from '@angular/core';
import { DrawingDirective } from '#app/components/controls/drawing/drawing.directive';
import { TranslatePipe } from '@ngx-translate/core';
import { MarkupKeyDirective } from '#app/directives/markup.directive';
import { type RaceInfo } from '#app/providers/data/racing-data/queries/races';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { ScreenBreakpoint } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { COUNTDOWN } from '#app/components/races/timer/minutes-to-go';
import { type RacePhase } from '#app/components/races/timer/running-or-over';
import { StartsInSight } from '#app/components/races/timer/starts-in-sight';
import { headerHost } from './header-host';
import { ShownMeeting } from './shown-meeting';
import { ChangeOfRace } from './change-of-race';

const PHASE_NAMES: Partial<Record<RacePhase, string>> = {
  over: 'raceIsOver',
  running: 'raceIsRunning',
  next: 'raceIsNext',
};

/** The races of the meeting side by side: each one tap away. Scrolls where they don't fit. */
@Component({
  selector: 'header-race-strip',
  imports: [DrawingDirective, MarkupKeyDirective, TranslatePipe],
  templateUrl: './race-strip.component.html',
  styleUrl: './race-strip.component.scss',
})
export class RaceStripComponent implements AfterViewInit, OnChanges, OnDestroy {
  @Input() selectedRaceId = -1;
  /** With the distance on the chosen race, where the bar has room for it. */
  @Input() isWide = false;

  protected readonly header = headerHost();
  protected readonly meeting = inject(ShownMeeting);
  protected readonly selection = inject(ChangeOfRace);
  private readonly responsive = inject(ResponsiveProvider);
  private readonly state = inject(RaceCardManagerProvider);
  private readonly startsInSight = inject(StartsInSight);
  @ViewChild('strip', { static: true }) private readonly strip!: ElementRef<HTMLElement>;
  @ViewChild('races', { static: true }) private readonly races!: ElementRef<HTMLElement>;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private readonly sizes = new ResizeObserver(() => this.measure());

  isContentOverflowsDiv = false;

  ngOnChanges({ selectedRaceId }: SimpleChanges): void {
    if (selectedRaceId && !selectedRaceId.firstChange) setTimeout(() => this.showSelected());
  }

  ngAfterViewInit(): void {
    this.sizes.observe(this.host);
    this.sizes.observe(this.races.nativeElement);
  }

  ngOnDestroy(): void {
    this.sizes.disconnect();
  }

  /** To the last race, and with the next tap back to the first. */
  scrollRaceTabs(): void {
    const { selection } = this;
    const strip = this.strip.nativeElement;
    Util.scrollHorizontal(strip, selection.isScrolledToRight ? 0 : strip.scrollWidth, 500);
    selection.isScrolledToRight = !selection.isScrolledToRight;
  }

  protected get isMobile(): boolean {
    return this.responsive.isMobile();
  }

  /** Whether a race's tab has its name in words: the chosen one first, and soonest on the pages about one race. */
  isShowNavLabel(isSelected: boolean, breakPoint: number): boolean {
    const width = this.responsive.currentScreenWidth.value;
    if (!isSelected) return width >= breakPoint;
    const hasRoom = ['race-cards', 'broadcast-content'].some((page) => this.header.activeName.includes(page));
    return width >= (hasRoom ? ScreenBreakpoint.Screen500 : ScreenBreakpoint.Screen1020);
  }

  /** The minutes to the next race, unless the race card on screen counts them. */
  protected isCountedDown(race: RaceInfo): boolean {
    const { phases, minutesToNext } = this.meeting;
    if (phases.get(race.RaceID) !== 'next' || minutesToNext > COUNTDOWN) return false;
    return race.RaceID !== this.selectedRaceId || !this.header.fromRaceCards || !this.isToldBelow(race);
  }

  /** The race cards tell the start of their race until it is scrolled away. */
  private isToldBelow(race: RaceInfo): boolean {
    return !this.state.isAllLoaded || this.startsInSight.has(Util.createDateFromString(race.RaceDate));
  }

  protected phaseName(race: RaceInfo): string {
    return PHASE_NAMES[this.meeting.phases.get(race.RaceID) ?? 'coming'] ?? '';
  }

  private measure(): void {
    // Measured against the whole width: the arrow itself must not be what makes it necessary.
    const overflows = this.races.nativeElement.offsetWidth > this.host.clientWidth;
    if (overflows !== this.isContentOverflowsDiv)
      this.zone.run(() => (this.isContentOverflowsDiv = overflows));
    this.showSelected();
  }

  private showSelected(): void {
    const selected = this.races.nativeElement.querySelector('[aria-current]');
    if (this.isContentOverflowsDiv) selected?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  }
}
