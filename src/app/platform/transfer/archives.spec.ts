/*
 * Runs Archives on real zip data: a round trip, names that lead upwards, and bytes that are no
 * archive.
 */
import { expect, it } from 'vitest';
import { zipSync } from 'fflate';
import { Archives } from './archives';

it('unpacks what it packed, and nothing that would climb out of its folder', async () => {
  const text = new TextEncoder().encode('馬名');
  const archives = new Archives();
  const packed = await archives.zip({ 'ClientDb/ClientDb.db': text });
  const unpacked = await archives.unzip(packed);
  expect(new TextDecoder().decode(unpacked['ClientDb/ClientDb.db'])).toBe('馬名');
  // The second name climbs by a backslash, so the filter must split at both kinds of slash.
  const climbing = new Blob([zipSync({ '../evil': text, 'a/..\\evil': text, 'good.txt': text }) as BlobPart]);
  expect(Object.keys(await archives.unzip(climbing))).toEqual(['good.txt']);
  await expect(archives.unzip(new Blob(['no archive']))).rejects.toThrow();
});
