/*
 * Runs `textOfKind` over rows of template and expected text: runs of placeholders, a leading name,
 * a lone value at the end of a Chinese text, and markup that goes.
 */
import { expect, it } from 'vitest';
import { textOfKind } from './kind-of-alert';

it.each([
  ['{{param0}}戰{{param1}}捷', '…戰…捷'],
  ['首次夥拍{{param0}}', '首次夥拍'],
  ['賠率由{{param0}}跌至{{param1}}', '賠率由…跌至…'],
  ['Backed overnight from {{param0}} to {{param1}}', 'Backed overnight from … to …'],
  ["<b>{{param0}}</b>'s stable is out of form", 'Stable is out of form'],
  ['{{param0}} {{param1}} wins {{param2}}% of rides', 'Wins …% of rides'],
  ['Likes to lead; others who do: {{param0}}', 'Likes to lead; others who do: …'],
])('%s reads %s', (template, text) => {
  expect(textOfKind(template)).toBe(text);
});
