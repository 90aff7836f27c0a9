import type { Locator, Page } from 'playwright-core';
import { control } from './control';

/** The account pages in English, on a phone or a tablet. */
export class AccountPages {
  constructor(private readonly page: Page) {}

  /** The page on screen; those below it are kept alive, but out of sight. */
  get top(): Locator {
    return this.page.locator('ion-router-outlet .ion-page:not(.ion-page-hidden, .ion-page-invisible)').last();
  }

  get countries(): Locator {
    return this.top.locator('country-code-list option');
  }

  /** Waits until the page with this title has come in. */
  async see(title: string): Promise<void> {
    await this.top.locator('ion-title', { hasText: title }).waitFor();
  }

  async fill(field: string, text: string): Promise<void> {
    await this.top.getByLabel(field, { exact: true }).fill(text);
  }

  async tap(name: string): Promise<void> {
    await this.top.getByRole('button', { name, exact: true }).click();
  }

  async tick(name: string): Promise<void> {
    await this.top.getByRole('checkbox', { name }).click();
  }

  async signIn(phoneNumber: string, password: string): Promise<void> {
    await this.fill('Mobile number', phoneNumber);
    await this.fill('Password', password);
    await this.tap('Sign in');
  }

  /** What the alert says; it is closed with its button. */
  async alert(): Promise<string> {
    const alert = this.page.locator('ion-alert');
    await alert.getByRole('button').waitFor();
    const text = await alert.innerText();
    await alert.getByRole('button').click();
    await alert.waitFor({ state: 'detached' });
    return text;
  }

  async arriveAtRaces(): Promise<void> {
    await this.page.waitForURL('**/race-cards');
  }
}

/** The code of the last message to this number, and the link beside it. */
export async function lastMessage(phone: string): Promise<{ code: string; link: string }> {
  const messages = await control<{ to: string; text: string }[]>('outbox');
  const { text } = messages.find(({ to }) => to === phone)!;
  return { code: /\b\d{6}\b/.exec(text)![0], link: /https?:\S+/.exec(text)?.[0] ?? '' };
}
