import { AsyncPipe } from '@angular/common';
import { TranslatePipe } from '@ngx-translate/core';
import { AccountFrameComponent } from '../../components/account-frame/account-frame.component';
import { AssistanceLinkComponent } from '../../components/assistance-link/assistance-link.component';
import { BramwixCheckboxComponent } from '../../components/bramwix-checkbox/bramwix-checkbox.component';
import { LanguageChoiceComponent } from '../../components/language-choice/language-choice.component';
import { PasswordFieldComponent } from '../../components/password-field/password-field.component';
import { PhoneFieldComponent } from '../../components/phone-field/phone-field.component';
import { ClickDebounceDirective } from '../../directives/click-debounce.directive';
import { FocuserDirective } from '../../directives/focuser.directive';

/** What the template of the sign-in pages is made of. */
export const SIGN_IN_PARTS = [
  AccountFrameComponent,
  AssistanceLinkComponent,
  AsyncPipe,
  BramwixCheckboxComponent,
  ClickDebounceDirective,
  FocuserDirective,
  LanguageChoiceComponent,
  PasswordFieldComponent,
  PhoneFieldComponent,
  TranslatePipe,
];
