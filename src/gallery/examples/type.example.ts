/*
 * Shows the text sizes, a paragraph at reading line height and the favourite colours, all taken
 * from CSS custom properties whose names are put together in the template.
 */
import { Component } from '@angular/core';
import { SayPipe } from '../say.pipe';

@Component({
  selector: 'app-type-example',
  imports: [SayPipe],
  template: `
    <div class="ui-card">
      @for (size of sizes; track size) {
        <p [style.font-size]="'var(--text-' + size + ')'">
          {{ ['第8場 1200米', '第8场 1200米', 'Race 8 1200m'] | say }} <b>1:09.45</b>
        </p>
      }
      <p class="read">{{ article | say }}</p>
      <p class="swatches">
        @for (colour of colours; track colour) {
          <span [style.background]="'var(--fav-' + colour + ')'">{{ $index + 1 }}</span>
        }
      </p>
    </div>
  `,
  styles: `
    .ui-card {
      padding: var(--space-3);
    }
    .read {
      line-height: var(--lead-read);
    }
    .swatches {
      display: flex;
      gap: var(--space-1);
    }
    .swatches span {
      flex: 1;
      padding: var(--space-2);
      border-radius: var(--radius-s);
      text-align: center;
    }
  `,
})
export class TypeExample {
  /**
   * Becomes var(--text-2xl) and so on. A name without such a property leaves the paragraph at its
   * inherited size.
   */
  protected readonly sizes = ['2xl', 'xl', 'l', 'm', 's', 'xs'];
  /**
   * The order gives the number on the swatch: yellow is 1, purple is 6.
   */
  protected readonly colours = ['yellow', 'pink', 'green', 'orange', 'blue', 'purple'];
  /**
   * One text in three versions, so that line height can be judged in both scripts.
   */
  protected readonly article = [
    '「金鐘響」今季首戰已見精神，早段守在包廂，轉直路後望空衝刺，末段400米走22.98秒。是仗減磅兼排內檔，值得留意。',
    '“金钟响”今季首战已见精神，早段守在包厢，转直路后望空冲刺，末段400米走22.98秒。是仗减磅兼排内档，值得留意。',
    'Admiralty Bell looked sharp first up: boxed in early, clear at the turn, home in 22.98. Lighter and drawn inside today – worth a look.',
  ] as const;
}
