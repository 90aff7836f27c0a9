import { inject, Injectable } from '@angular/core';
import { tipsterIconFile } from '#protocol/downloads';
import { DbProvider } from '#app/providers/data/db';
import { TipsterPictures } from './tipster-pictures';

/** Brings the tipsters' pictures to the device before a page asks for them. */
@Injectable({ providedIn: 'root' })
export class TipsterDownloads {
  private readonly db = inject(DbProvider);
  private readonly pictures = inject(TipsterPictures);

  /** Of those who wrote about a race, or about any of several. Nobody waits for the pictures. */
  async downloadTipsterIcons(raceId: number | readonly number[], download = true): Promise<number[]> {
    const tipsterIds = await this.db.getTipsterIdByRaceId(raceId);
    void this.downloadTipsterIconsByIds(tipsterIds, download);
    return tipsterIds;
  }

  /**
   * Both pictures of each, or after an error the one that failed: the plain one (`isHostPic`), or that of the chosen
   * tipster. Ends when all have come or failed.
   */
  async downloadTipsterIconsByIds(
    tipsterIds: number[],
    download = true,
    isErrorRedownload = false,
    isHostPic = false,
  ): Promise<number[]> {
    if (!download) return tipsterIds;
    const both = ['', '-sel'] as const;
    const suffixes = isErrorRedownload ? [both[isHostPic ? 0 : 1]] : both;
    const files = tipsterIds.flatMap((id) => suffixes.map((suffix) => tipsterIconFile(id, suffix)));
    await Promise.allSettled(files.map((file) => this.pictures.download(file)));
    return tipsterIds;
  }
}
