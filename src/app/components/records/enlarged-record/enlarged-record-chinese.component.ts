/*
 * Binds the shared panel logic of EnlargedRecord to a template, with the language fixed to
 * Chinese.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ENLARGED_RECORD_PARTS, EnlargedRecord } from './enlarged-record';

/** One past race of a horse, enlarged, in Chinese. */
@Component({
  selector: 'zooming-popup',
  imports: ENLARGED_RECORD_PARTS,
  templateUrl: './enlarged-record.html',
  styleUrls: ['../../horses/enlarged-head/enlarged-head.scss', './enlarged-record.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ZoomingPopupComponent extends EnlargedRecord {
  /**
   * Lets the base fill in the silks, and drops the rating trend and days line.
   */
  protected readonly isEnglish = false;
}
