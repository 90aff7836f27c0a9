import { Injectable } from '@angular/core';

export interface AskedReset {
  phonePrefix: string;
  phoneNum: string;
  isByEmail: boolean;
}

/** The code for a new password that was asked for last; the sign-in pages lead on to where it is used. */
@Injectable({ providedIn: 'root' })
export class PasswordResetProvider {
  asked: AskedReset | null = null;
}
