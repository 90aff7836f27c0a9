/*
 * Adds only the language flag to `HorseHead`. Under OnPush a pass over the parent does not refresh
 * it by itself.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { HORSE_HEAD_PARTS, HorseHead } from './horse-head';

/** The head of a horse's page in Chinese. */
@Component({
  selector: 'in-race-horse-detail-menu-info-header',
  imports: HORSE_HEAD_PARTS,
  templateUrl: './horse-head.html',
  styleUrl: './horse-head.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InRaceHorseDetailMenuInfoHeaderComponent extends HorseHead {
  protected readonly isEnglish = false;
}
