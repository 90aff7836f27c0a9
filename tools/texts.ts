/** What the check of the dictionaries knows about texts. It reads nothing itself. */
export interface Dictionary {
  lang: string;
  /** In the order of the file. */
  keys: string[];
  texts: Record<string, string>;
}

export interface Use {
  key: string;
  /** The file or the list that needs the key. */
  by: string;
}

export function parseDictionary(lang: string, json: string): Dictionary {
  // The parser would put keys that look like numbers first, so the order comes from the lines.
  const keys = [...json.matchAll(/^ {2}"([^"]+)":/gm)].map(([, key]) => key!);
  return { lang, keys, texts: JSON.parse(json) as Record<string, string> };
}

/** One line for each fault, in the words of whoever has to mend it. */
export function faultsOf(dictionaries: Dictionary[], uses: Use[]): string[] {
  const keys = [...new Set(dictionaries.flatMap((dictionary) => dictionary.keys))];
  return dictionaries.flatMap(({ lang, keys: own, texts }) => [
    ...uses.filter(({ key }) => !texts[key]).map(({ key, by }) => `${lang} lacks "${key}" (${by})`),
    ...keys
      .filter((key) => !texts[key])
      .map((key) => `${lang} has no text for "${key}", other languages have`),
    ...keys
      .filter((key) => texts[key] && placeholders(texts[key]) !== placeholders(dictionaries[0]!.texts[key]))
      .map((key) => `${lang} fills other places in "${key}" than ${dictionaries[0]!.lang}`),
    ...own
      .filter((key, i) => i > 0 && key <= own[i - 1]!)
      .map(
        (key) => `${lang} has "${key}" twice or out of order; npm run check:texts -- --sort puts it right`,
      ),
  ]);
}

/** The keys that a template or a class names outright. */
export function keysIn(source: string): string[] {
  const piped = source.matchAll(/(?:\(([^()]*)\)|('[^']+'))\s*\|\s*translate\b/g);
  const called = source.matchAll(/translat\w*\s*\.(?:instant|get|stream)\(\s*([^(){,]*)/gi);
  const given = source.matchAll(/(?<![\w.-])\[?(?:appMarkupKey|placeHolder|label|message)]?="([^"]+)"/g);
  return [
    ...[...piped, ...called].flatMap(([, choice, key]) => literals(key ?? choice ?? '')),
    ...[...given].flatMap(([all, key]) => (all.startsWith('[') ? literals(key!) : key!)),
  ];
}

export function sorted({ texts }: Dictionary): string {
  const lines = Object.keys(texts)
    .sort()
    .map((key) => `  ${JSON.stringify(key)}: ${JSON.stringify(texts[key])}`);
  return `{\n${lines.join(',\n')}\n}\n`;
}

/** A lone literal, or the outcomes of a choice: in `tab === 'x' ? 'a' : 'b'` only a and b are keys. */
function literals(expression: string): string[] {
  return [...expression.matchAll(/(?:^|[?:[|])\s*'([^']+)'/g)].map(([, key]) => key!);
}

function placeholders(text = ''): string {
  return [...text.matchAll(/{{\s*(\w+)\s*}}/g)]
    .map(([, name]) => name)
    .sort()
    .join();
}
