import { EMAIL_LENGTH } from '#protocol/accounts';

/** A mail address that the profile refuses: too long, or none at all. */
export function isUnacceptableUserEmail(email: string): boolean {
  return (
    email.length > EMAIL_LENGTH ||
    !/^\w+(?:[-.]\w+)*@[A-Za-z0-9]+(?:[.-][A-Za-z0-9]+)*\.[A-Za-z]+$/.test(email)
  );
}
