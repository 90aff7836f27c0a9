/*
 * Shows the member's profile and sends what was changed in it. load() fills the fields and keeps a
 * copy in stored; everything about "changed" is a comparison with that copy, which moves on only
 * when the server has accepted a save. Saving checks the input, waits for the connection, sends,
 * and turns a failure into text keys for a field or for the page. Leaving the page with unsaved
 * changes goes through the same save.
 */
import { Component, ElementRef, inject } from '@angular/core';
import { IonContent, IonHeader, IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { ACCOUNT_ERRORS } from '#protocol/accounts';
import { SERVER_ERRORS, type CommandReply } from '#protocol/commands';
import { defaultName, isUnacceptableUserName } from '#protocol/nickname';
import { PASSWORD_VALIDATION_REGEXP } from '#protocol/password-rule';
import { BasePage } from '#app/baseClasses/base.page';
import { PasswordFieldComponent } from '#app/components/account/password-field/password-field.component';
import { AnchoredOverlayComponent } from '#app/components/controls/anchored-overlay/anchored-overlay.component';
import { BackButtonComponent } from '#app/components/controls/back-button/back-button.component';
import { IconComponent } from '#app/components/controls/icon/icon.component';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { TextFieldComponent } from '#app/components/controls/text-field/text-field.component';
import { SocketErrorComponent } from '#app/components/frame/no-connection/no-connection.component';
import { Photos } from '#app/platform/media/photos';
import { SecureStore } from '#app/platform/storage/secure-store';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { SignOutProvider } from '#app/providers/lifecycle/sign-out/sign-out';
import { BriefNotice } from '#app/providers/notices/brief-notice/brief-notice';
import { Question } from '#app/providers/notices/question/question';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { LatestRequest } from '#app/util/latest-request';
import { Util } from '#app/util/util';
import { isUnacceptableUserEmail } from './profile-rules';
import { QrCodeComponent } from './qr-code.component';

/** Of a photo on the server, in pixels. */
const PHOTO_SIDE = 1000;

/**
 * The inputs that can have an error of their own; other trouble goes into failure.
 */
type Field = 'userName' | 'userEmail' | 'password' | 'confirmPassword';

/** The member's own account, and the way out of it. */
@Component({
  selector: 'page-user-preference',
  imports: [
    AnchoredOverlayComponent,
    BackButtonComponent,
    IconComponent,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    NotReadComponent,
    PasswordFieldComponent,
    QrCodeComponent,
    SocketErrorComponent,
    TextFieldComponent,
    TranslatePipe,
  ],
  templateUrl: './profile.page.html',
  styleUrl: './profile.page.scss',
})
export class UserPreferencePage extends BasePage {
  private readonly storage = inject(CustomStorageProvider);
  private readonly secrets = inject(SecureStore);
  protected readonly server = inject(WebSocketService);
  private readonly responsive = inject(ResponsiveProvider);
  private readonly signOut = inject(SignOutProvider);
  private readonly briefNotice = inject(BriefNotice);
  private readonly question = inject(Question);
  protected readonly photos = inject(Photos);

  /**
   * Read once, when the page is made; null where nobody is stored.
   */
  private readonly userId = this.storage.get<string>(Constants.STORAGE_KEY_USER_ID);
  protected readonly qrCode = getQRCode(this.userId);
  private readonly fullNumber = this.storage.get<string>(Constants.STORAGE_KEY_PHONELOGIN_PHONENUMBER) ?? '';
  protected readonly phoneNumber = Util.readablePhoneNumber(this.fullNumber);
  /** As the sign-in page asks for it. */
  protected readonly loginName = Util.splitPhoneNumber(this.fullNumber).phoneNum;

  protected readonly reading = new LatestRequest();
  /** As the server has it. Until that is known, there is nothing to change. */
  protected stored?: { nickname: string; email: string };
  protected userName = '';
  protected userEmail = '';
  /**
   * What the picture shows: an address on the server, or a picked photo as a data URL.
   */
  protected userImage?: string;
  /** A photo that was picked and not saved yet, in Base64. */
  protected userImageToServer = '';
  /**
   * Stays empty unless the member wants a new one; the current password is never filled in.
   */
  protected password = '';
  protected confirmPassword = '';

  /**
   * The save under way, if any.
   */
  protected saving?: Promise<boolean>;
  /** Keys of the texts that say what is wrong. */
  protected errors: Partial<Record<Field, string>> = {};
  /**
   * Trouble that belongs to no single field, such as a lost connection.
   */
  protected failure = '';
  /** What was tapped for the code. */
  protected qrAnchor?: Element;

  constructor() {
    super();
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    // The callback runs on an attempt to leave and decides by its result whether that goes ahead.
    this.navParams.askBeforeLeaving(nativeElement, () => this.mayLeave());
    void this.load();
    // A first read that failed is made up for here. Once the profile is known this does nothing,
    // so a returning connection does not overwrite what the member is typing.
    this.shown.follow(this.server.reachable$, () => !this.stored && !this.reading.isLoading && this.load());
  }

  protected get isMobile(): boolean {
    return this.responsive.isMobile();
  }

  protected get isNameEditable(): boolean {
    // A name can be chosen only while the account still has its default one. It is the stored name
    // that counts, not the typed one, so the field does not lock at the first letter but after the
    // save.
    return !!this.stored && this.stored.nickname === defaultName(this.userId);
  }

  protected get isChanged(): boolean {
    const { stored, userName, userEmail } = this;
    // Before the profile is read, userName is a text and stored?.nickname undefined. They differ,
    // so the right side, which needs stored, is not evaluated. The result is then true, which is
    // why mayLeave() looks at stored first.
    const hasNewText = userName !== stored?.nickname || userEmail !== stored.email;
    return hasNewText || !!this.userImageToServer || !!this.password || !!this.confirmPassword;
  }

  protected async load(): Promise<void> {
    await this.reading.run(
      async () => {
        // Throwing makes this a failed read at once, without sending a request.
        if (!this.server.isReachable()) throw new Error('There is no connection');
        return this.server.getHorseUserProfile();
      },
      (profile) => {
        // Missing values become empty texts. An email of null fills the field with "" and is kept
        // as "", so the page does not count as changed right after loading.
        const text = (name: string) => (profile[name] as string | null | undefined) ?? '';
        this.userName = text('nickname');
        this.userEmail = text('email');
        this.keep(this.userName, this.userEmail);
        this.userImage = this.pictureAddress();
      },
    );
  }

  protected async selectPhoto(fromCamera: boolean): Promise<void> {
    try {
      // No photo means that none was chosen; the former picture and any earlier pick stay.
      const photo = await this.photos.pick(fromCamera, PHOTO_SIDE);
      if (!photo) return;
      // Two forms of the same photo: bare Base64 for the server, and with the data prefix for the
      // preview.
      this.userImageToServer = await Util.blobToBase64(photo);
      this.userImage = `data:image/jpeg;base64,${this.userImageToServer}`;
    } catch (error) {
      console.warn('[UserPreferencePage.selectPhoto]', error);
      await this.briefNotice.say('photoNotRead');
    }
  }

  /** Resolves with whether the server has all that was changed. */
  protected save(): Promise<boolean> {
    // Whoever calls during a save gets the same promise, so a second tap sends nothing twice and
    // both learn the same outcome. It is cleared after success and failure alike, so that the next
    // call starts anew.
    this.saving ??= this.checkAndSend().finally(() => (this.saving = undefined));
    return this.saving;
  }

  protected logout(): Promise<void> {
    return this.signOut.logout();
  }

  protected goToDeletion(): void {
    void this.navParams.navigate(['/user-preference-delete']);
  }

  private async mayLeave(): Promise<boolean> {
    // Without a profile there is nothing that could be lost.
    if (!this.stored || !this.isChanged) return true;
    const answer = await this.question.ask('saveChanges', ['withoutSaving', 'oddSave']);
    // After "oddSave" the page is left only if the save succeeded; otherwise the member stays and
    // sees the errors. "withoutSaving" leaves, and any other answer stays.
    return answer === 'oddSave' ? this.save() : answer === 'withoutSaving';
  }

  private async checkAndSend(): Promise<boolean> {
    void this.briefNotice.takeBack();
    // Replaced as a whole, so messages from the last attempt do not linger.
    this.errors = this.findErrors();
    this.failure = '';
    // Wrong input is reported without waiting for the connection.
    if (Object.keys(this.errors).length) return false;
    if (!(await this.server.isReachableSoon())) {
      this.failure = 'noInternet';
      return false;
    }
    try {
      await this.send();
      await this.briefNotice.say('profileSaved');
      return true;
    } catch (error) {
      // stored and the typed values are still as they were, so the save can be repeated.
      this.tell(error);
      return false;
    }
  }

  private findErrors(): Partial<Record<Field, string>> {
    const { stored, userName, userEmail, password, confirmPassword } = this;
    const errors: Partial<Record<Field, string>> = {};
    // A name that was not touched is not judged, so an existing one that breaks the rule does not
    // block other changes.
    if (userName !== stored?.nickname && isUnacceptableUserName(userName))
      errors.userName = 'nicknameInvalid';
    // An account needs no address, and an old one may have another form.
    if (userEmail && userEmail !== stored?.email && isUnacceptableUserEmail(userEmail))
      errors.userEmail = 'emailInvalid';
    // Something in either field starts the check. The rule comes first, and only a password that
    // meets it is compared with the confirmation, so at most one of the two errors shows. With
    // both empty there is no error and the password stays as it is.
    if ((password || confirmPassword) && !PASSWORD_VALIDATION_REGEXP.test(password))
      errors.password = ACCOUNT_ERRORS.passwordInvalid;
    else if (password !== confirmPassword) errors.confirmPassword = 'passwordsDiffer';
    return errors;
  }

  private async send(): Promise<void> {
    // Taken once, before the await: what is typed while sending is neither sent nor mistaken for
    // saved.
    const { stored, userName, userEmail, userImageToServer, password } = this;
    const ifNew = (text: string, former?: string) => (text === former ? null : text);
    // The arguments go by position. Password and photo are passed as they are, and are empty where
    // nothing new was entered.
    await this.server.updateHorseUserProfile(
      this.userId!,
      ifNew(userEmail, stored?.email),
      null,
      password,
      userImageToServer,
      null,
      ifNew(userName, stored?.nickname),
    );
    // Only now, after the server has accepted: the sent texts become the new basis for isChanged.
    this.keep(userName, userEmail);
    // The user may have picked another one meanwhile.
    if (this.userImageToServer === userImageToServer) this.userImageToServer = '';
    if (!password) return;
    // Emptied so that the page no longer counts as changed and the next save does not send the
    // password again.
    this.password = this.confirmPassword = '';
    const key = Constants.STORAGE_KEY_PHONELOGIN_PASSWORD;
    // Where it is remembered, the next sign-in needs the new one.
    if (this.secrets.get(key)) await this.secrets.set(key, password);
  }

  /** What the server has. The menu shows the name too. */
  private keep(nickname: string, email: string): void {
    // Has to come before the next line, for isNameEditable compares this new nickname with the
    // default one.
    this.stored = { nickname, email };
    // A default name is stored as an empty text, a chosen one as it is.
    this.storage.set(Constants.STORAGE_KEY_NICKNAME, this.isNameEditable ? '' : nickname);
  }

  private tell(error: unknown): void {
    console.warn('[UserPreferencePage.save]', error);
    // Connection errors carry no code, and whatever was thrown may even be null.
    const code = (error as Partial<CommandReply> | null)?.code;
    // The order matters: first the codes that belong to a field, then an invalid request, which is
    // put down to the photo if one was sent along. Any other code is itself used as the text key,
    // and no code at all reads as "noInternet".
    if (code === ACCOUNT_ERRORS.nameTaken) this.errors = { userName: code };
    else if (code === ACCOUNT_ERRORS.passwordInvalid) this.errors = { password: code };
    else if (code === SERVER_ERRORS.requestInvalid && this.userImageToServer) this.failure = 'photoNotRead';
    else this.failure = code || 'noInternet';
  }

  /** The time in it keeps a former photo from coming back. */
  private pictureAddress(): string {
    // The image type is passed as its position in the list, not by its name.
    return `${Util.getImgUrl(Constants.Enum_ImageType.indexOf('Profile'), this.userId!)}?${Date.now()}`;
  }
}

/** Where the account is, and whose. */
export function getQRCode(userId: string | null): string {
  // Without a user the text is still valid JSON, with "userId":null in it.
  return JSON.stringify({ serverUrl: Util.getIadsBaseUrl(), userId });
}
