import { Component, type DoCheck, Input, type OnDestroy, type OnInit } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type Subscription } from 'rxjs';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { type MainHeaderComponent } from '#app/components/frame/main-header/main-header.component';
import { type RaceInfo } from '#app/providers/data/racing-data/queries/races';
import { RaceAnalysisComponent } from './race-analysis.component';

/**
 * What the experts say of the race on screen, beside its place in the header. A page offers it with one line:
 *
 *     <pro-analysis-popover [header]="top" />
 */
@Component({
  selector: 'pro-analysis-popover',
  imports: [AnchoredOverlayComponent, RaceAnalysisComponent, TranslatePipe],
  template: `
    @if (tapped && race; as race) {
      <app-anchored-overlay [label]="'proAnalysis' | translate" [anchor]="tapped" (closed)="dismiss()">
        <race-analysis [race]="race" (left)="dismiss()" />
      </app-anchored-overlay>
    }
  `,
})
export class ProAnalysisPopoverComponent implements OnInit, DoCheck, OnDestroy {
  @Input({ required: true }) header!: MainHeaderComponent;

  protected tapped?: Element;
  protected race?: RaceInfo;
  private taps?: Subscription;

  ngOnInit(): void {
    this.taps = this.header.showAnalysisPopoverEvent.subscribe(({ beside }) => {
      // There is nothing for the page to load.
      this.header.setIsChangingRace.emit(false);
      this.tapped = beside;
    });
  }

  /** Another race under the open popover closes it; the same one, read anew, shows as it is now. */
  ngDoCheck(): void {
    if (!this.tapped) return;
    const { races, selectedRaceId } = this.header;
    const race = races.all.find(({ RaceID }) => RaceID === selectedRaceId);
    if (this.race && race?.RaceID !== this.race.RaceID) this.dismiss();
    else this.race = race;
  }

  ngOnDestroy(): void {
    this.taps?.unsubscribe();
  }

  dismiss(): void {
    this.tapped = this.race = undefined;
  }
}
