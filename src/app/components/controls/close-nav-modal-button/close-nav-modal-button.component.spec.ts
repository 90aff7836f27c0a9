import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it } from 'vitest';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/page-navigation';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { CloseNavModalButtonComponent } from './close-nav-modal-button.component';

it.each([
  ['a host that listens', { listens: true, isPopover: false, inModal: true }, 'told the host'],
  ['a dialog', { listens: false, isPopover: false, inModal: true }, 'closed the dialog'],
  ['a page in a dialog', { listens: false, isPopover: true, inModal: true }, 'went back in the dialog'],
  ['a page of the app', { listens: false, isPopover: true, inModal: false }, 'went back a page'],
])('on %s', (_, { listens, isPopover, inModal }, outcome) => {
  const done: string[] = [];
  const modals = {
    isShowingModal: () => inModal,
    dismiss: () => done.push('closed the dialog'),
    ionNavPop: () => done.push('went back in the dialog'),
  };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: NavModalController, useValue: modals },
      { provide: CustomNavParamService, useValue: { pop: () => done.push('went back a page') } },
    ],
  });
  const button = TestBed.createComponent(CloseNavModalButtonComponent);
  button.componentRef.setInput('isPopover', isPopover);
  if (listens) button.componentInstance.onClose.subscribe(() => done.push('told the host'));
  button.detectChanges();
  button.nativeElement.querySelector('button').click();
  expect(done).toEqual([outcome]);
});
