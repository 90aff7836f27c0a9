import { Component, inject } from '@angular/core';
import { DomSanitizer, type SafeHtml } from '@angular/platform-browser';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { type FrameMessage } from '#protocol/shows';
import { BasePage } from '#app/baseClasses/base.page';
import { BackButtonComponent } from '#app/components/controls/back-button/back-button.component';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { SocketErrorComponent } from '#app/components/frame/no-connection/no-connection.component';
import { NetworkStatus } from '#app/platform/device/network-status';
import { ShowsOnTheWeb, type WebPage } from '#app/providers/media/shows/shows-on-the-web';
import { FilmsProvider } from '#app/providers/media/films/films';
import { AnalyticsProvider } from '#app/providers/navigation/analytics/analytics';
import { OutsideOpenerProvider } from '#app/providers/navigation/outside-opener/outside-opener';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { AnalyticsBroadcast, ClientDbError, EventTopic } from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';
import { frameDocument } from './frame-document';
import { frameStyles } from './frame-styles';

/**
 * The maker's web page about its programmes. It comes from outside, so it stands in a frame without an origin: no
 * script in it reaches the databases, the sign-in or the app around it. What was tapped there comes as a message.
 */
@Component({
  selector: 'page-broadcast',
  imports: [
    BackButtonComponent,
    IconComponent,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    NotReadComponent,
    SocketErrorComponent,
    TranslatePipe,
  ],
  templateUrl: './shows-on-the-web.page.html',
  styleUrl: './shows-on-the-web.page.scss',
  host: { '(window:message)': 'hear($event)' },
})
export class BroadcastPage extends BasePage {
  protected readonly webPage = inject(ShowsOnTheWeb);
  private readonly sanitizer = inject(DomSanitizer);
  private readonly network = inject(NetworkStatus);
  private readonly films = inject(FilmsProvider);
  private readonly outside = inject(OutsideOpenerProvider);
  private readonly analytics = inject(AnalyticsProvider);
  private readonly socket = inject(WebSocketService);

  protected readonly fetching = new LatestRequest();
  protected isConnected = this.network.isOnline;
  protected sanitizedHtml?: SafeHtml;
  /** What the frame was last filled from. */
  protected content = '';
  private key = newKey();

  constructor() {
    super();
    for (const topic of ['userSettings:changeLanguage', EventTopic.ChangeFontSize] as const)
      this.shown.on(topic, () => this.initializeData());
    this.shown.follow(this.network.changes, (isOnline) => {
      this.isConnected = isOnline;
      if (isOnline && (this.fetching.error || !this.content)) void this.requestBroadcast();
    });
    void this.initializeData();
  }

  /** The page on the device shows at once. After half an hour, or in another language, it is asked for again. */
  async initializeData(): Promise<void> {
    const isLatest = await this.load(() => this.webPage.read());
    if (isLatest && !(this.sanitizedHtml && this.webPage.isFresh)) await this.requestBroadcast();
  }

  /** What is there stays when it fails. */
  async requestBroadcast(): Promise<void> {
    await this.load(() => this.webPage.fetch());
  }

  /** Only our own script in the frame has the key, and it tells nothing but what the user does there. */
  protected hear({ data }: MessageEvent<Partial<FrameMessage> | null>): void {
    if (data?.key !== this.key) return;
    const [title, address] = [data.title, data.address].map((text) => (typeof text === 'string' ? text : ''));
    switch (data.kind) {
      case 'film':
        return void this.handleBroadcastVideo(address!, title!);
      case 'link':
        return void this.outside.open(address!);
      case 'tab':
        return this.analytics.screenView(AnalyticsBroadcast.tabsPrefix.value + title);
      case 'more':
        if (title) this.analytics.screenView(AnalyticsBroadcast.seeMorePrefix.value + title);
        return;
      case 'pull':
        if (!this.fetching.isLoading) void this.requestBroadcast();
        return;
      case 'gone':
        // A form or a script of the page's did it, and the app's policy lets no other site into the frame.
        this.sanitizedHtml = undefined;
    }
  }

  private async handleBroadcastVideo(address: string, title: string): Promise<void> {
    if (title) this.analytics.screenView(AnalyticsBroadcast.playVideoPrefix.value + title);
    const isFilm = this.films.canPlay(address);
    if (isFilm ? await this.films.play(address, title) : this.outside.open(address)) return;
    const line = `[Broadcast] Error processing broadcast video: ${address}`;
    await this.socket.systemLog(Constants.BROADCAST_ERROR_CODE, line, ClientDbError.RuntimeError);
  }

  private load(read: () => Promise<WebPage | null>): Promise<boolean> {
    return this.fetching.run(
      async () => ({ page: await read(), styles: await frameStyles() }),
      ({ page, styles }) => {
        if (!page) return;
        const content = page.address + styles + page.html;
        // The same once more would only take the reader back to its top.
        if (this.sanitizedHtml && content === this.content) return;
        this.content = content;
        this.key = newKey();
        const shown = frameDocument(page.html, page.address, styles, this.key);
        this.sanitizedHtml = this.sanitizer.bypassSecurityTrustHtml(shown);
      },
    );
  }
}

const newKey = () => String(crypto.getRandomValues(new Uint32Array(4)));
