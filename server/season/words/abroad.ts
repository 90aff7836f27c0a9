/*
 * Names and money for racing outside Hong Kong: courses with a currency and rate, race titles,
 * goings, riders and rival horses. The bilingual lists are strings that `texts` parses, with
 * Chinese before the bar and English behind it.
 */
import { texts } from './races';

/** In the order of the countries that horses come from. */
export const ABROAD = [
  { courses: texts('柳溪 | Willow Creek\n鹽湖 | Salt Lake Park'), currency: 'AUD', rate: 5.1 },
  { courses: texts('長白雲 | Long Cloud\n蕨谷 | Fern Valley'), currency: 'NZD', rate: 4.7 },
  { courses: texts('泥炭原 | Peat Moor\n石牆鎮 | Drystone'), currency: 'EUR', rate: 8.4 },
  { courses: texts('白堊崗 | Chalk Down\n磨坊草地 | Mill Meadow'), currency: 'GBP', rate: 9.9 },
  { courses: texts('榛林 | Bois du Noisetier'), currency: 'EUR', rate: 8.4 },
  { courses: texts('棉白楊 | Cottonwood Flats'), currency: 'USD', rate: 7.8 },
  { courses: texts('鷺沼 | Heron Marsh'), currency: 'JPY', rate: 0.05 },
];
export const RACES_ABROAD = texts(`
  未勝馬賽 | Maiden Plate
  六十四分讓賽 | Benchmark 64
  新馬錦標 | Novice Stakes
  定磅賽 | Conditions Race
`);
/** As short as on the cards. */
export const GOINGS_ABROAD = texts('好 | G\n軟 | S\n好軟 | GS\n快 | F');

/**
 * Plain strings without a Chinese form, unlike the lists above.
 */
export const RIDERS = ['T. Ashdown', 'M. Corvale', 'J. Pellow', 'S. Marchbank', 'K. Dunmore'];
export const RIVALS = [
  'Harbour Quill',
  'Copper Thimble',
  'Late Postcard',
  'Velvet Anchor',
  'Northern Teacake',
  'Plum Orchard',
];
