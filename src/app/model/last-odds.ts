import { OddsChangeType } from '#app/util/enums/odds';
import { formatBetMoney } from '#app/util/helpers/bet-money';
import { toRaceDate } from '#app/util/helpers/clock';
import { convertOddsTruncate } from '#app/util/helpers/odds';

interface Runner {
  HorseName?: string;
}

/**
 * One line of a pool's odds: a runner or a pair with its odds, how they moved and what was bet, and the texts to show.
 * Odds are tenths, moves percent, and bet money thousands of dollars, shown in ten-thousands.
 */
export class LastOdds {
  oddChangeType: OddsChangeType;
  scratched: boolean;
  isOddsOnRaceDay = false;

  // Set with the time.
  timeFormatted?: string;
  time24Formatted?: string;
  dateFormatted?: string;
  /** Year, day, month: the order that its readers take it apart in. */
  fullDateFormatted?: string;

  // Set by `process`.
  oddFormatted?: string;
  prevOddFormatted?: string;
  tenMinOddFormatted?: string;
  displayBetMoney?: string;
  displayBetMoneyNumber?: number;
  displayTenMinBetMoney?: string;
  displayTenMinBetMoneyNumber?: number;
  displayOddChange?: number;
  displayTenMinOddChange?: number;
  horseNum1?: string;
  horseNum2?: string;

  // Set by `getName` and `setQuitHorse`.
  horseName1?: string;
  horseName2?: string;
  quitHorseName?: string;
  quitHorseNum?: string;

  // The move to show, the one of two or of ten minutes.
  displayRealOddChange?: number;
  realOddChange?: number;
  realPrevOdd?: number;
  realPrevOddFormatted?: string;
  upDownType?: OddsChangeType;
  realBetMoney?: string;
  realBetMoneyNumber?: number;

  constructor(
    /** A runner's number, or two with a hyphen between. */
    public horse: number | string,
    public odd: number,
    public oddChange: number,
    public prevOdd: number,
    public colour: OddsChangeType,
    public betMoney: number,
    public time = 0,
    public poolType = -1,
    public betMoneyChanged = 1,
    public tenMinBetMoney = 0,
    public tenMinOdd = 0,
    public tenMinOddChange = 0,
    public prevColor: OddsChangeType = OddsChangeType.Normal,
    public tenMinColor: OddsChangeType = OddsChangeType.Normal,
  ) {
    this.oddChangeType = colour;
    this.scratched = colour === OddsChangeType.Scratched;
    this.betMoney = Math.max(0, betMoney);
    this.tenMinBetMoney = Math.max(0, tenMinBetMoney);
    if (time !== 0) this.setDateTime(time);
  }

  /** Odds move on Hong Kong's clock, like the races that they belong to. */
  setDateTime(milliseconds: number): void {
    const date = toRaceDate(milliseconds);
    const [hour, minutes] = [date.getHours(), String(date.getMinutes()).padStart(2, '0')];
    const [day, month] = [date.getDate(), date.getMonth() + 1];
    this.timeFormatted = `${hour % 12 || 12}:${minutes}${hour < 12 ? 'am' : 'pm'}`;
    this.time24Formatted = `${hour}:${minutes}`;
    this.dateFormatted = `${day}/${month}`;
    this.fullDateFormatted = `${date.getFullYear()}-${day}-${month}`;
  }

  checkScratched(): void {
    if (this.odd > 0) return;
    this.colour = this.oddChangeType = OddsChangeType.Scratched;
    this.scratched = true;
  }

  /** Prepares all texts. */
  process(): void {
    this.toActualOdd();
    this.formatBetMoney();
    this.displayOddChange = Math.abs(this.oddChange);
    this.displayTenMinOddChange = Math.abs(this.tenMinOddChange);
    const horse = String(this.horse);
    const hyphen = horse.indexOf('-');
    this.horseNum1 = hyphen < 0 ? horse : horse.slice(0, hyphen);
    this.horseNum2 = hyphen < 0 ? undefined : horse.slice(hyphen + 1);
    this.findRealOdd();
  }

  toActualOdd(): void {
    this.oddFormatted = oddsText(this.odd);
    this.prevOddFormatted = oddsText(this.prevOdd);
    if (this.tenMinOdd !== 0) this.tenMinOddFormatted = oddsText(this.tenMinOdd);
  }

  formatBetMoney(): void {
    const money = moneyText(this.betMoney);
    const tenMinMoney = moneyText(this.tenMinBetMoney);
    this.displayBetMoney = money.text;
    this.displayBetMoneyNumber = money.number;
    this.displayTenMinBetMoney = tenMinMoney.text;
    this.displayTenMinBetMoneyNumber = tenMinMoney.number;
  }

  /** Of the two moves the more notable one is shown, and of two alike the larger fall. */
  findRealOdd(): void {
    const isLargerFall = this.tenMinColor === this.prevColor && this.oddChange > this.tenMinOddChange;
    if (this.tenMinOdd > 0 && (this.tenMinColor > this.prevColor || isLargerFall)) {
      this.displayRealOddChange = this.displayTenMinOddChange;
      this.realOddChange = this.tenMinOddChange;
      this.realPrevOdd = this.tenMinOdd;
      this.realPrevOddFormatted = this.tenMinOddFormatted;
      this.upDownType = this.tenMinColor;
      this.realBetMoney = this.displayTenMinBetMoney;
      this.realBetMoneyNumber = this.displayTenMinBetMoneyNumber;
    } else {
      this.displayRealOddChange = this.displayOddChange;
      this.realOddChange = this.oddChange;
      this.realPrevOdd = this.prevOdd;
      this.realPrevOddFormatted = this.prevOddFormatted;
      this.upDownType = this.prevColor;
      this.realBetMoney = this.displayBetMoney;
      this.realBetMoneyNumber = this.displayBetMoneyNumber;
    }
  }

  /** Takes the names from the race's runners, which stand in the order of their numbers. */
  getName(horses?: readonly Runner[] | null): void {
    const [first, second] = [this.runner(horses, this.horseNum1), this.runner(horses, this.horseNum2)];
    if (!first) return;
    this.horseName1 = first.HorseName;
    if (second) this.horseName2 = second.HorseName;
  }

  /** Names the withdrawn runner of a pair, the second if both are. */
  setQuitHorse(winList?: readonly LastOdds[] | null): void {
    const [first, second] = [this.runner(winList, this.horseNum1), this.runner(winList, this.horseNum2)];
    if (!first || !second) return;
    if (first.odd <= 0) [this.quitHorseName, this.quitHorseNum] = [this.horseName1, this.horseNum1];
    if (second.odd <= 0) [this.quitHorseName, this.quitHorseNum] = [this.horseName2, this.horseNum2];
  }

  private runner<T>(list: readonly T[] | null | undefined, horseNum?: string): T | undefined {
    return list?.[Number(horseNum) - 1];
  }
}

function inTenThousands(thousands: number): { text: string; number: number } {
  const text = formatBetMoney(thousands, 'thousands');
  return { text, number: Number(text) };
}

// A frame makes hundreds of lines with few different numbers, and writing numbers is most of the work.
const ROOM = 0x8000;
const oddsText = remembered(convertOddsTruncate);
const moneyText = remembered(inTenThousands);

function remembered<T>(write: (value: number) => T): (value: number) => T {
  // Made with the first number: a start of the app has none to write.
  let written: (T | undefined)[] | undefined;
  return (value) => {
    if (!(value >= 0 && value < ROOM)) return write(value);
    written ??= new Array<T | undefined>(ROOM).fill(undefined);
    return (written[value] ??= write(value));
  };
}
