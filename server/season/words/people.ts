/** Riders, trainers and owners. All invented. */
export interface Person {
  chinese: string;
  english: string;
  /** The one character of the Chinese name that stands for it where space is short. */
  short: string;
  /** Better than the rest by so many pounds. */
  skill: number;
  /** Pounds an apprentice may claim. */
  allowance: number;
}

const people = (text: string): Person[] =>
  text
    .trim()
    .split('\n')
    .map((line) => {
      const [chinese, short, skill, allowance, ...english] = line.trim().split(' ');
      return {
        chinese,
        short,
        skill: Number(skill),
        allowance: Number(allowance),
        english: english.join(' '),
      };
    });

export const JOCKEYS = people(`
  祈樂賢 祈 3.6 0 B Callowhill
  貝華禮 貝 3.1 0 L Peverell
  雲達力 雲 2.4 0 P Vantreight
  馬卓圖 圖 1.9 0 D Marchetto
  區浚謙 區 1.7 0 C H Au
  柯思達 達 1.3 0 S Ostrander
  岑樂朗 岑 1.2 0 L L Sham
  杜飛尼 杜 0.9 0 N Dufresnel
  夏福臣 夏 0.7 0 T Halvorsen
  甄卓行 甄 0.5 0 C H Yan
  歐德禾 禾 0.4 0 J Aldworth
  龐竣言 龐 0.2 0 C Y Pong
  譚寶年 譚 0.1 0 E Tamborini
  柯嘉駿 柯 -0.1 0 K C Or
  費斯利 費 -0.2 0 T Featherstonley
  薛以恆 薛 -0.4 0 Y H Sit
  戚朗軒 戚 -0.5 0 L H Chik
  祁駿鋒 祁 -0.7 0 C F Ki
  倫澤文 倫 -0.9 2 C M Lun
  屈允曦 屈 -1.0 3 W H Wat
  簡頌恩 簡 -1.2 5 C Y Kan
  冼子晞 冼 -1.4 5 T H Sin
  翟嵐嵐 嵐 -1.6 7 L L Chak
  幸柏澄 幸 -1.9 10 P C Hang
  卓林德 卓 -0.8 0 G Trolund
`);

/** Jockeys who may not ride today, and so are in no race. One is called by a character that is in his name twice. */
export const SUSPENDED = people(`
  高志高 高 0.8 0 C K Ko
  秦國棟 秦 -0.6 0 K T Chun
  溫德禮 禮 1.1 0 M Wendrake
`);

export const TRAINERS = people(`
  高達普 高 1.6 0 R Coltharp
  湛國樑 湛 1.3 0 K L Cham
  梅利登 梅 1.1 0 W Merriden
  辛兆銘 辛 0.9 0 S M San
  杜立華 杜 0.8 0 G Tolliver
  秦啟華 秦 0.6 0 K W Chun
  史丹浩 史 0.5 0 P Stanhoe
  談世昌 談 0.4 0 S C Tam
  費輝達 費 0.3 0 J Verrinder
  麥紹基 麥 0.2 0 S K Mak
  歐陽振邦 歐 0.1 0 C P Au Yeung
  卜家豪 卜 0 0 A Brockhurst
  溫耀庭 溫 -0.1 0 Y T Wan
  鄺偉堂 鄺 -0.2 0 W T Kwong
  連奎 連 -0.3 0 S Lindqvall
  單仲賢 單 -0.4 0 C Y Sin
  幸志雄 幸 -0.5 0 C H Hang
  利德誠 利 -0.6 0 T S Lei
  祝永年 祝 -0.8 0 W N Chuk
  甘沛霖 甘 -0.9 0 P L Kam
  尹浩然 尹 -1.1 0 H Y Wan
  符大文 符 -1.3 0 T M Foo
`);

const SURNAMES =
  '區 Au,岑 Sham,冼 Sin,龐 Pong,翟 Chak,甄 Yan,戚 Chik,薛 Sit,柯 Or,屈 Wat,祁 Ki,倫 Lun,簡 Kan,湛 Cham,辛 San,秦 Chun,談 Tam,麥 Mak,溫 Wan,鄺 Kwong,符 Foo,尹 Wan,甘 Kam,祝 Chuk'.split(
    ',',
  );
const GIVEN =
  '國棟 Kwok Tung,美玲 Mei Ling,志遠 Chi Yuen,惠芳 Wai Fong,永康 Wing Hong,詠詩 Wing Sze,文傑 Man Kit,淑儀 Shuk Yee,家明 Ka Ming,麗珍 Lai Chun,德權 Tak Kuen,嘉欣 Ka Yan,浩賢 Ho Yin,秀蘭 Sau Lan,偉倫 Wai Lun,慧敏 Wai Man'.split(
    ',',
  );

/** Private persons who own horses, alone or in a syndicate. */
export const OWNERS: [chinese: string, english: string][] = SURNAMES.flatMap((surname) =>
  GIVEN.map((given): [string, string] => {
    const [[family, familyName], [first, ...firstName]] = [surname.split(' '), given.split(' ')];
    return [family + first, `${familyName} ${firstName.join(' ')}`];
  }),
);

/** Private owners and syndicates that have horses. */
export const OWNER_COUNT = 380;

export const SYNDICATES =
  '涼亭團體 Pavilion Syndicate,早茶團體 Morning Tea Syndicate,長堤團體 Long Causeway Syndicate,同窗團體 Old Classmates Syndicate,山行團體 Hill Walkers Syndicate,夜校團體 Night School Syndicate,燈謎團體 Lantern Riddle Syndicate,合唱團體 Choir Syndicate,棋友團體 Chess Friends Syndicate,單車團體 Bicycle Syndicate'
    .split(',')
    .map((entry): [string, string] => {
      const [chinese, ...english] = entry.split(' ');
      return [chinese, english.join(' ')];
    });
