import { type AfterViewInit, Directive, ElementRef, inject, type OnDestroy } from '@angular/core';

/** After the page has slid in: focus during the slide makes phones jump. */
const DELAY = 1000;

/** Puts the cursor into the first text field inside. */
@Directive({ selector: '[appFocuser]' })
export class FocuserDirective implements AfterViewInit, OnDestroy {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private timer?: ReturnType<typeof setTimeout>;

  ngAfterViewInit(): void {
    this.timer = setTimeout(() => this.element.querySelector('input')?.focus(), DELAY);
  }

  ngOnDestroy(): void {
    clearTimeout(this.timer);
  }
}
