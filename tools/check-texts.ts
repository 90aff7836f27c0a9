/*
 * Checks the three language files against the keys that the app needs or, with `--sort`, writes
 * them back in sorted form and checks nothing. The files are parsed once, and both branches work
 * on the result. For the check, keys found in source text and keys built from enums and tables are
 * joined into one list, each with the place it comes from; one fault is enough for exit code 1.
 */
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { ACCOUNT_ERRORS, LoginErrorCode } from '#protocol/accounts';
import { SERVER_ERRORS } from '#protocol/commands';
import * as constants from '#app/util/constants';
import { DisplayTextSizeData, FooterShortcutButtonData, TRANSLATED_ENUMS } from '#app/util/enums/index';
import { faultsOf, keysIn, parseDictionary, sorted, type Use } from './texts';

/** Fails when the three dictionaries lack a text that the app or the server uses, or when they differ in shape. */
const fileOf = (lang: string) => `src/assets/languages/${lang}.json`;
const read = (lang: string) => parseDictionary(lang, readFileSync(fileOf(lang), 'utf8'));
const dictionaries = ['ZH_TW', 'ZH_CN', 'EN'].map(read);

if (process.argv.includes('--sort')) {
  dictionaries.forEach((dictionary) => writeFileSync(fileOf(dictionary.lang), sorted(dictionary)));
} else {
  const faults = faultsOf(dictionaries, [...usesInSources('src/app'), ...usesInCodes()]);
  if (faults.length) {
    console.error(faults.join('\n'));
    process.exit(1);
  }
}

/**
 * A recursive read gives names relative to `folder`, hence the join before reading. Specs are left
 * out, so a key that only a test mentions is not demanded.
 */
function usesInSources(folder: string): Use[] {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((name) => /\.(html|ts)$/.test(name) && !name.endsWith('.spec.ts'))
    .map((name) => join(folder, name))
    .flatMap((by) => keysIn(readFileSync(by, 'utf8')).map((key) => ({ key, by })));
}

/** Keys that no source spells out where it shows them: names of codes, errors and labels kept in tables. */
function usesInCodes(): Use[] {
  const names = Object.entries(TRANSLATED_ENUMS).map(([by, codes]) => [by, Object.keys(codes)] as const);
  // Only the start of the name is tied, so a new constant that begins like these is picked up
  // without a change here.
  const errors = Object.entries(constants.Constants).filter(([name]) =>
    /^(CLIENT_ERROR_CODE_|ERR_ENOSPC|ERR_UNZIP)/.test(name),
  );
  // The values of a numeric enum hold its numbers beside its names; only the names make keys.
  const logonRefusals = Object.values(LoginErrorCode)
    .filter((name) => typeof name === 'string')
    .map((name) => `LoginErrorCode_${name}`);
  const lists: (readonly [string, readonly string[]])[] = [
    // An enum lists its numbers too.
    ...names.map(([by, keys]) => [by, keys.filter((key) => Number.isNaN(Number(key)))] as const),
    ['ACCOUNT_ERRORS', Object.values(ACCOUNT_ERRORS)],
    ['SERVER_ERRORS', Object.values(SERVER_ERRORS)],
    ['LoginErrorCode', logonRefusals],
    ['Constants', errors.map(([, key]) => String(key))],
    ['DisplayTextSizeData', DisplayTextSizeData.map(({ Display }) => Display)],
    ['FooterShortcutButtonData', FooterShortcutButtonData.map(({ Display }) => Display)],
  ];
  return lists.flatMap(([by, keys]) => keys.map((key) => ({ key, by })));
}
