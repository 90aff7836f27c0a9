import { TranslatePipe } from '@ngx-translate/core';
import { AccountFrameComponent } from '../../components/account-frame/account-frame.component';
import { BramwixCheckboxComponent } from '../../components/bramwix-checkbox/bramwix-checkbox.component';
import { PhoneFieldComponent } from '../../components/phone-field/phone-field.component';
import { FocuserDirective } from '../../directives/focuser.directive';
import { TouchFeedbackDirective } from '../../directives/touch-feedback.directive';

/** What the templates of the registration pages are made of. */
export const MEMBER_REG_PARTS = [
  AccountFrameComponent,
  BramwixCheckboxComponent,
  FocuserDirective,
  PhoneFieldComponent,
  TouchFeedbackDirective,
  TranslatePipe,
];
