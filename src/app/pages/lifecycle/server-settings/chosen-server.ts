import { inject, Injectable } from '@angular/core';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Constants } from '#app/util/constants';
import { FbConfig } from '#app/util/constants/build-settings';

interface Server {
  protocol: string;
  host: string;
  port: string;
}

/** The server that a tester has chosen, also after a restart. Without a choice, it is the one that delivered the app. */
@Injectable({ providedIn: 'root' })
export class ChosenServer {
  private readonly storage = inject(CustomStorageProvider);

  /** The root component calls it before the app asks any server. */
  apply(): void {
    const server = this.storage.get<Server>(Constants.STORAGE_KEY_CHOSEN_SERVER);
    if (server) this.use(server);
  }

  keep(server: Server): void {
    this.storage.set(Constants.STORAGE_KEY_CHOSEN_SERVER, server);
    this.use(server);
  }

  private use({ protocol, host, port }: Server): void {
    FbConfig.selectedProtocol = protocol;
    FbConfig.selectedHost = host;
    FbConfig.selectedPort = port;
  }
}

/** A name or an address alone: with a path, a port or a user in it, every address that is built from it would be wrong. */
export function isHost(text: string): boolean {
  try {
    return !!text && new URL(`http://${text}`).hostname === text.toLowerCase();
  } catch {
    return false;
  }
}

export function isPort(text: string): boolean {
  return /^\d{1,5}$/.test(text) && Number(text) > 0 && Number(text) < 65_536;
}
