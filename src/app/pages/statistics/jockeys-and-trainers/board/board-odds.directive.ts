import { Directive, ElementRef, inject, Input, type OnChanges } from '@angular/core';
import { type BoardCell } from './board-cell';

/**
 * Draws the two odds of a runner into the two elements of its host. New ones come to all cells at once: drawn here, they
 * spare the table a pass through all that has not changed.
 */
@Directive({ selector: '[appBoardOdds]' })
export class BoardOddsDirective implements OnChanges {
  @Input({ required: true }) appBoardOdds!: BoardCell;
  private readonly element = inject<ElementRef<Element>>(ElementRef).nativeElement;

  ngOnChanges(): void {
    this.appBoardOdds.drawOdds = () => this.draw();
    this.draw();
  }

  private draw(): void {
    const { win, winLook, placing, placingLook } = this.appBoardOdds;
    const [first, second] = this.element.children;
    show(first!, win.text, winLook);
    show(second!, placing.text, placingLook);
  }
}

function show(element: Element, text: string, look: string): void {
  if (element.className !== look) element.className = look;
  // The text's node stays: another one would have to get its style first.
  const shown = (element.firstChild ?? element.appendChild(new Text())) as Text;
  if (shown.data !== text) shown.data = text;
}
