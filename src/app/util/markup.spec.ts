/*
 * Tests cleanMarkup on formatting that stays, on elements that go with or without their words, and
 * on broken markup that the parser puts right. The last tests cover a missing text and names
 * inserted through escapeMarkupParams.
 */
import { expect, it } from 'vitest';
import { cleanMarkup, escapeMarkupParams } from './markup';

// Each row holds a title, the markup and the result, where null means unchanged. In "script in
// pieces" the parser takes everything up to the first ">" as the name of one unknown element, so
// only its words are left.
it.each([
  ['formatting stays', '<b>3</b> <span>小時</span><br><sup>1</sup>⁄<sub>2</sub>', null],
  ['character references are read', '&#9650; &frac12; A &amp; B', '▲ ½ A &#38; B'],
  ['a lone sign is a word', '2 < 3 & 4', '2 &#60; 3 &#38; 4'],
  ['other elements leave their words', '<p>a <a href="https://x.test">b</a></p>', 'a b'],
  ['frame', 'a<iframe srcdoc="<script>x()</script>">b</iframe>', 'a'],
  ['script', 'a<script>x()</script>', 'a'],
  ['script in pieces', '<scr<script>ipt>x()</script>', 'ipt&#62;x()'],
  ['handler', '<b onclick="x()">a</b><img src=x onerror=x()>', '<b>a</b>'],
  ['style', '<style>*{display:none}</style><b style="position:fixed" id="c">a</b>', '<b>a</b>'],
  [
    'class of a span',
    '<span class="contactLink" onclick="x()">a</span>',
    '<span class="contactLink">a</span>',
  ],
  [
    'class that breaks out',
    `<span class='"><img src=x onerror=x()>'>a</span>`,
    '<span class="&#34;&#62;&#60;img src=x onerror=x()&#62;">a</span>',
  ],
  ['data link', '<a href="data:text/html,<script>x()</script>">a</a>', 'a'],
  ['script link', '<a href="java&#10;script:x()">a</a>', 'a'],
  ['drawing', 'a<svg onload="x()"><script>x()</script><text>b</text></svg>', 'a'],
  [
    'escaped markup stays escaped',
    '&lt;script&gt;x()&lt;/script&gt;',
    '&#60;script&#62;x()&#60;/script&#62;',
  ],
  ['template', '<template><img src=x onerror=x()></template>a', 'a'],
  ['comment', '<!--<img src="--><img src=x onerror=x()>-->a', '--&#62;a'],
  ['open element', '<b>a', '<b>a</b>'],
])('%s', (_, markup, shown) => {
  const clean = cleanMarkup(markup);
  expect(clean).toBe(shown ?? markup);
  // Signs come out as numeric references, which a second pass reads and writes in the same form.
  expect(cleanMarkup(clean), 'cleaning twice changes nothing').toBe(clean);
});

it('shows a missing text as nothing', () => expect(cleanMarkup(null)).toBe(''));

it('keeps a name with signs a name', () => {
  // The name is escaped before it enters the markup, so the parser reads its signs as text and no
  // <i> element arises. The number passes through as it is.
  const { horse, num } = escapeMarkupParams({ horse: '<i>A&B</i>', num: 3 });
  expect(cleanMarkup(`<b>${num}</b> ${horse}`)).toBe('<b>3</b> &#60;i&#62;A&#38;B&#60;/i&#62;');
});
