import { type AfterViewInit, Directive, ElementRef, inject } from '@angular/core';
import { Platform } from '@ionic/angular/platform';

/** On phones and tablets, a finger that drags the element in any direction does not scroll the page. */
@Directive({ selector: '[appDragWithoutScroll]' })
export class DragWithoutScrollDirective implements AfterViewInit {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly platform = inject(Platform);

  ngAfterViewInit(): void {
    if (this.platform.is('ios') || this.platform.is('android')) this.element.style.touchAction = 'none';
  }
}
