import {
  Component,
  ElementRef,
  EventEmitter,
  inject,
  Input,
  type OnChanges,
  type OnDestroy,
  Output,
  type SimpleChanges,
} from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { COUNTDOWN } from '#app/components/races/timer/minutes-to-go';
import { type RacePhase } from '#app/components/races/timer/running-or-over';
import { LivePicks } from '#app/components/tips/tipster-article/live-picks';
import { TipsterFaceComponent } from '#app/components/tips/tipster-face/tipster-face.component';
import { RaceCardHorseArticleComponent } from '#app/components/tips/tips-on-race/tips-on-race.component';
import { type TipsterTip } from '#app/model/tipster-tips';
import { DbProvider } from '#app/providers/data/db';
import { type RaceInfo } from '#app/providers/data/racing-data/queries/races';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { ShownResults } from '#app/providers/races/shown-results/shown-results';
import { HorseMarksProvider } from '#app/providers/runners/horse-marks/horse-marks';
import { type TipsterOfDay } from '#app/providers/data/racing-data/queries/tipsters-of-day';
import { TipsterProfileOpener } from '#app/providers/tips/tipster-profile-opener/tipster-profile-opener';
import { type ArticleParams } from '#app/providers/tips/tips-page-opener/tips-page-opener';
import { TIPSTER_FAV_TYPE } from '#app/util/enums/tips';
import { LatestRequest } from '#app/util/latest-request';

const BLINK = 2000;

/** Whom the user's favourite tipsters pick, race by race. */
@Component({
  selector: 'favourite-tips',
  imports: [NotReadComponent, TipsterFaceComponent, RaceCardHorseArticleComponent, TranslatePipe],
  templateUrl: './favourite-tips.component.html',
  styleUrl: './favourite-tips.component.scss',
})
export class FavouriteTipsComponent implements OnChanges, OnDestroy {
  @Input({ required: true }) races: readonly RaceInfo[] = [];
  @Input({ required: true }) raceId = -1;
  /** How far each race is, and the minutes to the next. */
  @Input({ required: true }) phases: ReadonlyMap<number, RacePhase> = new Map();
  @Input({ required: true }) minutesToNext = Infinity;
  /** With the numbers of the races on top: the header leaves them out where it is narrow. */
  @Input({ required: true }) hasNumbers = true;
  /** Who writes today: without a favourite, those to choose from. */
  @Input({ required: true }) tipsters: readonly TipsterOfDay[] = [];
  /** The number of a race was tapped. */
  @Output() readonly raceChosen = new EventEmitter<RaceInfo>();
  /** A tipster's words on a race are wanted. */
  @Output() readonly articleChosen = new EventEmitter<ArticleParams>();
  /** These picks have been looked at. */
  @Output() readonly seen = new EventEmitter<ArticleParams>();

  private readonly db = inject(DbProvider);
  private readonly marks = inject(HorseMarksProvider);
  private readonly profiles = inject(TipsterProfileOpener);
  private readonly page = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private blinking?: ReturnType<typeof setTimeout>;
  private readonly results = inject(ShownResults);
  protected readonly live = new LivePicks();
  protected readonly reading = new LatestRequest();
  protected tips: ReadonlyMap<number, readonly TipsterTip[]> = new Map();
  protected isRead = false;
  /** The user follows tipsters, though perhaps none who writes today. */
  protected hasFavourites = false;

  constructor() {
    const shown = whileShown();
    for (const topic of ['db:updated', 'dataChanged:horse', 'dataChanged:tipster'] as const)
      shown.on(topic, () => this.read());
    shown.on('userSettings:changeLanguage', () => this.read());
  }

  ngOnChanges({ races, raceId }: SimpleChanges): void {
    if (races && this.races.length) void this.read();
    if (raceId && !raceId.firstChange) this.show(this.raceId);
  }

  ngOnDestroy(): void {
    clearTimeout(this.blinking);
  }

  /** What shows stays until the new picks are there. */
  protected async read(): Promise<void> {
    const addLateMarks = this.marks.startReading();
    const isFirst = !this.tips.size;
    const isShown = await this.reading.run(
      () =>
        Promise.all([
          this.db.getHorseArticleTipsterTips(this.races.map(({ RaceID }) => RaceID)),
          this.db.getTipsterPreferences(),
        ]),
      ([races, preferences]) => {
        this.hasFavourites = preferences.some(({ TipsterType }) => TipsterType === TIPSTER_FAV_TYPE.FAV);
        const favourites = races.map(
          ({ raceId, tipsterTips }) =>
            [raceId, tipsterTips.filter(({ favType }) => favType === TIPSTER_FAV_TYPE.FAV)] as const,
        );
        this.tips = new Map(favourites.filter(([, tips]) => tips.length));
        const tips = [...this.tips.values()].flat();
        addLateMarks(tips.flatMap(({ horses }) => horses));
        this.live.follow(tips);
        this.isRead = true;
      },
    );
    // The race that one comes from, not the first of the day.
    if (!isShown || !isFirst) return;
    setTimeout(() => this.block(this.raceId)?.scrollIntoView());
    this.noteSeen();
  }

  protected areResultsShown({ RaceDate }: RaceInfo): boolean {
    return this.results.areShown(RaceDate.slice(0, 10));
  }

  /** Minutes count in the last hour only. */
  protected isCountedDown({ RaceID }: RaceInfo): boolean {
    return this.phases.get(RaceID) === 'next' && this.minutesToNext <= COUNTDOWN;
  }

  protected openProfile(tipsterId: number): void {
    void this.profiles.open({ tipsterId, raceId: this.raceId });
  }

  protected choose(race: RaceInfo): void {
    if (race.RaceID === this.raceId) return this.show(race.RaceID);
    this.raceId = race.RaceID;
    this.raceChosen.emit(race);
  }

  private show(raceId: number): void {
    // The block may be among what has just changed.
    setTimeout(() => this.scrollToContent(raceId));
    this.noteSeen();
  }

  private noteSeen(): void {
    for (const tip of this.tips.get(this.raceId) ?? []) this.seen.emit(tip);
  }

  private scrollToContent(raceId: number): void {
    const block = this.block(raceId);
    if (!block) return;
    block.scrollIntoView({ behavior: 'smooth' });
    this.blink(block);
  }

  private blink(block: Element): void {
    clearTimeout(this.blinking);
    for (const other of this.page.querySelectorAll('.tipsterTipsBlink'))
      other.classList.remove('tipsterTipsBlink');
    block.classList.add('tipsterTipsBlink');
    this.blinking = setTimeout(() => block.classList.remove('tipsterTipsBlink'), BLINK);
  }

  /** Under this element: the page may lie over another one of its kind. */
  private block(raceId: number): Element | null {
    const race = this.races.find(({ RaceID }) => RaceID === raceId);
    return race ? this.page.querySelector(`#raceTipsList${race.RaceNum}`) : null;
  }
}
