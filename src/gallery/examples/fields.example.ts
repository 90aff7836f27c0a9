/*
 * Shows text inputs, a password input, a growing text area and checkboxes, each with a value
 * already in it. The password and the first checkbox are bound both ways to fields of the class;
 * the rest get fixed values from the template.
 */
import { Component } from '@angular/core';
import { BramwixCheckboxComponent } from '#app/components/controls/checkbox/checkbox.component';
import { CustomPasswordInputComponent } from '#app/components/controls/custom-password-input/custom-password-input.component';
import { DirectivesModule } from '#app/directives/directives.module';
import { SayPipe } from '../say.pipe';

/**
 * The code input is marked invalid through aria-invalid alone, with no check behind it, so it
 * stays in that state whatever is typed.
 */
@Component({
  selector: 'app-fields-example',
  imports: [BramwixCheckboxComponent, CustomPasswordInputComponent, DirectivesModule, SayPipe],
  template: `
    <div class="ui-card">
      <label class="ui-field">
        {{ ['手提電話', '手提电话', 'Mobile'] | say }}
        <input class="ui-input" type="tel" inputmode="tel" value="9123 4567" />
      </label>
      <label class="ui-field">
        {{ ['驗證碼', '验证码', 'Code'] | say }}
        <input class="ui-input" aria-invalid="true" inputmode="numeric" value="12" />
      </label>
      <custom-password-input placeHolder="memberPassword" [(realValue)]="password" />
      <label class="ui-field" appTextareaAutosize>
        {{ ['筆記', '笔记', 'Note'] | say }}
        <textarea class="ui-input" rows="1">{{ note | say }}</textarea>
      </label>
      <bramwix-checkbox [(checked)]="checked">{{
        ['起步快', '起步快', 'Quick away'] | say
      }}</bramwix-checkbox>
      <bramwix-checkbox [checked]="false" unCheckedImg="">{{
        ['受阻', '受阻', 'Blocked'] | say
      }}</bramwix-checkbox>
      <bramwix-checkbox [checked]="true" [disabled]="true">{{
        ['退出', '退出', 'Scratched'] | say
      }}</bramwix-checkbox>
    </div>
  `,
  styles: `
    .ui-card {
      display: grid;
      gap: var(--space-3);
      padding: var(--space-3);
    }
    custom-password-input {
      width: 100%;
      padding: 0;
    }
  `,
})
export class FieldsExample {
  /**
   * The line break matters: the text area starts with a single row, so a note of two lines gives
   * the autosize directive something to grow for.
   */
  protected readonly note = [
    '出閘稍慢，直路外疊追近，仍有進步。\n下次留意排檔。',
    '出闸稍慢，直路外叠追近，仍有进步。\n下次留意排档。',
    'Slow away, closed well out wide.\nWatch the draw next time.',
  ] as const;
  protected password = 'turf1200';
  /**
   * Belongs to the first checkbox only. The other two are given literal values, and nothing here
   * listens to their changes.
   */
  protected checked = true;
}
