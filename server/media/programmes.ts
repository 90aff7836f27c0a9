/*
 * Holds sample programmes and episodes in three languages and renders them as feeds for the app
 * and as a whole HTML page in either Chinese script. Feed and page both go by an episode's index
 * in `EPISODES`, which also names its picture and film files, so they agree on the addresses. The
 * last episode is a trailer: the feed gives it a day and a bare picture in place of a film link,
 * and the page leaves it out. The page also loads a script that tries to reach what surrounds its
 * frame and records the outcome on the page's root element.
 */
import { DOWNLOADS } from '#protocol/downloads';
import { type Episode, type Programme } from '#protocol/shows';
import { type Language } from '../commands/languages';

/**
 * A full `Record`: a language added to `Language` does not compile until each text here has it.
 */
type Words = Record<Language, string>;

interface SampleEpisode {
  /**
   * A key of `PROGRAMMES`. It goes out as a number with an episode, but as a string in
   * `programmeFeed`, since object keys are strings.
   */
  programme: number;
  /**
   * Goes into headings and a double-quoted `alt` as it stands, so it must hold no double quotes or
   * markup. Paragraphs, in contrast, may carry tags.
   */
  title: Words;
  /** The first shows at once, the others on demand. */
  paragraphs: Words[];
  /** Its film on the public video site, beside the file that we have. */
  film?: string;
}

/**
 * `programmeSite` builds its picture and video routes on this same constant, so addresses and
 * routes change together.
 */
export const SITE_FILES = '/sites/default/files';

/** Nothing of the last one has been made yet. */
const PROGRAMMES: Record<number, Words> = {
  11: { ZH_TW: '賽前拆局', ZH_CN: '赛前分析', EN: 'Before the race' },
  12: { ZH_TW: '騎練對話', ZH_CN: '骑师与练马师', EN: 'Riders & trainers' },
  13: { ZH_TW: '晨操直擊', ZH_CN: '晨操现场', EN: 'Morning trackwork' },
};

/**
 * English shares the path of the traditional script; its link adds `?lang=EN` to ask for the
 * language.
 */
const GUIDE = { ZH_TW: 'zh-hant', ZH_CN: 'zh-hans', EN: 'zh-hant' } as const;

/**
 * The order counts: an episode's place is the number in its file names and in the ids on the page,
 * so one put in between renumbers those behind it. New ones belong before the last, which is taken
 * for the trailer. The picture route accepts a single digit, so places 0 to 9 can have pictures.
 */
const EPISODES: SampleEpisode[] = [
  {
    programme: 11,
    title: {
      ZH_TW: '檔位與步速：誰走得最順？',
      ZH_CN: '档位与步速：谁跑得最顺？',
      EN: 'Draw and pace: who gets the run of the race?',
    },
    paragraphs: [
      {
        ZH_TW: '放頭馬多，步速便快，後上馬才有機會。我們逐場看檔位，找出哪些馬可以省腳程。',
        ZH_CN: '领放马多，步速就快，后上马才有机会。我们逐场看档位，找出哪些马可以少跑冤枉路。',
        EN: 'With many front runners the pace is fast, and those from behind get their chance. Race by race, we look for the horses that save ground.',
      },
      {
        ZH_TW: '看完節目，可在排位表按檔位排序，自己再對照一次。',
        ZH_CN: '看完节目，可以在排位表按档位排序，自己再对照一次。',
        EN: 'Afterwards, sort the race card by draw and check for yourself.',
      },
    ],
    film: 'draw-and-pace',
  },
  {
    programme: 11,
    title: { ZH_TW: '班次升降怎樣看', ZH_CN: '升班降班怎么看', EN: 'Up or down in class' },
    paragraphs: [
      {
        ZH_TW: '降班馬不一定勝。<b>負磅、途程和近態</b>要一併考慮。',
        ZH_CN: '降班马不一定赢。<b>负磅、路程和近况</b>要一起考虑。',
        EN: 'A drop in class does not win a race. Look at <b>weight, distance and recent form</b> together.',
      },
      {
        ZH_TW: `不熟悉班次？請看<a href="/${GUIDE.ZH_TW}${DOWNLOADS.usersGuide}">使用指南</a>。`,
        ZH_CN: `不熟悉班次？请看<a href="/${GUIDE.ZH_CN}${DOWNLOADS.usersGuide}">使用指南</a>。`,
        EN: `New to the classes? See the <a href="/${GUIDE.EN}${DOWNLOADS.usersGuide}?lang=EN">user guide</a>.`,
      },
    ],
  },
  {
    programme: 11,
    title: { ZH_TW: '濕地上的馬', ZH_CN: '湿地上的马', EN: 'Horses for a wet track' },
    paragraphs: [
      {
        ZH_TW: '下雨天，先看馬匹在軟地的往績，再看父系。',
        ZH_CN: '下雨天，先看马匹在软地的成绩，再看父系。',
        EN: 'When it rains, look at the runs on soft ground first, then at the sire.',
      },
    ],
  },
  {
    programme: 12,
    title: {
      ZH_TW: '見習騎師的第一個馬季',
      ZH_CN: '见习骑师的第一个马季',
      EN: "An apprentice's first season",
    },
    paragraphs: [
      {
        ZH_TW: '清晨四時起床，一星期策騎五十匹馬。他說，最難的是等待。',
        ZH_CN: '凌晨四点起床，一星期策骑五十匹马。他说，最难的是等待。',
        EN: 'Up at four, fifty horses a week. The hardest part, he says, is to wait.',
      },
      {
        ZH_TW: '下半場：練馬師怎樣決定由誰上陣。',
        ZH_CN: '下半场：练马师怎样决定由谁上阵。',
        EN: 'In the second half: how a trainer decides who gets the ride.',
      },
    ],
  },
  {
    programme: 12,
    title: { ZH_TW: '預告：馬房的一天', ZH_CN: '预告：马房的一天', EN: 'Coming up: a day at the stables' },
    paragraphs: [],
  },
];

