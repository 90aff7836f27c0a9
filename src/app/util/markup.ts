/**
 * The one place that decides which markup a text may carry. The sanitizeHtml pipe and the text directive both
 * call `cleanMarkup`; whoever puts names or numbers into such a text passes them through `escapeMarkupParams` first.
 */
const allowed = new Set(['SPAN', 'BR', 'B', 'I', 'SUP', 'SUB']);

/** What these hold was never meant to be read, so it goes with them. Any other unknown element leaves its words. */
const unreadable =
  'script, style, template, noscript, iframe, object, embed, svg, math, title, textarea, select';

/** The text with only plain formatting left. Of all attributes a span's class stays: dictionaries mark links and numbers by it. */
export function cleanMarkup(markup: string | null | undefined): string {
  const text = String(markup ?? '');
  if (!/[<&]/.test(text)) return text;
  // A document made by the parser is inert: nothing in it loads or runs.
  const { body } = new DOMParser().parseFromString(`<body>${text}`, 'text/html');
  body.querySelectorAll(unreadable).forEach((element) => element.remove());
  return rebuild(body);
}

/** The text as it reads, also where markup is expected. */
export function escapeMarkup(text: string): string {
  return text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);
}

/** The parameters of a translation that is shown as markup: texts escaped, everything else as it is. */
export function escapeMarkupParams(params: Record<string, unknown> = {}): Record<string, unknown> {
  return Object.fromEntries(
    Object.entries(params).map(([name, value]) => [
      name,
      typeof value === 'string' ? escapeMarkup(value) : value,
    ]),
  );
}

function rebuild(parent: Node): string {
  return [...parent.childNodes].map(rebuildNode).join('');
}

function rebuildNode(node: Node): string {
  if (node.nodeType === Node.TEXT_NODE) return escapeMarkup(node.nodeValue ?? '');
  if (node.nodeType !== Node.ELEMENT_NODE) return '';
  const name = node.nodeName;
  if (!allowed.has(name)) return rebuild(node);
  if (name === 'BR') return '<br>';
  const tag = name.toLowerCase();
  const mark = name === 'SPAN' ? (node as Element).className : '';
  return `<${tag}${mark && ` class="${escapeMarkup(mark)}"`}>${rebuild(node)}</${tag}>`;
}
