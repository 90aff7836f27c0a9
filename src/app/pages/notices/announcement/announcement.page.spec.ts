/*
 * Renders the notice page with stubbed services and checks which picture ends up in its main
 * element, for a single image, an image in two sizes and no image.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { AppStoreProvider } from '#app/providers/notices/app-store/app-store';
import { NotificationPromptPage } from './announcement.page';

const sizes = { small: 'small.png', large: 'large.png' };

// 768 and 769 sit on either side of the breakpoint: the page takes the large picture only above
// it, so 768 still gets the small one.
it.each([
  ['one size', 'any.png', 1200, 'any.png'],
  ['two sizes on a phone', sizes, 768, 'small.png'],
  ['two sizes on a tablet', sizes, 769, 'large.png'],
  ['none', undefined, 390, undefined],
])('shows the picture of a notice: %s', (_, image, screeSize, expected) => {
  const navParams = { init: () => {}, get: (key: string) => (key === 'image' ? image : null) };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: AppStoreProvider, useValue: {} },
      { provide: CustomNavParamService, useValue: navParams },
      { provide: OpenModal, useValue: {} },
      { provide: ResponsiveProvider, useValue: { screeSize } },
    ],
  });
  const page = TestBed.createComponent(NotificationPromptPage);
  page.detectChanges();
  const picture = (page.nativeElement as HTMLElement).querySelector('main > img');
  // Undefined needs the img to be absent altogether; an img without a src would give null.
  expect(picture?.getAttribute('src')).toBe(expected);
});
