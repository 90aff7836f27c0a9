/*
 * Adds only the language flag to `EnlargedHead`, which builds the lists for the shared template.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ENLARGED_HEAD_PARTS, EnlargedHead } from './enlarged-head';

/** The figures of a horse, enlarged, in Chinese. */
@Component({
  selector: 'horse-detial-header-zooming',
  imports: ENLARGED_HEAD_PARTS,
  templateUrl: './enlarged-head.html',
  styleUrl: './enlarged-head.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HorseDetialHeaderZoomingComponent extends EnlargedHead {
  /**
   * Makes `ngOnChanges` list the career before the distance.
   */
  protected readonly isEnglish = false;
}
