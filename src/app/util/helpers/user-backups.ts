import { CLIENT_DB_NAME } from '#app/util/constants/database-names';
import { raceNowDate } from './clock';

/**
 * When a backup of the user's database was made, read from its name (2025-03-09-12-30-05.zip). The empty template
 * is older than every backup; a name of another form gives an invalid date.
 */
export function extractDateFromClientDbFileName(address?: string | null): Date {
  if (!address) return raceNowDate();
  if (address.includes(`${CLIENT_DB_NAME}.zip`)) return new Date(1970, 0, 1);
  const parts = address.split('/').at(-1)!.replace('.zip', '').split('-');
  if (parts.length !== 6 || !parts.every((part) => /^\d+$/.test(part))) return new Date(NaN);
  const [year, month, day, hour, minute, second] = parts.map(Number);
  return new Date(year!, month! - 1, day, hour, minute, second);
}
