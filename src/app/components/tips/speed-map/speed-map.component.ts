import { Component, type ElementRef, inject, type OnDestroy, ViewChild } from '@angular/core';
import { IonContent, IonHeader, IonSpinner, IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { CloseNavModalButtonComponent } from '#app/components/controls/close-nav-modal-button/close-nav-modal-button.component';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { RaceChangesComponent } from '#app/components/races/race-changes/race-changes.component';
import { DbProvider } from '#app/providers/data/db';
import { type SpeedArticle } from '#app/providers/data/racing-data/queries/speed-maps';
import { SpeedMaps } from '#app/providers/tips/speed-maps/speed-maps';
import { LatestRequest } from '#app/util/latest-request';

/**
 * How a race is expected to be run, as a dialog: its map, which a tap enlarges, and a few words. The map
 * keeps the numbers that it was drawn with, so what has changed since stands below. "raceId" is the race.
 */
@Component({
  selector: 'speed-article',
  imports: [
    CloseNavModalButtonComponent,
    IonContent,
    IonHeader,
    IonSpinner,
    IonTitle,
    IonToolbar,
    NotReadComponent,
    RaceChangesComponent,
    TranslatePipe,
  ],
  templateUrl: './speed-map.component.html',
  styleUrl: './speed-map.component.scss',
})
export class SpeedArticleComponent extends BasePage implements OnDestroy {
  private readonly db = inject(DbProvider);
  private readonly maps = inject(SpeedMaps);

  @ViewChild('frame') private readonly frame?: ElementRef<HTMLElement>;

  protected readonly raceId = this.navParams.get<number>('raceId')!;
  protected raceNum?: number;
  protected readonly reading = new LatestRequest();
  protected readonly loading = new LatestRequest();
  protected article?: SpeedArticle;
  /** Address of the picture in memory. */
  protected map?: string;
  protected isEnlarged = false;
  private shownSize?: number;

  constructor() {
    super();
    for (const topic of ['db:updated', 'userSettings:changeLanguage'] as const)
      this.shown.on(topic, () => this.read());
    void this.read();
  }

  ngOnDestroy(): void {
    this.loading.drop();
    this.show(undefined);
  }

  protected async read(): Promise<void> {
    await this.reading.run(
      () => Promise.all([this.db.getSpeedArticle(this.raceId), this.db.getRaceNumByRaceId(this.raceId)]),
      ([article, raceNum]) => {
        this.raceNum = raceNum;
        const isOther = article.imgUrl !== this.article?.imgUrl;
        this.article = article;
        if (isOther) void this.load();
      },
    );
  }

  /** The copy on the device at once, then the map as it is now, if there is a network. */
  protected async load(): Promise<void> {
    const { raceId, maps } = this;
    const { imgUrl } = this.article!;
    if (imgUrl === '-1') return this.show(undefined);
    await this.loading.run(
      async (isLatest) => {
        const kept = await maps.getKept(raceId);
        if (kept && isLatest()) this.show(kept);
        return maps.downloadRaceSpeedMap({ raceId, imgUrl }, true).catch((error) => {
          if (!kept) throw error;
          return kept;
        });
      },
      (map) => this.show(map),
    );
  }

  /** What was tapped stays in sight. */
  protected enlarge(event: MouseEvent): void {
    const frame = this.frame!.nativeElement;
    const map = (event.currentTarget as Element).getBoundingClientRect();
    const [x, y] = [(event.clientX - map.left) / map.width, (event.clientY - map.top) / map.height];
    this.isEnlarged = !this.isEnlarged;
    requestAnimationFrame(() =>
      frame.scrollTo(
        x * frame.scrollWidth - frame.clientWidth / 2,
        y * frame.scrollHeight - frame.clientHeight / 2,
      ),
    );
  }

  /** The same picture again is not drawn anew. */
  private show(map: Blob | undefined): void {
    if (map && map.size === this.shownSize) return;
    if (this.map) URL.revokeObjectURL(this.map);
    this.map = map && URL.createObjectURL(map);
    this.shownSize = map?.size;
  }
}
