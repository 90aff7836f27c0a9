/*
 * Builds seven made-up race entries for display. The table holds only what sets each horse apart;
 * sampleRaceCard fills in the rest with defaults computed from the horse's position, picks the
 * words of the current language and adds a previous run from lastRun. What a sample states beats
 * the computed default. Each jacket is painted on a canvas, so there has to be a DOM with 2D
 * drawing when the function is called.
 */
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { Odd } from '#app/model/odd';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';

/**
 * The order is tied to the index table in sampleRaceCard, which reads 0, 1 and 2 as traditional,
 * simplified and English.
 */
type Words = readonly [traditional: string, simplified: string, english: string];

/**
 * The six fields declared here are taken apart by sampleRaceCard and do not reach the horse under
 * these names. Any other field is copied onto it as it stands.
 */
interface Sample extends Partial<Omit<RaceCardHorse, 'RaceHistory'>> {
  name: Words;
  jockey: Words;
  trainer: Words;
  silks: readonly [string, string];
  /**
   * A colour that is left out counts as 0: [98, 29, 3] gives the win odds colour 3 and the place
   * odds colour 0.
   */
  odds: readonly [win: number, place: number, winColour?: number, placeColour?: number];
  /**
   * Left out, the horse gets the whole run from lastRun; an object replaces single fields of that
   * run; null leaves a history with nothing but hasDeadHeats: false.
   */
  last?: Record<string, unknown> | null;
}

/** A made-up race with what a real one brings in a season: young jockeys, five pieces of gear, reserves. */
const samples: Sample[] = [
  {
    name: ['金鐘響', '金钟响', 'Admiralty Bell'],
    jockey: ['陳志遠', '陈志远', 'C Y Chan'],
    trainer: ['史丹浩', '史丹浩', 'P Stanhoe'],
    silks: ['#c0182a', '#fff'],
    odds: [47, 18, 1],
    IsBestJockey: true,
    AlertTotalGrade: 1,
    HasRacingAlert: 1,
    Priority: 1,
    HorseGearList: ['TT'],
    FavType: 0,
    favColor: 0,
  },
  {
    name: ['風鈿', '风钿', 'Galepin'],
    jockey: ['馬天樂', '马天乐', 'T L Ma'],
    trainer: ['利德誠', '利德诚', 'T S Lei'],
    silks: ['#1d5fa8', '#f2b632'],
    odds: [120, 31],
    AlertTotalGrade: 2,
    WeightDifferent: '',
    RatingChange: '0',
    RatingTrend: 0,
  },
  {
    name: ['大浪灣之星', '大浪湾之星', 'Great Wave Bay Star'],
    jockey: ['費特斯通利', '费特斯通利', 'T Featherstonley'],
    trainer: ['貝華禮', '贝华礼', 'S Lindqvall'],
    silks: ['#14713a', '#ffc2de'],
    odds: [62, 22, 2, 2],
    Allowance: 10,
    IsChangeJockey: 1,
    Priority: 1,
    Trump: 1,
    Preference: 3,
    ClassChange: -1,
    Extension: 1,
    Bonus: 30000,
    IsChangeTrainer: 1,
    HorseGearList: ['B', 'TT', 'XB', 'H-', 'SR'],
    AlertTotalGrade: 1,
    HasRacingAlert: 1,
    FavType: 0,
    favColor: 5,
    WeightDifferent: '-13',
    HorseWeightDifferent: '+40',
  },
  {
    name: ['飛越獅子山', '飞越狮子山', 'Over Lion Rock'],
    jockey: ['何俊賢', '何俊贤', 'C Y Ho'],
    trainer: ['杜立華', '杜立华', 'G Tolliver'],
    silks: ['#42504a', '#c4edff'],
    odds: [990, 245],
    Allowance: 2,
    FavType: 2,
    last: { IsRaceHistory: 0, LastWeight: null, LastHorseRating: null, LastRaceDaysPassed: 9 },
  },
  {
    name: ['電車響叮叮', '电车响叮叮', 'Ding Ding Tram'],
    jockey: ['李家輝', '李家辉', 'K F Lee'],
    trainer: ['辛兆銘', '辛兆铭', 'S M San'],
    silks: ['#f2b632', '#14211b'],
    odds: [98, 29, 3],
    AlertTotalGrade: 3,
    HorseGearList: ['CP', 'TT'],
    last: null,
    HorseRating: -1,
  },
  {
    name: ['茶壺衝線', '茶壶冲线', 'Teapot Finisher'],
    jockey: ['龐竣言', '庞竣言', 'C Y Pong'],
    trainer: ['祝永年', '祝永年', 'W N Chuk'],
    silks: ['#7a4a00', '#fff'],
    odds: [0, 0],
    Scratched: 1,
  },
  {
    name: ['算盤呼嘯', '算盘呼啸', 'Abacus Whoosh'],
    jockey: ['', '', ''],
    trainer: ['溫耀庭', '温耀庭', 'Y T Wan'],
    silks: ['#bfa8ff', '#074433'],
    odds: [0, 0],
    HorseNum: -1,
    StandByOrder: 1,
    Draw: null,
    HorseWeight: 0,
    RaceColour: null,
  },
];

/** Stands in for the queries: without the user's file, marks last as long as the page. */
export const noUserFile = { storeHorsePreferences: async () => {}, getEntryHorsePreferences: async () => [] };

