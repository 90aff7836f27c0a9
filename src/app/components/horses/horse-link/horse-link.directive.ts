import { Directive, inject, Input } from '@angular/core';
import { HorseOpener, type HorsePageParams } from '#app/providers/horses/horse-opener/horse-opener';

/**
 * A horse's name that opens its page. It is the same everywhere: the name leads to the horse, the number and the silks
 * mark it.
 */
@Directive({
  selector: 'button[appHorseLink]',
  host: { type: 'button', class: 'ui-horse-link', '(click)': 'open($event)' },
})
export class HorseLinkDirective {
  private readonly opener = inject(HorseOpener);

  @Input({ required: true }) appHorseLink!: { RaceID: number; HorseID: number };
  /** What else the page is opened with. */
  @Input() appHorseLinkWith?: Partial<HorsePageParams>;

  protected open(event: Event): void {
    event.stopPropagation();
    const { RaceID: raceId, HorseID: horseId } = this.appHorseLink;
    void this.opener.open({ raceId, horseId, isInRace: true, ...this.appHorseLinkWith });
  }
}
