/*
 * Loads a horse's alert, its name and the record that the alert is attached to, and lets the user
 * open that record's note or delete the alert. Each load sets the three fields together, and data,
 * database and language events start it again. Deleting does not touch the fields: it publishes
 * events, one of which this page listens to, so the page catches up through load. Closing hands
 * the last state read to the opener.
 */
import { Component, inject } from '@angular/core';
import { IonTitle, IonToolbar } from '#app/platform/kit';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { CloseNavModalButtonComponent } from '#app/components/controls/close-nav-modal-button/close-nav-modal-button.component';
import { NotReadComponent } from '#app/components/controls/not-read/not-read.component';
import { type HorseRecord, readHorseRecords } from '#app/components/notes/horse-records/horse-records';
import { RecordLineComponent } from '#app/components/notes/horse-records/record-line.component';
import { type RacingAlert } from '#app/model/racing-notes';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { DbProvider } from '#app/providers/data/db';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { NotesOpener } from '#app/providers/notes/notes-opener/notes-opener';
import { BriefNotice } from '#app/providers/notices/brief-notice/brief-notice';
import { Question } from '#app/providers/notices/question/question';
import { ShownResults } from '#app/providers/races/shown-results/shown-results';
import { LatestRequest } from '#app/util/latest-request';

/** Why a horse is marked wherever it runs: the record that the user's alert is on, and what stands there. */
@Component({
  selector: 'page-racing-alert',
  imports: [
    CloseNavModalButtonComponent,
    IonTitle,
    IonToolbar,
    NotReadComponent,
    RecordLineComponent,
    TranslatePipe,
  ],
  templateUrl: './racing-alert.page.html',
  styleUrl: './racing-alert.page.scss',
})
export class RacingAlertPage extends BasePage {
  private readonly db = inject(DbProvider);
  private readonly events = inject(TempCustomEventService);
  private readonly dialog = inject(OpenModal);
  private readonly question = inject(Question);
  private readonly notes = inject(NotesOpener);
  private readonly notice = inject(BriefNotice);
  private readonly results = inject(ShownResults);

  private readonly horseId = this.navParams.get<number>('horseId')!;
  protected readonly reading = new LatestRequest();
  protected horseName = '';
  /** Undefined until it is read. */
  protected racingAlert?: RacingAlert | { RacingAlertID: null };
  protected record?: HorseRecord;

  constructor() {
    super();
    for (const topic of ['dataChanged:notes', 'db:updated', 'userSettings:changeLanguage'] as const)
      this.shown.on(topic, () => this.load());
    void this.load();
  }

  /** Null when the horse has none, or none any more. */
  protected get alert(): RacingAlert | null {
    // Not read yet (undefined) and read but absent (a null RacingAlertID) both come out as null
    // here; only racingAlert itself tells them apart.
    return this.racingAlert?.RacingAlertID ? this.racingAlert : null;
  }

  protected load(): Promise<boolean> {
    const { db, horseId } = this;
    return this.reading.run(
      async () => {
        // Neither needs the other, so they are read at once; if one fails, neither reaches the
        // fields.
        const [alert, name] = await Promise.all([db.getRacingAlert(horseId), db.getHorseName(horseId)]);
        if (!alert) return { alert, name };
        const { Type: keyType, TypeID: key } = alert;
        const records = await readHorseRecords(db, { keyType, key, horseId }, (day) =>
          this.results.areShown(day),
        );
        // Both parts must match: an alert on key 7 of one type must not pick a record with key 7
        // of another.
        const isItsOwn = ({ note }: HorseRecord) => note.keyType === keyType && note.key === key;
        return { alert, name, record: records.find(isItsOwn) };
      },
      ({ alert, name, record }) => {
        // "No alert" is stored as an object, so it differs from "not read" and is truthy when
        // close passes it on.
        this.racingAlert = alert ?? { RacingAlertID: null };
        this.horseName = name ?? '';
        this.record = record;
      },
    );
  }

  /**
   * Call it only while record is set: it stays undefined without an alert, or when none of the
   * horse's records carries the alert's key.
   */
  protected showNote(): void {
    void this.notes.open(this.record!.note);
  }

  protected async delete(): Promise<void> {
    // Held in a constant, because a reload may replace the field while the question is open; what
    // gets deleted is the alert that the user was asked about.
    const { alert } = this;
    if (!alert) return;
    const answers = ['cancel', 'racingAlertOff'];
    const answer = await this.question.ask('racingAlertDelete', answers, 'racingAlertDeleteNote');
    if (answer !== 'racingAlertOff') return;
    try {
      await this.db.deleteRacingAlert(alert);
    } catch (error) {
      console.error('[RacingAlertPage]', error);
      return this.notice.say('racingAlertNotDeleted');
    }
    // Reached only after the deletion went through; a failure has returned above, and the page
    // goes on showing the alert.
    for (const topic of ['dataChanged:notes', 'dataChanged:horse'] as const) this.events.publish(topic);
  }

  /** Whoever opened the page learns whether the horse still has an alert; nothing when that could not be read. */
  protected close(): void {
    const { racingAlert } = this;
    void this.dialog.close(racingAlert && { evt: racingAlert, racingAlert });
  }
}
