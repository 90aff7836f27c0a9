/*
 * A form over the server address, the debug log, the pause of new race cards and a switch for
 * showing the stuck start. The fields start from the values in force and are only copies: nothing
 * changes until submit has found host and port valid. It then stores everything and closes the
 * dialog with the last switch as its result.
 */
import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { CloseNavModalButtonComponent } from '#app/components/controls/close-nav-modal-button/close-nav-modal-button.component';
import { TextFieldComponent } from '#app/components/controls/text-field/text-field.component';
import { ToggleSwitchComponent } from '#app/components/controls/toggle-switch/toggle-switch.component';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { LoggingService } from '#app/services/log-file.service';
import { Constants } from '#app/util/constants';
import { FbConfig } from '#app/util/constants/build-settings';
import { ChosenServer, isHost, isPort } from './chosen-server';

/** For those who look after the app: which server it talks to, and what it tells that server. */
@Component({
  selector: 'page-server-options',
  imports: [
    CloseNavModalButtonComponent,
    FormsModule,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    TextFieldComponent,
    ToggleSwitchComponent,
    TranslatePipe,
  ],
  templateUrl: './server-settings.page.html',
  styleUrl: './server-settings.page.scss',
})
export class ServerOptionsPage extends BasePage {
  private readonly dialog = inject(OpenModal);
  private readonly storage = inject(CustomStorageProvider);
  private readonly logging = inject(LoggingService);
  private readonly server = inject(ChosenServer);

  readonly hosts = FbConfig.SERVER_OPTIONS;
  serverProtocol = FbConfig.selectedProtocol;
  serverHost = FbConfig.selectedHost;
  /**
   * Made a text because submit trims it and isPort tests it digit by digit.
   */
  serverPort = String(FbConfig.selectedPort);
  enableDebugLogger = this.logging.enableLogging;
  /** Whether new race cards wait until the user asks for them. */
  currentStorageValue = this.storage.get(Constants.STORAGE_KEY_PAUSE_DB_SYNC) === true;
  /**
   * Not stored: it goes back through the dialog's result, and AppLogoComponent acts on it.
   */
  triggerStuckLoginPrompt = false;

  /** Keys of the texts that say what is wrong. */
  hostError = '';
  portError = '';

  submit(): void {
    const [host, port] = [this.serverHost.trim(), this.serverPort.trim()];
    // Both fields are checked before the return, so two mistakes show together, and a corrected
    // field loses its old message.
    this.hostError = isHost(host) ? '' : 'serverHostWrong';
    this.portError = isPort(port) ? '' : 'serverPortWrong';
    if (this.hostError || this.portError) return;
    // Takes effect at once as well as after a restart, since keep writes the choice to storage and
    // to FbConfig. The trimmed values are kept, not the typed ones.
    this.server.keep({ protocol: this.serverProtocol, host, port });
    this.logging.enableLogging = this.enableDebugLogger;
    this.storage.set(Constants.STORAGE_KEY_PAUSE_DB_SYNC, this.currentStorageValue);
    void this.dialog.close({ triggerStuckLoginPrompt: this.triggerStuckLoginPrompt });
  }
}
