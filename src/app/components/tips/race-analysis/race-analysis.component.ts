/*
 * Shows one race and reads the experts' analysis of it by the race's id. Another race, a database
 * update, a change of tipsters or of language each lead to read(), whose result fills the analysis
 * and the list of films together. Class, ground and its reading come straight from the race handed
 * in and need no reading of their own. A tapped film goes through the media opener, and the host
 * hears of it only if that succeeds.
 */
import {
  Component,
  EventEmitter,
  inject,
  Input,
  type OnChanges,
  Output,
  type SimpleChanges,
} from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { SpeedMapButtonComponent } from '#app/components/tips/speed-map/speed-map-button.component';
import { TipsterLineComponent } from '#app/components/tips/tipster-line/tipster-line.component';
import { type SelectedAnalysis } from '#app/model/race-analyses';
import { type RaceInfo } from '#app/providers/data/racing-data/queries/races';
import { MediaOpenerProvider } from '#app/providers/media/media-opener/media-opener';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { ProAnalysisProvider } from '#app/providers/tips/pro-analysis/pro-analysis';
import { RaceClass, RaceTrack, TrackCondition, TrackConditionShort } from '#app/util/enums/index';
import { missingTips } from '#app/util/helpers/missing-tips';
import { LatestRequest } from '#app/util/latest-request';
import { type Programme, authorityFilmsOf } from './authority-films';

/** One race before the start: the ground, the tipsters' picks and words, the racing authority's films, the speed map. */
@Component({
  selector: 'race-analysis',
  imports: [NotReadComponent, SpeedMapButtonComponent, TipsterLineComponent, TranslatePipe],
  templateUrl: './race-analysis.component.html',
  styleUrl: './race-analysis.component.scss',
})
export class RaceAnalysisComponent implements OnChanges {
  private readonly analyses = inject(ProAnalysisProvider);
  private readonly media = inject(MediaOpenerProvider);
  private readonly translate = inject(TranslateService);

  @Input({ required: true }) race!: RaceInfo;
  /** The user has gone on to a film. */
  @Output() readonly left = new EventEmitter<void>();

  protected readonly missingTips = missingTips;
  protected readonly reading = new LatestRequest();
  protected analysis?: SelectedAnalysis;
  protected programmes: Programme[] = [];

  constructor() {
    const shown = whileShown();
    for (const topic of ['db:updated', 'dataChanged:tipster', 'userSettings:changeLanguage'] as const)
      shown.on(topic, () => this.read());
  }

  ngOnChanges({ race }: SimpleChanges): void {
    // The host may hand in a fresh object for the same race; the analysis then stays on screen. On
    // the first change there is no previous value, so the ids differ and the race is read.
    if ((race?.previousValue as RaceInfo | undefined)?.RaceID === this.race.RaceID) return;
    this.analysis = undefined;
    void this.read();
  }

  protected async read(): Promise<void> {
    await this.reading.run(
      () => this.analyses.retrieveSelectedAnalysis(this.race.RaceID),
      (analysis) => {
        this.analysis = analysis;
        // authorityFilmsOf() looks up the language when it is called, so the list keeps the old
        // language until the next reading. That is one reason why a change of language has to read
        // again.
        this.programmes = authorityFilmsOf(analysis);
      },
    );
  }

  protected get raceClass(): string {
    return RaceClass[this.race.Class] ?? '';
  }

  protected get going(): string {
    const { TrackCondition: condition } = this.race;
    // The enum has a member of its own for an unknown ground, which the lookup below could turn
    // into a label. It is ruled out here together with null and undefined.
    if (condition == null || condition === TrackCondition.TrackCondition_Not_Available) return '';
    return TrackConditionShort[condition] ?? '';
  }

  protected get isAllWeather(): boolean {
    return this.race.RaceTrack === RaceTrack.RaceTrack_AllWeather;
  }

  /** Each ground has its own instrument. */
  protected get groundReading(): string | null | undefined {
    return this.race[this.isAllWeather ? 'CleggHammerReading' : 'PenetrometerReading'];
  }

  /** Whoever declines the notice finds the popover as it was. */
  protected async open({ type, address, label }: Programme): Promise<void> {
    const title = `${this.translate.instant('raceNum', { raceNum: this.race.RaceNum })} ${this.translate.instant(label)}`;
    // ProAnalysisPopoverComponent closes on this event, so it must wait for the opener's answer.
    if (await this.media.open({ type, address, title })) this.left.emit();
  }
}
