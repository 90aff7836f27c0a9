import { inject, Injectable, NgZone } from '@angular/core';
import { filter, firstValueFrom, skip } from 'rxjs';
import { TIPSTER_ICON_WEB_URL } from '#app/util/constants/web-and-media-addresses';
import { Files } from '#app/platform/storage/files';
import { WebSocketService } from '#app/services/web-socket.service';

const DAY = 24 * 3_600_000;
/** For so long nobody asks again for a picture that could not be had. */
const GIVEN_UP_FOR = 60_000;

/**
 * The tipsters' portraits by file name (`tipsterIconFile`), kept on the device: seen once, they are there without a
 * network.
 */
@Injectable({ providedIn: 'root' })
export class TipsterPictures {
  private readonly files = inject(Files);
  private readonly server = inject(WebSocketService);
  private readonly zone = inject(NgZone);
  /** Addresses of what lies on the device, by file name, good until the app closes. */
  private readonly addresses = new Map<string, string>();
  private readonly asked = new Map<string, Promise<string>>();
  private readonly repaired = new Set<string>();

  /** The address of a picture that was shown before, at once. */
  shown(file: string): string | undefined {
    return this.addresses.get(file);
  }

  /** Never rejects: what cannot be had now comes when the connection is back. Until then the placeholder stands. */
  fetch(file: string): Promise<string> {
    return this.once(file, () => this.fromDevice(file));
  }

  /** For a picture that came and cannot be drawn. There is one repair for each; then the placeholder stays. */
  repair(file: string, broken: string): Promise<string> {
    // Another face with the same picture was first.
    if (this.addresses.get(file) !== broken) return this.fetch(file);
    this.addresses.delete(file);
    this.asked.delete(file);
    const isRepaired = this.repaired.has(file);
    this.repaired.add(file);
    return this.once(file, () => (isRepaired ? Promise.reject() : this.fromServer(file)));
  }

  private once(file: string, read: () => Promise<string>): Promise<string> {
    const asked = this.asked.get(file);
    if (asked) return asked;
    const picture: Promise<string> = this.zone.runOutsideAngular(() =>
      read().then(
        (address) => {
          this.addresses.set(file, address);
          return address;
        },
        async () => {
          const forget = () => this.asked.get(file) === picture && this.asked.delete(file);
          setTimeout(forget, GIVEN_UP_FOR);
          await this.reconnected();
          forget();
          return this.fetch(file);
        },
      ),
    );
    this.asked.set(file, picture);
    return picture;
  }

  private reconnected(): Promise<boolean> {
    return firstValueFrom(this.server.connectionStatusSubject.pipe(skip(1), filter(Boolean)));
  }

  private async fromDevice(file: string): Promise<string> {
    const kept = await this.files.read(pathOf(file)).catch(() => undefined);
    if (!kept) return this.fromServer(file).catch(() => this.fromServer(file));
    // A tipster's new portrait is there the next time.
    if (!(kept instanceof File) || Date.now() - kept.lastModified > DAY) this.download(file).catch(() => {});
    return URL.createObjectURL(kept);
  }

  private async fromServer(file: string): Promise<string> {
    return URL.createObjectURL(await this.download(file));
  }

  /** Anew, whatever lies on the device. What is shown stays until the app closes. */
  async download(file: string): Promise<Blob> {
    const answer = await fetch(TIPSTER_ICON_WEB_URL + file);
    const picture = await answer.blob();
    if (!answer.ok || !picture.size || !picture.type.startsWith('image/'))
      throw new Error(`No picture ${file}`);
    const dated = new File([picture], file, { type: picture.type, lastModified: Date.now() });
    // It shows also where it cannot be kept.
    await this.files.write(pathOf(file), dated).catch((error) => console.error('[TipsterPictures]', error));
    return dated;
  }
}

const pathOf = (file: string) => `tipsters/${file}`;
