import { TranslatePipe } from '@ngx-translate/core';
import { AccountFrameComponent } from '#app/components/account/account-frame/account-frame.component';
import { BramwixCheckboxComponent } from '#app/components/controls/checkbox/checkbox.component';
import { PhoneFieldComponent } from '#app/components/account/phone-field/phone-field.component';
import { FocuserDirective } from '#app/directives/focuser.directive';
import { TouchFeedbackDirective } from '#app/directives/touch-feedback.directive';

/** What the templates of the registration pages are made of. */
export const REGISTER_PARTS = [
  AccountFrameComponent,
  BramwixCheckboxComponent,
  FocuserDirective,
  PhoneFieldComponent,
  TouchFeedbackDirective,
  TranslatePipe,
];
