import { type AfterViewInit, Directive, ElementRef, inject } from '@angular/core';

/** Cuts the text to the lines that fit the element's height and ends it with an ellipsis. */
@Directive({ selector: '[appMultiLineEllipsis]' })
export class MultiLineEllipsisDirective implements AfterViewInit {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  ngAfterViewInit(): void {
    const { lineHeight, fontSize } = getComputedStyle(this.element);
    const line = parseFloat(lineHeight) || parseFloat(fontSize) * 1.2;
    const lines = Math.max(1, Math.floor(this.element.clientHeight / line));
    Object.assign(this.element.style, { display: '-webkit-box', overflow: 'hidden' });
    this.element.style.setProperty('-webkit-box-orient', 'vertical');
    this.element.style.setProperty('-webkit-line-clamp', String(lines));
  }
}
