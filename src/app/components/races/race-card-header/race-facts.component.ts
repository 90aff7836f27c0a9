/*
 * Feeds the template with facts read from one `race` card. Getters work the title, the going and
 * the track reading out afresh on each read, so a new card needs no reset. The kind of track picks
 * which instrument's text is given, and the title also sets the `titled` class on the host.
 */
import { Component, inject, Input } from '@angular/core';
import { DrawingDirective } from '#app/components/controls/drawing/drawing.directive';
import { TranslatePipe } from '@ngx-translate/core';
import { type RaceCard } from '#app/providers/data/racing-data/queries/race-cards';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { TrackCondition, TrackConditionShort } from '#app/util/enums/index';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { RaceTitleInfoPopoverComponent } from '#app/components/races/race-title-info-popover/race-title-info-popover.component';
import { SpeedMapButtonComponent } from '#app/components/tips/speed-map/speed-map-button.component';

/** `Track` of a race on the all-weather track, whose going is measured in another way. */
const ALL_WEATHER = 0;

/** The going and, of a key race, the title. What the host puts inside comes first. */
@Component({
  selector: 'race-facts',
  imports: [
    DrawingDirective,
    AnchoredOverlayComponent,
    RaceTitleInfoPopoverComponent,
    SpeedMapButtonComponent,
    TranslatePipe,
  ],
  templateUrl: './race-facts.component.html',
  styleUrl: './race-facts.component.scss',
  host: { '[class.titled]': '!!raceTitle' },
})
export class RaceFactsComponent {
  private readonly navParams = inject(CustomNavParamService);

  @Input({ required: true }) race!: RaceCard;
  protected isTitleShown = false;

  protected showLegend(): void {
    void this.navParams.navigate(['/icon-info']);
  }

  /**
   * Null unless `KeyRace` is exactly 1. An empty title leaves the `titled` class off too, as the
   * host binding tests for truth.
   */
  protected get raceTitle(): string | null {
    return this.race.KeyRace === 1 ? this.race.RaceTitle : null;
  }

  /**
   * Undefined when the condition is not available, and likewise for a number that the short names
   * lack.
   */
  protected get going(): string | undefined {
    const { TrackCondition: condition } = this.race;
    return condition === TrackCondition.TrackCondition_Not_Available
      ? undefined
      : TrackConditionShort[condition as number];
  }

  protected get isAllWeather(): boolean {
    return this.race.Track === ALL_WEATHER;
  }

  protected get reading(): string | null {
    const { race } = this;
    // `== null` catches null and undefined but lets 0 pass, so a measured zero still counts as a
    // reading.
    if (race.CleggHammerReading == null && race.PenetrometerReading == null) return null;
    return race[this.isAllWeather ? 'CleggHammerReadingDisplayed' : 'PenetrometerReadingDisplayed'];
  }
}
