import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import { FirstPaint } from '#app/providers/base/first-paint/first-paint';

/**
 * A drawing of ours beside the words of the first screen: `<img appDrawing="./assets/imgs/ico-star.svg" alt="" />`. The
 * browser reads each one as a page of its own, which takes as long as a runner's row: at a start, words and odds show
 * first. Its box must have its size without it.
 */
@Directive({ selector: 'img[appDrawing]' })
export class DrawingDirective {
  readonly appDrawing = input.required<string | undefined>();

  constructor() {
    const { nativeElement: image } = inject<ElementRef<HTMLImageElement>>(ElementRef);
    const firstPaint = inject(FirstPaint);
    effect(() => {
      const address = this.appDrawing();
      if (address && firstPaint.isPainted()) image.src = address;
    });
  }
}
