import { Injectable } from '@angular/core';

/** The steps that make the data ready after the sign-in, as the floating bar shows them. */
export enum HANDLING_USER_PROFILE_STATUS {
  PREP_USER_DATABASE,
  SETUP_DATABASES,
  FETCH_DB_LOGS,
  FETCH_CLIENT_RECORDS,
  SYNC_LOCAL_DATA,
  COMPLETED,
}

@Injectable({ providedIn: 'root' })
export class ClientDbOperationProvider {
  status = HANDLING_USER_PROFILE_STATUS.PREP_USER_DATABASE;
  handlingUerProfileProcessDisplay = '';

  setHandlingUSerProfileStatus(status: HANDLING_USER_PROFILE_STATUS, text: string): void {
    this.status = status;
    this.handlingUerProfileProcessDisplay = text;
  }
}
