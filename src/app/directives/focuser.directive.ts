import { type AfterViewInit, Directive, ElementRef, inject, type OnDestroy } from '@angular/core';

/** After the page has slid in: focus during the slide makes phones jump. */
const DELAY = 1000;

/** Puts the cursor into the first text field inside, unless the user was quicker. */
@Directive({ selector: '[appFocuser]' })
export class FocuserDirective implements AfterViewInit, OnDestroy {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private timer?: ReturnType<typeof setTimeout>;

  ngAfterViewInit(): void {
    this.timer = setTimeout(() => {
      const isBusy = this.element.contains(this.element.ownerDocument.activeElement);
      if (!isBusy) this.element.querySelector<HTMLElement>('input:not([readonly])')?.focus();
    }, DELAY);
  }

  ngOnDestroy(): void {
    clearTimeout(this.timer);
  }
}
