import { Component, inject, signal, type OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { ACCOUNT_CALLS, type LogonReply } from '#protocol/accounts';
import { CODES, WS_CODES_KEY_MAP } from '#protocol/commands';
import { RACING_FILE } from '#protocol/schema/index';
import { DeviceFacts } from '../../platform/device/device-facts';
import { SqliteBridge } from '../../platform/sqlite/sqlite.types';
import { CustomStorageProvider } from '../../providers/custom-storage/custom-storage';
import { RacingFileProvider } from '../../providers/racing-file/racing-file';
import { Constants } from '../../util/constants';
import { Util } from '../../util/util';

type Step = 'loading' | 'signIn' | 'downloading' | 'open' | 'failed';

/** Brings the racing data onto the device, once, and opens it. */
@Component({
  selector: 'app-start-up',
  imports: [IonContent, TranslatePipe],
  templateUrl: './start-up.page.html',
  styleUrl: './start-up.page.scss',
})
export class StartUpPage implements OnInit {
  private readonly bridge = inject(SqliteBridge);
  private readonly facts = inject(DeviceFacts);
  private readonly racingFile = inject(RacingFileProvider);
  private readonly storage = inject(CustomStorageProvider);

  readonly step = signal<Step>('loading');
  readonly percent = signal(0);
  readonly races = signal(0);

  ngOnInit(): void {
    void this.start();
  }

  async start(): Promise<void> {
    this.step.set('loading');
    try {
      if (!(await this.racingFile.exists())) {
        if (!this.storage.get(Constants.STORAGE_KEY_WEB_SECRET)) return this.step.set('signIn');
        this.step.set('downloading');
        await this.racingFile.download({
          onProgress: (loaded, total = loaded) => this.percent.set(Math.floor((loaded / total) * 100)),
        });
      }
      const racing = await this.bridge.open({ name: RACING_FILE });
      const { rows } = await racing.executeSql('SELECT count(*) AS Races FROM Race');
      this.races.set(rows.item(0)['Races']);
      this.step.set('open');
    } catch (error) {
      console.error('[StartUpPage.start]', error);
      this.step.set('failed');
    }
  }

  async signIn(mobileNumber: string, password: string): Promise<void> {
    const { path, command } = ACCOUNT_CALLS.logon;
    const fields = {
      mobileNumber,
      password,
      version: this.facts.appVersion,
      device: this.facts.platform,
      code: '1',
    };
    const body = {
      BackendEvent: { [WS_CODES_KEY_MAP[CODES[command]]]: fields, command: CODES[command], seq: 1 },
    };
    try {
      const answer = await fetch(Util.getIadsBaseUrl() + path, {
        method: 'POST',
        body: JSON.stringify(body),
      });
      const { result, id, webSecret } = (await answer.json()) as LogonReply;
      if (!result) return this.step.set('failed');
      this.storage.set(Constants.STORAGE_KEY_USER_ID, id);
      this.storage.set(Constants.STORAGE_KEY_WEB_SECRET, webSecret);
    } catch (error) {
      console.error('[StartUpPage.signIn]', error);
      return this.step.set('failed');
    }
    await this.start();
  }
}
