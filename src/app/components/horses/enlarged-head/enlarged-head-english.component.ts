/*
 * Adds only the language flag to `EnlargedHead`, which works out the figures for the shared
 * template.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ENLARGED_HEAD_PARTS, EnlargedHead } from './enlarged-head';

/** The figures of a horse, enlarged, in English. */
@Component({
  selector: 'horse-detial-header-zooming-eng',
  imports: ENLARGED_HEAD_PARTS,
  templateUrl: './enlarged-head.html',
  styleUrl: './enlarged-head.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HorseDetialHeaderZoomingEngComponent extends EnlargedHead {
  /**
   * Makes `ngOnChanges` list the distance before the career.
   */
  protected readonly isEnglish = true;
}
