/*
 * Tests the text functions on short strings written here, so no real dictionary or template can
 * change the outcome.
 */
import { expect, it } from 'vitest';
import { faultsOf, keysIn, parseDictionary, sorted } from './texts';

// Conditions must not count as keys: `tab === 'fav'` yields no `fav`.
it.each([
  [`{{ 'loading' | translate }}`, ['loading']],
  [`{{ (tab === 'fav' ? 'showAll' : 'showMore') | translate }}`, ['showAll', 'showMore']],
  [`{{ 'raceNum' | translate: { raceNum: 3 } }}`, ['raceNum']],
  [`this.translate.instant('error', { err: 'x' })`, ['error']],
  [`translateService\n  .get(ok ? 'sent' : 'notSent')`, ['sent', 'notSent']],
  [`<b appMarkupKey="raceNum2"></b><i [appMarkupKey]="short ? 'a' : 'b'"></i>`, ['raceNum2', 'a', 'b']],
  [`<not-read message="notRead" /><fold-head [label]="label" /><i aria-label="Odds"></i>`, ['notRead']],
  [`this.storage.get('lang'); {{ key | translate }}`, []],
])('finds the keys in %s', (source, keys) => expect(keysIn(source)).toEqual(keys));

it('names what is missing, unequal or out of order', () => {
  const zh = parseDictionary('ZH_TW', '{\n  "a": "{{n}}場",\n  "b": "乙"\n}\n');
  const en = parseDictionary('EN', '{\n  "c": "C",\n  "a": "Race {{num}}"\n}\n');
  // The cut at the semicolon drops the advice on how to mend the order. The first dictionary sets
  // the placeholders, so EN is blamed for `num` where ZH_TW has `n`.
  expect(faultsOf([zh, en], [{ key: 'd', by: 'x.html' }]).map((fault) => fault.split(';')[0])).toEqual([
    'ZH_TW lacks "d" (x.html)',
    'ZH_TW has no text for "c", other languages have',
    'EN lacks "d" (x.html)',
    'EN has no text for "b", other languages have',
    'EN fills other places in "a" than ZH_TW',
    'EN has "a" twice or out of order',
  ]);
});

it('sorts keys that look like numbers with the others', () => {
  // `JSON.parse` moves "300001" to the front, as objects list integer keys first. Both functions
  // must still keep it between "1st" and "3rd".
  const text = '{\n  "1st": "a",\n  "300001": "b",\n  "3rd": "c"\n}\n';
  expect(sorted(parseDictionary('EN', text))).toBe(text);
  expect(faultsOf([parseDictionary('EN', text)], [])).toEqual([]);
});
