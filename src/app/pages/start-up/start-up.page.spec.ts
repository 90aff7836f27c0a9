/*
 * Starts the page with a stub for the racing file and one for the database, and looks at what it
 * then shows. One test has the file on the device, the other has to fetch it and fails the first
 * time.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it, vi } from 'vitest';
import { SqliteBridge } from '../../platform/sqlite/sqlite.types';
import { Constants } from '../../util/constants';
import { CustomStorageProvider } from '../../providers/custom-storage/custom-storage';
import { RacingFileProvider } from '../../providers/racing-file/racing-file';
import { StartUpPage } from './start-up.page';

/**
 * Has the shape of an SQL result, with a length and item(); every statement gets this same row.
 */
const rows = { length: 1, item: () => ({ Races: 2100 }) };

async function open(racingFile: Partial<RacingFileProvider>) {
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService({ lang: 'EN' }),
      { provide: RacingFileProvider, useValue: racingFile },
      { provide: SqliteBridge, useValue: { open: async () => ({ executeSql: async () => ({ rows }) }) } },
    ],
  });
  // Has to be stored before the page is made, because ngOnInit launches at once.
  TestBed.inject(CustomStorageProvider).set(Constants.STORAGE_KEY_WEB_SECRET, 'secret');
  const page = TestBed.createComponent(StartUpPage);
  page.autoDetectChanges();
  await page.whenStable();
  return page.nativeElement as HTMLElement;
}

it('opens the data that is on the device without a download', async () => {
  const download = vi.fn();
  const page = await open({ exists: async () => true, download });
  expect(page.textContent).toContain('2100');
  expect(download).not.toHaveBeenCalled();
});

it('offers another try after a failed download', async () => {
  // Only the first call rejects. Later ones return undefined, so the second try meets no error.
  const download = vi.fn().mockRejectedValueOnce(new Error('offline'));
  const page = await open({ exists: async () => false, download });
  expect(page.querySelector('[role=alert]')).not.toBeNull();
  page.querySelector('button')!.click();
  await vi.waitFor(() => expect(page.textContent).toContain('2100'));
});
