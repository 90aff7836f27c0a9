/*
 * Picks six of a horse's figures for the template and works them out anew whenever an input
 * changes.
 */
import { Component, Input, type OnChanges } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { HorseFigureComponent } from '#app/components/horses/horse-figure/horse-figure.component';
import { type Figure, figuresOf } from '#app/components/horses/horse-figure/horse-figures';
import { type HorseHeader } from '#app/model/horse-header';

/** What the head of a horse's page has no room for on a phone. */
@Component({
  selector: 'horse-details-more-info-popover',
  imports: [HorseFigureComponent, TranslatePipe],
  templateUrl: './more-facts.component.html',
  styleUrl: './more-facts.component.scss',
})
export class HorseDetailsMoreInfoPopoverComponent implements OnChanges {
  @Input({ required: true }) horse!: HorseHeader;
  /** Key of the horse's sex. */
  @Input() actualSex = '';
  @Input() age = 0;

  protected figures: Figure[] = [];

  /**
   * Runs for a change of sex or age as well, though the figures depend on the horse alone. A horse
   * that is changed in place does not bring Angular here: it takes a new object. Draw and gear are
   * left out.
   */
  ngOnChanges(): void {
    const { body, career, distance, weight, rating, range } = figuresOf(this.horse);
    this.figures = [body, career, distance, weight, rating, range];
  }
}
