import { Component, inject, Input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type Row } from '../../platform/sqlite/sqlite.types';
import { ResponsiveProvider } from '../../providers/responsive/responsive';
import { RaceClass, RaceClassShort } from '../../util/enums';

/** The races of a list on one line, to look at: the host has its own way to choose one. */
@Component({
  selector: 'race-tabs-simple',
  imports: [TranslatePipe],
  templateUrl: './race-tabs-simple.component.html',
  styleUrl: './race-tabs-simple.component.scss',
})
export class RaceTabsSimpleComponent {
  @Input({ required: true }) racesList: readonly Row[] = [];
  @Input() selectedRaceID?: number;
  /** Larger numbers. */
  @Input() isLarge = false;

  protected readonly isMobile = inject(ResponsiveProvider).isMobile();

  protected classOf(race: Row): string {
    return (this.isMobile ? RaceClassShort : RaceClass)[race['Class'] as number] ?? '';
  }
}
