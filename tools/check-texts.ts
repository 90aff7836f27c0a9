import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/** Fails when a template uses a translation key that one of the three dictionaries lacks. */
const dictionaries = ['ZH_TW', 'ZH_CN', 'EN'].map((lang) => ({
  lang,
  texts: JSON.parse(readFileSync(`src/assets/languages/${lang}.json`, 'utf8')) as Record<string, string>,
}));

const missing = templateKeys('src/app').flatMap(({ key, file }) =>
  dictionaries.filter(({ texts }) => !texts[key]).map(({ lang }) => `${lang} lacks "${key}" (${file})`),
);
if (missing.length) {
  console.error(missing.join('\n'));
  process.exit(1);
}

function templateKeys(folder: string): { key: string; file: string }[] {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((name) => name.endsWith('.html') || name.endsWith('.component.ts') || name.endsWith('.page.ts'))
    .flatMap((name) => {
      const file = join(folder, name);
      const uses = readFileSync(file, 'utf8').matchAll(/'([^']+)'\s*\|\s*translate/g);
      return [...uses].map(([, key]) => ({ key: key!, file }));
    });
}
