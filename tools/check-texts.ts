import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { faultsOf, keysIn, parseDictionary, sorted, type Use } from './texts';

/** Fails when the three dictionaries lack a text that the app or the server uses, or when they differ in shape. */
const fileOf = (lang: string) => `src/assets/languages/${lang}.json`;
const read = (lang: string) => parseDictionary(lang, readFileSync(fileOf(lang), 'utf8'));
const dictionaries = ['ZH_TW', 'ZH_CN', 'EN'].map(read);

if (process.argv.includes('--sort')) {
  dictionaries.forEach((dictionary) => writeFileSync(fileOf(dictionary.lang), sorted(dictionary)));
} else {
  const faults = faultsOf(dictionaries, usesInSources('src/app'));
  if (faults.length) {
    console.error(faults.join('\n'));
    process.exit(1);
  }
}

function usesInSources(folder: string): Use[] {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((name) => /\.(html|ts)$/.test(name) && !name.endsWith('.spec.ts'))
    .map((name) => join(folder, name))
    .flatMap((by) => keysIn(readFileSync(by, 'utf8')).map((key) => ({ key, by })));
}
