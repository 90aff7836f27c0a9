import { REPORTING_USERS } from '#app/util/constants/run-time-values';

/** Users whose errors are also reported to the server. */
export function getAllowedUsersForReporting(): readonly string[] {
  return REPORTING_USERS;
}
