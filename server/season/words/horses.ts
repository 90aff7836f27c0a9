/** Horse names: two halves that a Hong Kong owner might put together, and some short ones. All invented. */
type Word = readonly [chinese: string, english: string];

/**
 * The separator takes in the white space around a comma, so a line break after one makes no empty
 * entry. The last entry must have no comma behind it.
 */
const words = (text: string): Word[] =>
  text
    .trim()
    .split(/\s*,\s*/)
    .map((entry) => {
      // The first space ends the Chinese; what follows is joined again, so "瓦簷 Tile Roof" keeps
      // both English words.
      const [chinese, ...english] = entry.split(' ');
      return [chinese, english.join(' ')] as const;
    });

/**
 * Joined with every word of SECOND, then cut by length: "Oil Umbrella Whirl" has 18 characters and
 * stays, "Oil Umbrella Dancer" has 19 and goes. A word added at the end lengthens the list of
 * names without moving the earlier ones.
 */
const FIRST = words(`
  石澗 Stonebrook, 竹橋 Canebridge, 霧笛 Foghorn, 燈芯 Lampwick, 松脂 Rosin, 瓦簷 Tile Roof, 墨硯 Inkstone,
  紙鷂 Paper Kite, 帆影 Sailshade, 鹽田 Saltpan, 渡頭 Old Ferry, 潮間 Tidemark, 麥浪 Wheatwave, 柚香 Pomelo,
  榕蔭 Banyan, 礁石 Reefstone, 陶哨 Claypipe, 銀杏 Ginkgo, 黛山 Slatehill, 楓林 Maplewood, 晨鐘 Dawnbell,
  暮鼓 Duskdrum, 藍染 Indigo, 繡線 Silkthread, 木屐 Wooden Clog, 驟雨 Cloudburst, 彩磚 Mosaic, 鐘樓 Clocktower,
  漁火 Fisherlamp, 蔗園 Canefield, 磁針 Lodestone, 羅盤 Compass, 滑輪 Pulley, 齒輪 Cogwheel, 郵差 Postman,
  船塢 Dockyard, 山徑 Hilltrail, 茶壺 Teapot, 鵝卵 Pebble, 沙洲 Sandbar, 螢石 Fluorite, 水車 Watermill,
  蜜柑 Tangerine, 蘆葦 Reedbank, 冬青 Hollybush, 紫藤 Wisteria, 蜻蜓 Dragonfly, 翠鳥 Kingfisher, 松鼠 Squirrel,
  算盤 Abacus, 月台 Platform, 毛筆 Brushpen, 棋盤 Chessboard, 風車 Windmill, 貝殼 Seashell, 苔階 Mossy Step,
  油傘 Oil Umbrella, 銅壺 Copper Pot, 鉛筆 Pencil, 蠟染 Batik
`);

/**
 * A word added here lands behind each first half that it fits, and so moves the names after it.
 */
const SECOND = words(`
  快腿 Fleetfoot, 旋風 Whirl, 信使 Courier, 舞步 Footwork, 笑聲 Laughter, 行者 Rambler, 好手 Old Hand,
  遊俠 Ranger, 福將 Mascot, 輕騎 Trooper, 加鞭 Hurry Up, 逍遙 At Ease, 妙計 Bright Idea, 揚帆 Ahoy,
  起舞 Dancer, 衝線 Finisher, 呼嘯 Whoosh, 歡歌 Singalong, 神氣 Swagger, 大步 Big Stride, 有餘 Plenty,
  頑童 Rascal, 管家 Butler, 船長 Skipper, 學士 Scholar, 老友 Old Pal, 鬥士 Scrapper, 掌櫃 Shopkeeper,
  鼓手 Drummer, 詩人 Poet, 棋手 Tactician, 畫師 Painter, 探險 Explorer, 伯爵 Earl, 鄰居 Neighbour, 偵探 Sleuth
`);

/**
 * These open the list of names and skip the length filter, so the limit of eighteen has to be kept
 * by hand.
 */
const SHORT = words(`
  墨詩 Inkverse, 榕笑 Banyanjoy, 鷂飛 Kitewing, 潮歌 Tidesong, 磚彩 Tilehue, 松濤浪 Pinewash, 礁舞 Reefdance,
  杏步 Ginkgostep, 竹信 Canepost, 鹽花開 Saltbloom, 葦聲 Reedsound, 帆笑 Sailgrin, 蔗甜 Canesweet,
  驛燈 Posthouse, 轆轤 Windlass, 風鈿 Galepin, 霧橋 Fogbridge, 螢渡 Glowferry, 楓哨 Maplepipe, 鐘擺仔 Tickertock
`);

/** Every name there is, each once. English ones keep within the eighteen characters that a register allows. */
export const HORSE_NAMES: Word[] = [
  ...SHORT,
  ...FIRST.flatMap(([first, one]) =>
    SECOND.map(([second, two]) => [first + second, `${one} ${two}`] as const).filter(
      ([, english]) => english.length <= 18,
    ),
  ),
];

/**
 * Twenty of these with sixteen second halves make 320 names. No length filter applies:
 * "Fiddlestring Heirloom", with 21 characters, stays.
 */
const ANCESTOR_FIRST = words(`
  古堡 Castle, 遠岸 Farshore, 銀鈴 Silverbell, 荒原 Moorland, 橡實 Acorn, 雪松 Cedar, 赤道 Equator, 北風 Northwind,
  燧石 Flintlock, 琴弦 Fiddlestring, 麥酒 Barleywine, 金雀 Goldfinch, 雷暴 Thunderhead, 草甸 Meadow, 石楠 Heather,
  石英 Quartz, 渡鴉 Raven, 鵝毛 Quill, 壁爐 Hearth, 教堂 Chapel
`);
/**
 * None of these words is in SECOND, which keeps an ancestor from sharing its full name with a
 * runner.
 */
const ANCESTOR_SECOND = words(`
  領主 Laird, 傳說 Fable, 樂章 Sonata, 誓言 Pledge, 火花 Spark, 使節 Envoy, 漫步 Stroll, 序曲 Overture, 寶劍 Sabre,
  印記 Signet, 遺產 Heirloom, 隱士 Hermit, 之謎 Riddle, 渡口 Crossing, 假日 Holiday, 低語 Whisper
`);

/** Sires and dams abroad; never the name of a runner. */
export const ANCESTOR_NAMES: Word[] = ANCESTOR_FIRST.flatMap(([first, one]) =>
  ANCESTOR_SECOND.map(([second, two]) => [first + second, `${one} ${two}`] as const),
);
