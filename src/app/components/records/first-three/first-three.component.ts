import { ChangeDetectionStrategy, Component, inject, Input, type OnChanges } from '@angular/core';
import { MarkupDirective } from '#app/directives/markup.directive';
import { DisplayChoices } from '#app/providers/settings/display-choices/display-choices';
import { Constants } from '#app/util/constants';
import { PlaceFlagComponent } from '../place-flag/place-flag.component';
import { type Placed, placedOf } from './first-three';

/**
 * Who came in first, second and third, in a race or a trial. The horse itself stands there as a flag; as a triangle in
 * English, and for those who chose it; as a medal where the list says so.
 */
@Component({
  selector: 'first-three',
  imports: [MarkupDirective, PlaceFlagComponent],
  template: `
    @for (placed of places; track placed.place) {
      <span class="placed" data-fits>
        @for (finisher of placed.finishers; track $index) {
          <span class="finisher">
            @if (finisher.isOwn && hasMedal) {
              {{ $first ? '' : '=' }}
              <img [src]="medals[placed.place - 1]" [alt]="placed.place" />
            } @else if (finisher.isOwn && !hasTriangle()) {
              {{ $first ? '' : '=' }} <place-flag [place]="placed.place" />
            } @else {
              <small>{{ $first ? placed.place : '=' }}</small>
              <span [class.own]="finisher.isOwn" [appMarkup]="finisher.name"></span>
            }
          </span>
        }
      </span>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--space-2);
    }

    /* Of two who share a place, the second may stand in the next line. */
    .finisher {
      display: inline-block;
      white-space: nowrap;

      &:not(:last-child) {
        margin-inline-end: 0.3em;
      }
    }

    small {
      margin-inline-end: 0.2em;
      color: var(--ink-faint);
      font-size: inherit;
    }

    img {
      height: 1.25em;
      vertical-align: -0.25em;
    }

    .own {
      color: var(--info);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FirstThreeComponent implements OnChanges {
  /** Markup, in finishing order. */
  @Input({ required: true }) names!: readonly string[];
  /** Whether each of them shared its place. */
  @Input({ required: true }) areLevel!: readonly boolean[];
  /** Where there is no choice: the horse itself is a triangle there for everybody. */
  @Input() isPlain = false;
  /** The horse itself is the medal of its place. */
  @Input() hasMedal = false;

  protected readonly medals = Constants.raceSmallMedalImages;
  protected places: Placed[] = [];
  private readonly choices = inject(DisplayChoices);

  ngOnChanges(): void {
    this.places = placedOf(this.names, this.areLevel);
  }

  protected hasTriangle(): boolean {
    return this.isPlain || this.choices.hasTriangle() || Constants.isEnglish();
  }
}
