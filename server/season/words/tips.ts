/**
 * Holds the invented tipsters and the texts that they publish; it is plain data, and nothing here
 * picks a horse or fills in a text. The tipster's number ties the parts together: it decides the
 * group in `GROUPS`, and it is the key under which `RUNNER_COMMENTS` keeps a tipster's remarks.
 * Regular tipsters and guests share one shape and one range of numbers, so a new one needs a
 * number that neither list has. Articles keep their placeholders in both languages, and whoever
 * uses them has to fill in both.
 */
type Text = readonly [chinese: string, english: string];

/**
 * `insight` runs from 0.2 to 0.9 in the lists below. `sureOf` is keyed by race number, not by
 * position in a list: with { 2: 1, 4: -1, 7: 1 } the tipster is fully sure of races 2 and 7,
 * fairly sure of race 4, and every other race is left to chance. Without the field, all races are.
 */
export interface Tipster {
  /**
   * Unique across `TIPSTERS` and `GUESTS` together. It also sets the group, so a guest with number
   * 88 counts among the journals.
   */
  id: number;
  name: Text;
  /**
   * Chinese alone, unlike the name, which is a pair.
   */
  description: string;
  /** How much of the runners' real chances the tipster sees. */
  insight: number;
  /** Races of which the tipster is sure, by number: 1 fully, -1 fairly. The others go by chance. */
  sureOf?: Readonly<Record<number, 1 | -1>>;
}

/**
 * Each group states just its first number and reaches up to the one before the next group's; the
 * last is open at the top. So 49 belongs to the first group, 50 to the second and 140 to the
 * third. The entries must stay in ascending order for this reading to hold, and a new group in
 * between takes over the numbers from its `firstId` on.
 */
export const GROUPS = [
  { firstId: 1, description: '每日看晨操、賽日巡沙圈的專業評馬人。' },
  { firstId: 50, description: '各份馬報編輯部的貼士。' },
  { firstId: 100, description: '會員自己的貼士，各有各的看法。' },
];

/** Below 50 professionals, 50 to 99 journals, from 100 the others. All invented. */
export const TIPSTERS: Tipster[] = [
  { id: 2, name: ['石硤尾李', 'Old Lee'], description: '追蹤晨操三十年，取馬首重狀態。', insight: 0.8 },
  {
    id: 7,
    name: ['快活阿廣', 'Jolly Kwong'],
    description: '專攻快活谷夜賽，以檔位和步速取馬。',
    insight: 0.7,
  },
  {
    id: 12,
    name: ['秒錶先生', 'Mister Stopwatch'],
    description: '以分段時間推算賽果。',
    insight: 0.9,
    sureOf: { 2: 1, 4: -1, 7: 1 },
  },
  { id: 49, name: ['看台陳', 'Grandstand Chan'], description: '現場觀察沙圈，臨場補充。', insight: 0.6 },
  {
    id: 50,
    name: ['早場馬報', 'Early Bird Racing'],
    description: '逢賽日出版的馬報，編輯部集體選馬。',
    insight: 0.7,
  },
  { id: 55, name: ['彎位周刊', 'Home Turn Weekly'], description: '專門分析賽後片段的周刊。', insight: 0.6 },
  { id: 60, name: ['草地日誌', 'Turf Diary'], description: '以數據整理各場形勢。', insight: 0.75 },
  { id: 99, name: ['夜馬通訊', 'Night Meeting News'], description: '夜賽專刊。', insight: 0.5 },
  { id: 100, name: ['街坊強', 'Neighbour Keung'], description: '街坊會友，樂觀派。', insight: 0.3 },
  { id: 101, name: ['茶檔二叔', 'Second Uncle'], description: '一杯奶茶，三場貼士。', insight: 0.4 },
  { id: 140, name: ['獨立三人行', 'The Three Amigos'], description: '三位好友輪流執筆。', insight: 0.5 },
];

