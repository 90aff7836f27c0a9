import { AsyncPipe } from '@angular/common';
import { TranslatePipe } from '@ngx-translate/core';
import { AccountFrameComponent } from '#app/components/account/account-frame/account-frame.component';
import { AssistanceLinkComponent } from '#app/components/account/assistance-link/assistance-link.component';
import { BramwixCheckboxComponent } from '#app/components/controls/checkbox/checkbox.component';
import { LanguageChoiceComponent } from '#app/components/controls/language-choice/language-choice.component';
import { PasswordFieldComponent } from '#app/components/account/password-field/password-field.component';
import { PhoneFieldComponent } from '#app/components/account/phone-field/phone-field.component';
import { ClickDebounceDirective } from '#app/directives/click-debounce.directive';
import { FocuserDirective } from '#app/directives/focuser.directive';
import { AppLogoComponent } from '#app/pages/lifecycle/server-settings/app-logo.component';

/** What the template of the sign-in pages is made of. */
export const SIGN_IN_PARTS = [
  AccountFrameComponent,
  AppLogoComponent,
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
