import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { StartUpPage } from './start-up.page';

it('says that it is loading', async () => {
  TestBed.configureTestingModule({ providers: [provideTranslateService({ lang: 'EN' })] });
  const page = TestBed.createComponent(StartUpPage);
  await page.whenStable();
  expect(page.nativeElement.textContent).toContain('loading');
});
