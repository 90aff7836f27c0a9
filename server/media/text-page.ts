/*
 * Fills one HTML template, styles included, so a page loads nothing else.
 */
import { type Language } from '../commands/languages';

/**
 * Both fields go into the markup unescaped, so they must be valid HTML as written.
 */
export interface TextPage {
  title: string;
  paragraphs: string[];
}

/** A page to read. Inside the app, the bar above it has the title already. */
export function textPage(language: Language, { title, paragraphs }: TextPage, isInsideApp = false): string {
  // Browsers choose fonts and character forms by this tag: ZH_TW gives zh-Hant-HK, the Hong Kong
  // forms.
  const lang = { ZH_TW: 'zh-Hant-HK', ZH_CN: 'zh-Hans', EN: 'en' }[language];
  return `<!doctype html>
<html lang="${lang}">
<head><meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1"><title>${title}</title>
<style>body{font:16px/1.6 system-ui,sans-serif;color:#1d2b27;max-width:40rem;margin:0 ${isInsideApp ? 0 : 'auto'};padding:1rem}h1{font-size:1.25rem}p{margin:0 0 1em;text-wrap:pretty}</style></head>
<body>${isInsideApp ? '' : `<h1>${title}</h1>`}${paragraphs.map((text) => `<p>${text}</p>`).join('')}</body>
</html>`;
}