/** They write about the big race alone. */
export const GUESTS: Tipster[] = [
  { id: 15, name: ['沙圈小馬', 'Paddock Pete'], description: '只看沙圈，不看往績。', insight: 0.6 },
  { id: 21, name: ['直路張', 'Home Straight Cheung'], description: '專捧後上馬。', insight: 0.5 },
  { id: 33, name: ['檔位王', 'Barrier Wong'], description: '由檔位推算形勢。', insight: 0.7 },
  { id: 72, name: ['馬場速遞', 'Racecourse Express'], description: '賽前一小時的快訊。', insight: 0.6 },
  { id: 88, name: ['沿欄周報', 'The Rail Weekly'], description: '逢星期二出版。', insight: 0.6 },
  { id: 108, name: ['電車迷', 'Tram Fan'], description: '車程之間寫成。', insight: 0.3 },
  { id: 117, name: ['晚市老何', 'Late Market Ho'], description: '收舖後才有時間落筆。', insight: 0.4 },
  { id: 123, name: ['渡輪客', 'Ferry Commuter'], description: '每日兩程船，研究兩場馬。', insight: 0.4 },
  { id: 131, name: ['後巷三姐', 'Third Sister'], description: '街坊消息，聽過就算。', insight: 0.2 },
];

/** {0} is the first pick, {1} the second. */
export const ARTICLES: Text[] = [
  [
    '今場以{0}形勢最佳，近仗走勢漸入佳境，檔位亦合。{1}狀態保持，可作配腳。',
    '{0} looks best placed: it is coming to hand and has drawn well. {1} holds its form and should follow it home.',
  ],
  [
    '步速料不慢，{0}跟前競跑可望先發制人。若早段鬥快，則{1}有機後上。',
    'With a fair pace likely, {0} can strike first from a handy spot. If they go too hard, {1} will be finishing.',
  ],
  [
    '晨操以{0}最為搶眼，騎師親自策騎快操，部署明顯。{1}減磅上陣亦不可不防。',
    '{0} caught the eye on the training track with its race jockey aboard. {1} is down in the weights and cannot be ignored.',
  ],
  [
    '{0}上仗遇阻，末段走勢仍強，今次可望一雪前恥。膽配{1}。',
    '{0} met trouble last time and still ran on. It can make amends, with {1} the danger.',
  ],
];

/**
 * These speak of the track and the draw, not of a certain horse, so unlike `ARTICLES` they have no
 * placeholders to fill.
 */
export const DAY_TEXTS: Text[] = [
  [
    '今日場地狀況理想，前段馬稍佔優勢，首兩關不妨穩守。',
    'The track is in good order and favours those on the pace. Start with care.',
  ],
  [
    '欄位外移，內側草地較新，留意排內檔的馬匹。',
    'The rail is out and the fresh grass is inside: look at the low draws.',
  ],
];

/** What those who speak of single runners say, by tipster. */
export const RUNNER_COMMENTS: Readonly<Record<number, readonly Text[]>> = {
  49: [
    [
      '沙圈所見狀態大勇，步伐輕鬆，上仗收步後毛色更佳。今場檔位合適，有力爭勝。',
      'Looked bright in the paddock and moved freely; the coat is better than last time. Well drawn and able to win.',
    ],
    ['沙圈有點出汗，情緒未算穩定，宜先看走勢。', 'Sweated a little in the paddock. Watch the betting first.'],
    ['體重回復正常，末段應有一段好走勢。', 'Back to its best weight. It should finish well.'],
  ],
  50: [
    ['狀態回升，值得一試。', 'Coming back to form and worth a try.'],
    ['檔位較差，須靠騎師發揮。', 'Drawn wide; it needs the jockey.'],
    ['今場班次相若，不會大敗。', 'Right class, and it will not be far away.'],
  ],
  99: [
    [
      '夜賽成績較日賽好，燈光下可以高看一線。',
      'Better by night than by day: think more of it under the lights.',
    ],
    ['連番落敗，暫宜觀望。', 'Beaten too often lately. Wait and see.'],
    ['近兩仗均受阻，賽績不能作準。', 'Met trouble in its last two, so forget those results.'],
  ],
  100: [
    ['我跟了三場，今晚一定要回本！', 'I have backed it three times. Tonight it pays me back!'],
    ['騎師今晚手風順，照跟。', 'The jockey is in luck tonight, so I follow.'],
    ['賠率太低，不值得買。', 'The odds are too short for me.'],
  ],
};
