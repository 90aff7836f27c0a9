/*
 * Shows icons one below the other, up to a limit. An entry that is not to be displayed still gets
 * its empty container, so the icons after it keep their places.
 */
import { Component, Input } from '@angular/core';
import { DrawingDirective } from '#app/components/controls/drawing/drawing.directive';
import { type PriorityIcon } from '#app/util/helpers/mark-icons';

/** One column of a horse's priority marks, as `getHorsePriorityImageSrc` of `Util` makes it. */
@Component({
  selector: 'horse-priority-icon',
  imports: [DrawingDirective],
  template: `
    <div class="priority">
      @for (icon of columns.slice(0, rowCountLimit); track $index) {
        <div class="imageContainer">
          @if (icon.display) {
            <img class="icon" [appDrawing]="icon.src" alt="" />
          }
        </div>
      }
    </div>
  `,
  styleUrl: './priority-mark.component.scss',
})
export class HorsePriorityIconComponent {
  @Input() columns: readonly PriorityIcon[] = [];
  /**
   * Counts empty places too: with 2, a third icon is dropped even if the first is empty.
   */
  @Input() rowCountLimit = 2;
}
