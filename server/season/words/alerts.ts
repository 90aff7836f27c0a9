/**
 * Holds the bilingual wording of alerts and racing notes. The alerts are written as a compact
 * table, one to a line, and parsed once when the module loads; the notes are spelled out as pairs.
 * Placeholders such as {{param0}} pass through untouched, so whoever shows an alert has to fill
 * them in, by the same numbers for both languages.
 */
type Text = readonly [chinese: string, english: string];

export interface AlertKind {
  /**
   * In the table the tens follow the group: 11 to 13 belong to group 1, 71 and 72 to group 7.
   */
  id: number;
  /** 0 horse, 1 jockey, 2 odds, 3 race, 4 rating, 5 run, 6 trackwork, 7 trainer. */
  group: number;
  /**
   * The parser casts this word without checking it, so a misspelt one in the table would still
   * compile.
   */
  type: 'Pro' | 'Con' | 'Neutral';
  /**
   * Parameters are numbered across message and detail together: alert 1 uses 0 and 1 here and 2 in
   * its detail.
   */
  message: Text;
  detail?: Text;
}

/**
 * The trim drops the line breaks at both ends of the template. A blank line in the middle would
 * not be skipped but become an entry with id 0, so the table has to stay unbroken.
 */
const alerts = (text: string): AlertKind[] =>
  text
    .trim()
    .split('\n')
    .map((line) => {
      // A line has three parts, or five with a detail. With three, `detail` is undefined and the
      // key is left out of the result altogether. The separator includes its spaces and must not
      // occur inside a text.
      const [head, chinese, english, detail, detailEnglish] = line.trim().split(' | ');
      // Exactly one space between the three: "11 1 Pro" gives id 11, group 1 and type Pro.
      const [id, group, type] = head.split(' ');
      return {
        id: Number(id),
        group: Number(group),
        type: type as AlertKind['type'],
        message: [chinese, english],
        ...(detail ? { detail: [detail, detailEnglish] as const } : {}),
      };
    });

/**
 * The languages may use the parameters in a different order: alert 1 names the starts first in
 * Chinese and the wins first in English. Double braces without a dollar sign mean nothing to the
 * template literal, so they stay in the text.
 */
export const ALERTS = alerts(`
  1 0 Pro | 賽前{{param0}}戰{{param1}}捷 | Won {{param1}} of {{param0}} starts before this race | 勝率{{param2}}% | Won {{param2}}% of them
  2 0 Pro | 休息{{param0}}日後再出，狀態回勇 | Returns fresh after {{param0}} days off
  3 0 Con | 賽前{{param0}}仗仍未開齋 | Has yet to win after {{param0}} starts
  4 0 Con | 首次角逐{{param0}}米途程 | Tries {{param0}} metres for the first time
  5 0 Neutral | 今仗體重{{param0}}磅 | Weighs {{param0}} lb
  11 1 Pro | {{param0}}本季至昨日勝率{{param1}}% | {{param0}} won {{param1}}% of rides this season up to yesterday
  12 1 Pro | 賽前與{{param0}}合作過{{param1}}次 | Ridden {{param1}} times by {{param0}} before this race
  13 1 Con | 首次夥拍{{param0}} | Ridden by {{param0}} for the first time
  21 2 Pro | 隔夜賠率由{{param0}}跌至{{param1}} | Backed overnight from {{param0}} to {{param1}}
  22 2 Con | 賠率由{{param0}}升至{{param1}} | Drifted from {{param0}} to {{param1}}
  31 3 Pro | 排{{param0}}檔，檔位有利 | Well drawn in gate {{param0}}
  32 3 Con | 排{{param0}}檔，檔位不利 | Poorly drawn in gate {{param0}}
  33 3 Pro | 上仗第{{param0}}名，今仗再爭第{{param0}}名 | Finished {{param0}} last time and aims for {{param0}} again
  34 3 Neutral | 上仗第{{param0}}班，今仗第{{param1}}班 | Moves from Class {{param0}} to Class {{param1}}
  35 3 Pro | 賽前同程跑過{{param0}}仗 | Ran over this distance {{param0}} times before this race | {{param1}}，{{param2}}策騎 | {{param1}}, ridden by {{param2}}
  41 4 Pro | 評分{{param0}}，曾以{{param1}}分勝出 | Rated {{param0}}, and has won off {{param1}}
  42 4 Con | 評分處於生涯高位{{param0}} | Runs off a career-high rating of {{param0}}
  51 5 Pro | 慣於放頭，排位時同場{{param0}}前領馬 | Likes to lead, with {{param0}} declared to set the pace | 上仗首段走第{{param1}}位 | Ran {{param1}} early on last time
  52 5 Con | 後上馬，排位時同場{{param0}}前領馬 | Comes from behind, with {{param0}} declared to set the pace
  53 5 Pro | 可前可後，步速快慢皆宜 | Can lead or sit behind, whatever the pace
  61 6 Pro | 近{{param0}}日快操{{param1}}次 | Galloped {{param1}} times in {{param0}} days | 最快末段{{param2}}秒 | Ran its fastest last section in {{param2}}s
  62 6 Pro | {{param1}}試閘得第{{param0}}名 | Came {{param0}} in its trial {{param1}}
  63 6 Con | 快操不足，近{{param0}}日{{param1}} | Short of fast work, with {{param1}} in {{param0}} days
  64 6 Pro | 上仗後操練正常，未有間斷 | Trained without a break since its last run
  71 7 Pro | {{param0}}本季至昨日勝出{{param1}}場 | {{param0}} had {{param1}} winners this season up to yesterday
  72 7 Con | {{param0}}至昨日連續{{param1}}匹馬未勝 | {{param0}} had {{param1}} losers in a row up to yesterday
`);

/** Choices of the racing notes by notes type: pros before the bar, cons behind it. */
export const NOTES: Record<string, [pros: Text[], cons: Text[]]> = {
  RaceDate: [
    [
      ['走勢勝過名次', 'Better than the result'],
      ['全程受困', 'No room throughout'],
      ['末段強勁', 'Strong finish'],
    ],
    [
      ['受惠於步速', 'Flattered by the pace'],
      ['出閘慢', 'Slow to begin'],
      ['末段乏力', 'Weak finish'],
    ],
  ],
  WinnerHorse: [
    [
      ['贏得輕鬆', 'Won easily'],
      ['升班仍可再勝', 'Can win again in a higher class'],
    ],
    [['僅僅力保', 'Only just held on']],
  ],
  BarrierTrial_TrialDate: [
    [
      ['未受催策', 'Never asked'],
      ['出閘快', 'Quick out of the gate'],
    ],
    [['受催策仍落後', 'Ridden and still behind']],
  ],
  BarrierTrial_WinnerHorse: [[['輕鬆抵終點', 'Eased to the line']], [['對手薄弱', 'Little opposition']]],
  HorseInjury: [[['已完全康復', 'Fully recovered']], [['舊患復發', 'Old injury back']]],
  OverseaRecord: [
    [
      ['海外分級賽上名', 'Placed in group company abroad'],
      ['擅走軟地', 'Goes well on soft ground'],
    ],
    [],
  ],
};