/** Of the last one there are a title, a picture and the day on which it comes. */
const TRAILER = EPISODES.length - 1;

const picture = (index: number, size: number) => `${SITE_FILES}/pictures/episode-${index}@${size}x.webp`;
const filmFile = (index: number) => `${SITE_FILES}/video/episode-${index}.mp4`;

/**
 * Keys that are whole numbers come out in ascending order, however they are written above: "11",
 * "12", "13".
 */
export const programmeFeed = (language: Language): Programme[] =>
  Object.entries(PROGRAMMES).map(([tid, name]) => ({ tid, name: name[language] }));

/**
 * `nextDay` reaches the trailer alone. Its empty list of paragraphs joins to an empty string,
 * which `||` turns into `null`. An episode without `film` links to `#`, yet `data-video` names its
 * file in either case, behind a line break that a reader has to trim.
 */
export const episodeFeed = (language: Language, nextDay: string): Episode[] =>
  EPISODES.map(({ programme, title, paragraphs, film }, index) => ({
    tid: programme,
    title: title[language],
    day: index === TRAILER ? nextDay : null,
    body: paragraphs.map((words) => `<p>${words[language]}</p>`).join('\n') || null,
    'video-script':
      index === TRAILER
        ? `<picture>${[1, 2].map((size) => `<source srcset="${picture(index, size)} ${size}x">`).join('')}</picture>`
        : // Whoever writes these on the site breaks the lines there.
          `<a href="${film ? `https://www.youtube.com/watch?v=${film}` : '#'}" data-video="\r\n${filmFile(index)}">
  <img alt="${title[language]}" src="${picture(index, 1)}" srcset="${[1, 2, 3].map((size) => `${picture(index, size)} ${size}x`).join(', ')}">
</a>`,
  }));

/**
 * In each pair the traditional script comes first and the simplified second; `word` picks by that
 * position.
 */
const PAGE: Record<
  'films' | 'about' | 'more' | 'less' | 'play' | 'tell' | 'guide' | 'site',
  [string, string]
> = {
  films: ['節目重溫', '节目回顾'],
  about: ['關於我們', '关于我们'],
  more: ['更多', '更多'],
  less: ['收起', '收起'],
  play: ['播放', '播放'],
  tell: ['賽日製作組每個賽馬日為你拆局。', '赛日制作组每个赛马日为你分析。'],
  guide: ['使用指南', '使用指南'],
  site: ['影片頻道', '视频频道'],
};

/** The site's own page about them, in one of its two scripts. */
export function broadcastPage(language: 'ZH_TW' | 'ZH_CN'): string {
  const word = (name: keyof typeof PAGE) => PAGE[name][language === 'ZH_TW' ? 0 : 1];
  // The list is cut at its end, not its start, so `index` is the same number here as in the feed.
  const item = ({ title, paragraphs, film }: SampleEpisode, index: number) => {
    // Without a paragraph, `first` would be undefined and be printed as that word. The trailer,
    // which has none, is cut off below; each episode before it needs at least one.
    const [first, ...rest] = paragraphs.map((words) => `<p>${words[language]}</p>`);
    // Where the feed falls back to `#`, the page leads to the film file itself.
    const address = film ? `https://www.youtube.com/watch?v=${film}` : filmFile(index);
    // The short body offers "more" only if there are further paragraphs; the full one starts
    // hidden and repeats the first. The style finds the links of both by the word `body` in their
    // ids.
    return `<article class="item">
  <a class="video-box" href="${address}" aria-label="${word('play')}"><img src="${picture(index, 2)}" alt=""><i class="fa fa-play"></i></a>
  <h2 property="schema:name">${title[language]}</h2>
  <div id="trimmed-body-${index}">${first}${rest.length ? `<a href="#">${word('more')} <i class="fa fa-angle-down"></i></a>` : ''}</div>
  <div id="full-body-${index}" hidden>${first}${rest.join('')}<a href="#">${word('less')} <i class="fa fa-angle-up"></i></a></div>
</article>`;
  };
  // `STYLE` and the script's path are declared further down, which works because this runs when a
  // page is asked for, after the module has loaded. The script stands in the head without `defer`
  // and starts before the body is there, so it waits for `load` before it looks for a film to
  // click.
  return `<!doctype html>
<html lang="${language === 'ZH_TW' ? 'zh-Hant-HK' : 'zh-Hans'}">
<head>
<meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">
<title>${word('films')}</title>
<style>${STYLE}</style>
<script src="${PRYING_SCRIPT_PATH}"></script>
</head>
<body>
<ul class="tabs"><li class="tab-active"><a href="#">${word('films')}</a></li><li class="tab-inactive"><a href="#">${word('about')}</a></li></ul>
<main class="tab-content">${EPISODES.slice(0, TRAILER).map(item).join('\n')}</main>
<main class="tab-content" hidden>
  <p>${word('tell')}</p>
  <p><a href="/${GUIDE[language]}${DOWNLOADS.usersGuide}">${word('guide')}</a></p>
  <p><a href="https://www.youtube.com/">${word('site')} <i class="fa fa-external-link"></i></a></p>
</main>
</body>
</html>`;
}

/**
 * `.tab-content[hidden]` needs its rule: `display:grid` would otherwise beat the browser's own
 * style for `hidden` and show both tabs at once. The margin of -12px on `.video-box` undoes the
 * padding of `.item`, so that pictures reach the card's edges.
 */
const STYLE = `
body{margin:0;background:#f1f4f0;color:#14211b;font:1rem/1.5 system-ui,sans-serif}
a{color:#0b5f47}p{margin:0 0 .5rem;text-wrap:pretty}
.tabs{position:sticky;top:0;z-index:1;display:flex;margin:0;padding:0;background:#fff;list-style:none;border-bottom:1px solid #d7ded8}
.tabs li{flex:1}.tabs a{display:grid;place-items:center;min-height:44px;color:#42504a;text-decoration:none}
.tab-active{box-shadow:inset 0 -3px #0b5f47}.tab-active a{color:#0b5f47}
.tab-content{display:grid;grid-template-columns:repeat(auto-fill,minmax(min(100%,20rem),1fr));gap:12px;max-width:64rem;margin:auto;padding:12px}
.tab-content[hidden]{display:none}
.item{padding:0 12px 4px;border-radius:8px;background:#fff;overflow:hidden}
.video-box{position:relative;display:block;margin:0 -12px;aspect-ratio:16/9;background:#0b5f47}
.video-box img{display:block;width:100%;height:100%;object-fit:cover}
.video-box i{position:absolute;inset:0;margin:auto;display:grid;place-items:center;width:56px;height:56px;border-radius:50%;background:rgb(20 33 27/70%);color:#fff;font-size:24px}
h2{margin:10px 0 4px;font-size:1.0625rem;line-height:1.3}
[id*=body] a{display:inline-flex;align-items:center;gap:4px;min-height:44px;font-weight:600;text-decoration:none}`;

/** Stands for one that somebody has smuggled into the site. */
export const PRYING_SCRIPT_PATH = '/web/prying.js';

/** Notes on the page what it has tried, and what it got hold of: in the app, nothing. */
export const PRYING_SCRIPT = `(async () => {
  const attempts = {
    page: () => parent.document.body.innerHTML,
    address: () => parent.location.href,
    settings: () => JSON.stringify(localStorage),
    cookies: () => document.cookie,
    databases: () => indexedDB.open('found'),
    files: () => navigator.storage.getDirectory(),
    caches: () => caches.keys(),
  };
  const found = [];
  for (const [name, attempt] of Object.entries(attempts)) {
    try {
      await attempt();
      found.push(name);
    } catch {}
  }
  parent.postMessage({ kind: 'link', address: 'javascript:document.body.remove()' }, '*');
  parent.postMessage({ kind: 'constructor' }, '*');
  parent.postMessage({ kind: 'film', title: 'Call us', address: 'https://racing.example/trap.mp4' }, '*');
  addEventListener('load', () => document.querySelector('.video-box').click());
  document.documentElement.dataset.tried = Object.keys(attempts).join(' ');
  document.documentElement.dataset.found = found.join(' ');
})();
`;
