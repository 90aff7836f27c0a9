import { inject, Injectable } from '@angular/core';
import { MenuController } from '#app/platform/kit';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { StacksRoute } from '#app/util/enums/index';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { ClosedAccount } from '#app/providers/data/user-data/closed-account/closed-account';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { Question } from '#app/providers/notices/question/question';
import { WebSocketService } from '#app/services/web-socket.service';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';

/** Leads out of the account, by the user's wish or the server's. What a sign-out takes away goes on the start-up page. */
@Injectable({ providedIn: 'root' })
export class SignOutProvider {
  private readonly alerts = inject(AlertController);
  private readonly events = inject(TempCustomEventService);
  private readonly menuCtrl = inject(MenuController);
  private readonly navModalCtrl = inject(NavModalController);
  private readonly navParams = inject(CustomNavParamService);
  private readonly closedAccount = inject(ClosedAccount);
  private readonly question = inject(Question);
  private readonly server = inject(WebSocketService);
  private readonly loginProvider = inject(LoginProvider);
  private leaving?: Promise<void>;

  start(): void {
    this.events.subscribe('ws:forceLogoutHandler', ({ isAccountClosed }) =>
      isAccountClosed ? this.leaveClosedAccount() : this.leave('forceLogout'),
    );
  }

  /** By the user's wish, unless they would rather keep what it takes away. */
  logout(): Promise<void> {
    // A server that is away takes its time: another tap meanwhile asks nothing more.
    this.leaving ??= this.leaveIfWanted().finally(() => (this.leaving = undefined));
    return this.leaving;
  }

  /** Takes with it what this device has of the member. */
  leaveClosedAccount(): Promise<void> {
    this.closedAccount.note();
    return this.leave('logout');
  }

  private async leaveIfWanted(): Promise<void> {
    if ((await this.navParams.mayLeaveAll()) && (await this.knowsWayBack())) await this.leave('logout');
  }

  private async knowsWayBack(): Promise<boolean> {
    if (await this.server.answers()) return true;
    return (await this.question.ask('logoutOffline', ['cancel', 'logout'], 'logoutOfflineMsg')) === 'logout';
  }

  private async leave(reason: 'logout' | 'forceLogout'): Promise<void> {
    this.loginProvider.beginSignOut();
    await Promise.all([this.withdrawQuestion(), this.menuCtrl.close(), this.navModalCtrl.dismissAll()]);
    // A fresh address each time: the page has to be built anew.
    const address = `/${StacksRoute.StartUp}/${Date.now()}`;
    await this.navParams.navigateRoot(address, { state: { [reason]: true }, animationDirection: 'back' });
  }

  /** Whether to keep a note, or to see a film: nobody is there to say it. What tells of the sign-out itself stays. */
  private async withdrawQuestion(): Promise<void> {
    const alert = await this.alerts.getTop();
    if (alert && alert.buttons.length > 1) await alert.dismiss();
  }
}
