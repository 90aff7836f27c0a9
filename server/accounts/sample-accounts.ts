import { randomInt } from 'node:crypto';
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { type Database } from '../store/database';
import { accountOfPhone, changePassword, createAccount } from './accounts';
import { isPassword } from './passwords';
import { startSignIn } from './sign-ins';

export interface SampleAccount {
  countryCode: string;
  phoneNumber: string;
  password: string;
}

/** The account to try the app with, one whose number is merely taken, and one signed in on another device. */
const NUMBERS = { main: '55500001', registered: '55500002', elsewhere: '55500003' } as const;
export type SampleAccounts = Record<keyof typeof NUMBERS, SampleAccount>;

/**
 * Makes the sample accounts, with passwords drawn the first time and kept in a file that its owner alone
 * reads. What the file says holds: a start must never name a password that does not work.
 */
export async function seedSampleAccounts(db: Database, dataDir: string): Promise<SampleAccounts> {
  const path = join(dataDir, 'sample-accounts.json');
  const accounts = readAccounts(path) ?? drawAccounts(path);
  for (const { countryCode, phoneNumber, password } of Object.values(accounts)) {
    const existing = accountOfPhone(db, countryCode + phoneNumber);
    if (!existing) await createAccount(db, countryCode + phoneNumber, password);
    else if (!(await isPassword(password, existing.PasswordHash))) {
      await changePassword(db, existing.ID, password);
    }
  }
  startSignIn(db, accountOfPhone(db, `852${NUMBERS.elsewhere}`)!.ID, 'elsewhere');
  return accounts;
}

function readAccounts(path: string): SampleAccounts | undefined {
  try {
    return JSON.parse(readFileSync(path, 'utf8')) as SampleAccounts;
  } catch {
    return undefined;
  }
}

function drawAccounts(path: string): SampleAccounts {
  const account = (phoneNumber: string) => ({ countryCode: '852', phoneNumber, password: drawPassword() });
  const accounts: SampleAccounts = {
    main: account(NUMBERS.main),
    registered: account(NUMBERS.registered),
    elsewhere: account(NUMBERS.elsewhere),
  };
  writeFileSync(path, JSON.stringify(accounts, null, 2), { mode: 0o600 });
  return accounts;
}

/** Without characters that are read for one another. */
function drawPassword(): string {
  const letters = 'abcdefghjkmnpqrstuvwxyz23456789';
  return Array.from({ length: 8 }, () => letters[randomInt(letters.length)]).join('');
}
