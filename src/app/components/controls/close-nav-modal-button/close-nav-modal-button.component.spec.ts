import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { OpenModal } from '#app/providers/navigation/nav-modal/open-modal';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { CloseNavModalButtonComponent } from './close-nav-modal-button.component';

it.each([
  ['a host that listens', { listens: true, isPopover: false }, 'told the host'],
  ['a dialog', { listens: false, isPopover: false }, 'closed the dialog'],
  ['a page over others', { listens: false, isPopover: true }, 'went back a page'],
])('on %s', (_, { listens, isPopover }, outcome) => {
  const done: string[] = [];
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: OpenModal, useValue: { close: () => done.push('closed the dialog') } },
      { provide: CustomNavParamService, useValue: { pop: () => done.push('went back a page') } },
    ],
  });
  const button = TestBed.createComponent(CloseNavModalButtonComponent);
  button.componentRef.setInput('isPopover', isPopover);
  // Subscribing is what makes `onClose.observed` true, and close() asks for that first, so the
  // other rows must not subscribe.
  if (listens) button.componentInstance.onClose.subscribe(() => done.push('told the host'));
  button.detectChanges();
  button.nativeElement.querySelector('button').click();
  expect(done).toEqual([outcome]);
});
