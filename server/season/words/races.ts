/**
 * Turns lines of Chinese and English text into pairs, once, when the module loads. Whoever imports
 * a list therefore gets the very same pair objects each time, which lets `Messages.id` know them
 * by identity instead of by their text. The race names are built from one list of places, while
 * the other lists are written out. Position carries meaning in several of them: a going's place is
 * its code, and the short forms stand at the same index as what they shorten.
 */
type Text = readonly [chinese: string, english: string];

export const texts = (text: string): Text[] =>
  text
    .trim()
    .split('\n')
    .map((line) => {
      // The trim takes off the indentation of the template strings. The separator is a bar with a
      // space on both sides, so commas and spaces within a text do no harm; a line without it
      // would leave the English undefined.
      const [chinese, english] = line.trim().split(' | ');
      return [chinese, english] as const;
    });

/**
 * Not exported: a place added here adds one handicap, one plate and one cup.
 */
const PLACES = texts(`
  白蘭 | White Champaca
  翠嶺 | Jade Ridge
  麻雀 | Sparrow
  石榴 | Pomegranate
  木棉 | Cotton Tree
  海棠 | Begonia
  黃鸝 | Oriole
  茉莉 | Jasmine
  紅荔 | Red Lychee
  桂花 | Osmanthus
  浮標 | Channel Buoy
  纜車 | Cable Car
  舢舨 | Sampan
  風鈴 | Wind Chime
  珊瑚 | Coral
  蓮子 | Lotus Seed
  畫眉 | Thrush
  杜鵑 | Azalea
  涼茶 | Herbal Tea
  石階 | Stone Steps
  晚霞 | Evening Glow
  漁村 | Fishing Village
  琉璃 | Glazed Tile
  相思樹 | Acacia
`);

/**
 * 相思樹 with Acacia becomes 相思樹讓賽 with Acacia Handicap. The order of the places is kept, so one
 * index means the same place here, in `PLATES` and in `CUPS`.
 */
export const HANDICAPS: Text[] = PLACES.map(([chinese, english]) => [
  `${chinese}讓賽`,
  `${english} Handicap`,
]);
export const PLATES: Text[] = PLACES.map(([chinese, english]) => [`${chinese}錦標`, `${english} Plate`]);
export const CUPS: Text[] = PLACES.map(([chinese, english]) => [`${chinese}盃`, `${english} Cup`]);

export const COLOURS = texts('棗 | Bay\n栗 | Chestnut\n深棗 | Dark Bay\n棕 | Brown\n灰 | Grey\n黑 | Black');

/** Name, abbreviation and the number of each country that sends horses. */
export const COUNTRIES = texts(`
  澳洲 | Australia
  紐西蘭 | New Zealand
  愛爾蘭 | Ireland
  英國 | Great Britain
  法國 | France
  美國 | United States
  日本 | Japan
`);
/**
 * Runs parallel to `COUNTRIES`: index 2 is Ireland there and IRE here. A country has to be added
 * or moved in both lists alike.
 */
export const COUNTRIES_SHORT = texts('澳 | AUS\n紐 | NZ\n愛 | IRE\n英 | GB\n法 | FR\n美 | USA\n日 | JPN');

/** From the fastest on, by code. */
export const TURF_GOINGS = texts(`
  快地 | firm
  好地至快地 | good to firm
  好地 | good
  好地至黏地 | good to yielding
  黏地 | yielding
  黏地至軟地 | yielding to soft
  軟地 | soft
  大爛地 | heavy
`);

/**
 * One flat list, not divided by position as `EARLY` and `FINISH` are.
 */
export const START = texts(`
  出閘順利 | Began well
  出閘僅屬一般 | Began only fairly
  出閘笨拙 | Began awkwardly
  出閘慢 | Slow to begin
  出閘快捷 | Jumped smartly
`);
/** From the front of the field to its tail. */
export const EARLY = [
  texts('放頭 | led\n居領放馬外側 | raced outside the leader\n靠欄居前列 | held a handy spot on the rail'),
  texts(
    '留守中間位置 | settled midfield\n居中間沿欄競跑 | midfield on the rail\n三疊競跑 | caught three wide',
  ),
  texts(
    '留守後方 | settled near the rear\n墮居馬群末段 | dropped out towards the tail\n包尾競跑 | raced last',
  ),
];
/** Of the winner, of the placed, and of those in the middle and at the end. */
export const FINISH = [
  texts(`
    直路上拋離對手勝出 | drew clear in the straight
    末段力拒對手 | held on bravely late
    最後百米超前勝出 | got up in the last 100 metres
  `),
  texts(`
    直路上走勢甚佳 | ran on strongly in the straight
    末段追近 | closed off well
    受催策後保持走勢 | kept on under pressure
  `),
  texts(`
    末段無甚進展 | made no impression late
    直路上均速而上 | one-paced in the straight
    直路上一度受困 | short of room early in the straight
  `),
  texts(`
    末段墮退 | gave ground
    轉入直路時已受催策 | under pressure before the home turn
    四百米後乏力 | weakened from the 400 metres
  `),
];

/** The same in a word or two. */
export const EARLY_IN_SHORT = texts('居前列 | Up front\n居中間 | Midfield\n居後列 | Held back');
/**
 * One entry for each group of `FINISH`, in the same order: index 3, "weakened", sums up the
 * phrases of `FINISH[3]`.
 */
export const FINISH_IN_SHORT = texts(
  '勝出 | won\n走勢佳 | ran on well\n無甚進展 | no late gain\n墮退 | weakened',
);

/** What the stewards wrote down; each begins with the horse. */
export const INCIDENTS = texts(`
  出閘時與鄰馬碰撞 | bumped at the start
  早段搶口 | over-raced in the early stages
  走近六百米處時須收慢避開前馬後腳 | had to be steadied off heels near the 600 metres
  全程沒有遮擋 | travelled wide without cover throughout
  在直路上向內斜跑 | hung in over the straight
  賽後獸醫檢查並無發現異樣 | showed no abnormality in a veterinary inspection after the race
  於一千米處被擠迫 | was crowded near the 1000 metres
  甩掉左前蹄鐵 | lost its left front plate
`);

export const INJURIES = texts(`
  左前腿不良於行 | Lame left front leg
  氣管內有血 | Blood in the trachea
  右後腿腫脹 | Swollen right hind leg
  心律不正常 | Irregular heartbeat
  發燒 | Fever
  鼻腔流血 | Bled from the nostrils
`);

export const TRIAL_COMMENTS = texts(`
  走勢輕鬆 | Moved freely
  未受催策下追上 | Closed off without being asked
  末段受催策 | Ridden out late
  早段放頭 | Led early
  留守後方 | Stayed at the back
`);

export const RACE_COMMENTS = texts(`
  多匹前領馬角逐，步速料會偏快，宜留意後上馬。 | Several want the lead, so expect a strong pace and look to the closers.
  檔位至為關鍵，內檔馬可望節省腳程。 | The draw matters here and the inside runners can save ground.
  班次較弱，負頂磅者實力突出。 | A thin field, and the topweight has class on its side.
  初出馬試閘表現不俗，不宜低估。 | The newcomers have trialled well and should not be taken lightly.
`);