/** The horses in the language on show. */
export function sampleRaceCard(): RaceCardHorse[] {
  // Looked up at each call, so horses built before a change of language keep their old words until
  // the function is called again.
  const language = { ZH_TW: 0, ZH_CN: 1, EN: 2 }[Constants.LANG_NAME];
  const say = (words: Words) => words[language];
  // What remains in given is spread after the defaults and wins: the reserve's HorseNum of -1
  // replaces the computed 12. Defaults derived from the same number do not follow, so a
  // HorseRating of -1 at index 4 still leaves DisplayHorseRating at '56'.
  return samples.map(({ name, jockey, trainer, silks, odds, last, ...given }, i) => {
    const [win, place, winColour, placeColour] = odds;
    // The numbers jump after the fourth horse: 1 to 4, then 10 and 11. Draw and FinishPlace are
    // looked up by position, so an eighth sample needs an eighth entry in both. 'C Y Chan' is
    // shortened to 'Chan', while a Chinese name has no space and stays whole. The cast at the end
    // keeps the compiler from reporting missing fields.
    const horse = {
      RaceID: 1,
      HorseID: i + 1,
      HorseNum: i + 1 + (i > 3 ? 5 : 0),
      HorseName: say(name),
      JockeyName: say(jockey),
      JockeyNameAbbv: say(jockey).split(' ').at(-1),
      TrainerName: say(trainer),
      TrainerNameAbbv: say(trainer).split(' ').at(-1),
      TipsGrade: (i % 4) + 1,
      Code: `W41${i}`,
      DateOfBirth: '2020-08-18 00:00:00',
      RaceColour: jacket(...silks),
      Draw: [8, 3, 14, 1, 11, 6, 2][i]!,
      Weight: 135 - i * 3,
      WeightDifferent: '+2',
      HorseWeight: 1033 + i * 31,
      HorseWeightDifferent: '-8',
      HorseRating: 60 - i,
      DisplayHorseRating: String(60 - i),
      RatingChange: i % 2 ? '-2' : '+6',
      RatingTrend: i % 2 ? -1 : 1,
      HorseGearList: [] as string[],
      FinishPlace: [3, 1, 12, 2, 5, 25, null][i],
      FavType: 1,
      favColor: -1,
      Scratched: 0,
      Win: new Odd(win, Util.convertOddsTruncate(win), 0),
      WinExtra: { ColourCode: winColour ?? 0 },
      Place: new Odd(place, Util.convertOddsTruncate(place), 0),
      PlaceExtra: { ColourCode: placeColour ?? 0 },
      ...given,
      RaceHistory: last === null ? { hasDeadHeats: false } : { ...lastRun(i, say), ...last },
    } as unknown as RaceCardHorse;
    // Comes after the object is complete, so that it works on the sample's own HorseNum and
    // StandByOrder and not on the defaults.
    Util.setDisplayHorseNum(horse);
    return horse;
  });
}

/**
 * The previous run, varied by position: odd and even horses differ in running order and losing
 * distance, and days passed grow by nine, from 12 to 21 to 30. Second1HorseID is the horse's own
 * HorseID. Only index 2 has a dead heat, and with it a second horse in third place; for the others
 * the spread of false adds nothing.
 */
function lastRun(i: number, say: (words: Words) => string) {
  return {
    hasDeadHeats: i === 2,
    IsRaceHistory: 1,
    LastRaceDaysPassed: 12 + i * 9,
    LastRaceDistance: 1200,
    raceCourseDisplayed: Util.getRaceCourseDisplayed(i % 2, i % 3, 2),
    LastJockeyFullName: say(['莫雷諾', '莫雷诺', 'J Moreno']),
    LastJockeyAbbv: say(['莫', '莫', 'Moreno']),
    LastWeight: 128,
    TrainerNameAbbv: say(['史', '史', 'Stanhoe']),
    LastHorseRating: 58,
    LastDraw: 7,
    RawComment: say(['居中置，直路走勢平均', '居中置，直路走势平均', 'Midfield, kept on evenly']),
    FormattedRunOrder: i % 2 ? '5\u00a05\u00a03' : '12\u00a010\u00a011',
    FormattedLastLoseLength: i % 2 ? '2¼' : '10¾',
    First1HorseID: 90,
    First1HorseName: say(['礁石管家', '礁石管家', 'Reef Butler']),
    Second1HorseID: i + 1,
    Second1HorseName: '',
    Third1HorseID: 91,
    Third1HorseName: say(['羅盤遊俠', '罗盘游侠', 'Compass Ranger']),
    ...(i === 2 && {
      Third2HorseID: 92,
      Third2HorseName: say(['繡線偵探', '绣线侦探', 'Silkthread Sleuth']),
    }),
    FormattedPrevNightWinningOdds: '12',
    FormattedLast5MinWinningOdds: '9.8',
    FormattedWinningOdds: '6.5',
    LastWinningOdds: 65,
    WinningOddsColour: i === 1 ? 2 : 0,
  };
}

/** A jockey's jacket with a sash, as the picture data that a horse's row holds. */
function jacket(ground: string, sash: string): string {
  const canvas = Object.assign(document.createElement('canvas'), { width: 48, height: 48 });
  const pen = canvas.getContext('2d')!;
  pen.fillStyle = ground;
  // The body of this outline runs from x 15 to 33, which is just the width of the sash below.
  pen.fill(new Path2D('M16 5 5 14l5 10 5-3v22h18V21l5 3 5-10L32 5c-3 4-13 4-16 0Z'));
  pen.fillStyle = sash;
  // Painted after the jacket, or the ground colour would cover it.
  pen.fillRect(15, 22, 18, 8);
  // Drops the "data:image/png;base64," in front and keeps the bare base64 text, which itself never
  // holds a comma.
  return canvas.toDataURL('image/png').split(',')[1]!;
}
