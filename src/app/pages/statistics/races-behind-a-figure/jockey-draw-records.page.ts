/*
 * Lists the past races behind one runner's jockey-and-draw figure, on top of the paging that
 * RecordsPage does. The base calls read for each piece; read fetches the summary together with the
 * races, sets names and facts on the way and hands back only the races. A failing summary costs no
 * more than the heading, while a failing race query rejects the whole reading.
 */
import { Component } from '@angular/core';
import { type ListedRace } from '#app/components/records/past-race-list/past-race-list.component';
import { type JockeyDrawStatistics } from '#app/providers/data/racing-data/queries/jockey-statistics';
import { openedWith } from '#app/providers/navigation/page-stack/go-to-page';
import { type JockeyDrawRecordsParams } from '#app/providers/statistics/stat-records-opener/stat-records-opener';
import { type Fact, RECORDS_PAGE_PARTS, RecordsPage } from './records.page';

/** What a runner's jockey has done from its draw in the last three seasons. */
@Component({
  selector: 'page-stat-jockey-draw-popup',
  imports: RECORDS_PAGE_PARTS,
  templateUrl: './records.page.html',
  styleUrl: './records.page.scss',
})
export class StatJockeyDrawPopupPage extends RecordsPage {
  protected readonly title = 'statJockeyDrawHeader';
  protected readonly isPair = false;
  /**
   * Is -1 when the page was opened without a horse, so that the queries still get a number.
   */
  private readonly horseID = openedWith<JockeyDrawRecordsParams>()('horseID') ?? -1;

  protected async read(limit: number, offset: number): Promise<readonly ListedRace[]> {
    const { db, raceID, horseID } = this;
    const [jockeyDraw, records] = await Promise.all([
      // The races are worth reading without it, too.
      db.getJockeyDrawStatisticsSingleHorse(raceID, horseID).catch(() => null),
      db.getJockeyDrawRecords(raceID, horseID, limit, offset),
    ]);
    // Without a summary, the names and facts of an earlier piece stay, so a failure while
    // scrolling does not blank the heading.
    if (jockeyDraw) {
      this.names = [jockeyDraw.JockeyName ?? '--'];
      this.facts = factsOf(jockeyDraw);
    }
    return records;
  }
}

function factsOf(record: JockeyDrawStatistics): Fact[] {
  // Null stays null instead of becoming the text "null%", while 0 still gives "0%".
  const percent = (value: number | null) => (value === null ? null : `${value}%`);
  return [
    { label: 'raceCardStatDraw', value: record.Draw },
    { label: 'statStarts', value: record.RaceCount },
    { label: 'statFirsts', value: record.FirstPosCount },
    { label: 'statSeconds', value: record.SecondPosCount },
    { label: 'statThirds', value: record.ThirdPosCount },
    { label: 'statWinRate', value: percent(record.WinPercentage) },
    { label: 'statPlaceRate', value: percent(record.PlacePercentage) },
  ];
}
