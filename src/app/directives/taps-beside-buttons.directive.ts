import { Directive, Input } from '@angular/core';

/** Taps on the element that meet none of its buttons press this one. */
@Directive({ selector: '[appRestOfTaps]', host: { '(click)': 'pass($event)' } })
export class RestOfTapsDirective {
  @Input({ required: true }) appRestOfTaps!: HTMLButtonElement;

  protected pass({ target }: Event): void {
    if (!(target as Element).closest('button')) this.appRestOfTaps.click();
  }
}
