import { inject, Injectable, NgZone } from '@angular/core';
import { filter, firstValueFrom, skip } from 'rxjs';
import { tipsterIconFile } from '#protocol/downloads';
import { TIPSTER_ICON_WEB_URL } from '#app/util/constants/web-and-media-addresses';
import { Files } from '#app/platform/storage/files';
import { WebSocketService } from '#app/services/web-socket.service';

const DAY = 24 * 3_600_000;
/** For so long nobody asks again for a picture that could not be had. */
const GIVEN_UP_FOR = 60_000;

/** The tipsters' portraits, kept on the device: seen once, they are there without a network. */
@Injectable({ providedIn: 'root' })
export class TipsterPictures {
  private readonly files = inject(Files);
  private readonly server = inject(WebSocketService);
  private readonly zone = inject(NgZone);
  /** Addresses of what lies on the device, by tipster, good until the app closes. */
  private readonly addresses = new Map<number, string>();
  private readonly asked = new Map<number, Promise<string>>();
  private readonly repaired = new Set<number>();

  /** The address of a picture that was shown before, at once. */
  shown(tipsterId: number): string | undefined {
    return this.addresses.get(tipsterId);
  }

  /** Never rejects: what cannot be had now comes when the connection is back. Until then the placeholder stands. */
  fetch(tipsterId: number): Promise<string> {
    return this.once(tipsterId, () => this.fromDevice(tipsterId));
  }

  /** For a picture that came and cannot be drawn. There is one repair for each; then the placeholder stays. */
  repair(tipsterId: number, broken: string): Promise<string> {
    // Another face of the same tipster was first.
    if (this.addresses.get(tipsterId) !== broken) return this.fetch(tipsterId);
    this.addresses.delete(tipsterId);
    this.asked.delete(tipsterId);
    const isRepaired = this.repaired.has(tipsterId);
    this.repaired.add(tipsterId);
    return this.once(tipsterId, () => (isRepaired ? Promise.reject() : this.fromServer(tipsterId)));
  }

  private once(tipsterId: number, read: () => Promise<string>): Promise<string> {
    const asked = this.asked.get(tipsterId);
    if (asked) return asked;
    const picture: Promise<string> = this.zone.runOutsideAngular(() =>
      read().then(
        (address) => {
          this.addresses.set(tipsterId, address);
          return address;
        },
        async () => {
          const forget = () => this.asked.get(tipsterId) === picture && this.asked.delete(tipsterId);
          setTimeout(forget, GIVEN_UP_FOR);
          await this.reconnected();
          forget();
          return this.fetch(tipsterId);
        },
      ),
    );
    this.asked.set(tipsterId, picture);
    return picture;
  }

  private reconnected(): Promise<boolean> {
    return firstValueFrom(this.server.connectionStatusSubject.pipe(skip(1), filter(Boolean)));
  }

  private async fromDevice(tipsterId: number): Promise<string> {
    const kept = await this.files.read(pathOf(tipsterId)).catch(() => undefined);
    if (!kept) return this.fromServer(tipsterId).catch(() => this.fromServer(tipsterId));
    // A tipster's new portrait is there the next time.
    if (!(kept instanceof File) || Date.now() - kept.lastModified > DAY)
      this.download(tipsterId).catch(() => {});
    return URL.createObjectURL(kept);
  }

  private async fromServer(tipsterId: number): Promise<string> {
    return URL.createObjectURL(await this.download(tipsterId));
  }

  private async download(tipsterId: number): Promise<Blob> {
    const name = tipsterIconFile(tipsterId);
    const answer = await fetch(TIPSTER_ICON_WEB_URL + name);
    const picture = await answer.blob();
    if (!answer.ok || !picture.size || !picture.type.startsWith('image/'))
      throw new Error(`No picture of tipster ${tipsterId}`);
    const file = new File([picture], name, { type: picture.type, lastModified: Date.now() });
    // It shows also where it cannot be kept.
    await this.files
      .write(pathOf(tipsterId), file)
      .catch((error) => console.error('[TipsterPictures]', error));
    return file;
  }
}

const pathOf = (tipsterId: number) => `tipsters/${tipsterIconFile(tipsterId)}`;
