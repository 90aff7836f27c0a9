import { ACTIVATION_CODE_WAIT } from '#protocol/accounts';
import { Allowance } from './allowance';

const PAUSE = ACTIVATION_CODE_WAIT * 1000;
/** More than one, so that a stranger who keeps asking for a code does not keep the owner from it. */
const AT_ONE_NUMBER = 5;
/** An office, or all customers of a phone company, may share an address. */
const WITHOUT_PROOF = 30;

/**
 * Who may have a code sent, and where to. Messages cost money and wake people up: a sender may have some thirty under
 * way that nobody has entered yet. Each code that is entered makes room for another, so that real members never wait.
 */
export class MessageLimit {
  private readonly ofBoth: Allowance;
  private readonly ofNumber: Allowance;
  private readonly ofSender: Allowance;

  constructor(now: () => number) {
    this.ofBoth = new Allowance(now, 1, PAUSE);
    this.ofNumber = new Allowance(now, AT_ONE_NUMBER, PAUSE);
    this.ofSender = new Allowance(now, WITHOUT_PROOF, PAUSE);
  }

  /** Milliseconds before the next message, at most those between two codes. */
  waitOf(phone: string, sender: string): number {
    return Math.max(...this.limits(phone, sender).map(([limit, key]) => limit.waitOf(key)));
  }

  count(phone: string, sender: string): void {
    for (const [limit, key] of this.limits(phone, sender)) limit.take(key);
  }

  /** The message was for somebody. */
  proved(sender: string): void {
    this.ofSender.giveBack(sender);
  }

  private limits(phone: string, sender: string): [Allowance, string][] {
    return [
      [this.ofBoth, `${phone} ${sender}`],
      [this.ofNumber, phone],
      [this.ofSender, sender],
    ];
  }
}
