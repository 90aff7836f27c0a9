import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it, vi } from 'vitest';
import { TipsterPictures } from '#app/providers/tips/tipster-pictures/tipster-pictures';
import { TipsterFaceComponent } from './tipster-face.component';

it('shows the plain picture of a chosen tipster until there is another one, and again when that is damaged', async () => {
  const there = new Map<string, string>();
  const coming = new Map<string, (address: string) => void>();
  const pictures = {
    shown: (file: string) => there.get(file),
    fetch: (file: string) => new Promise<string>((resolve) => coming.set(file, resolve)),
    // Forgets only a file whose address is the broken one, so the plain picture stays at hand
    // while the other is fetched again.
    repair: (file: string, broken: string) => {
      if (there.get(file) === broken) there.delete(file);
      return pictures.fetch(file);
    },
  };
  const arrives = (file: string) => {
    // Stored before the promise resolves, because the component then asks `shown` for the address.
    there.set(file, `blob:${file}`);
    coming.get(file)!(`blob:${file}`);
  };
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: TipsterPictures, useValue: pictures }],
  });
  const fixture = TestBed.createComponent(TipsterFaceComponent);
  const face = (fixture.nativeElement as HTMLElement).querySelector('img')!;
  const shows = (address: string) => vi.waitFor(() => expect(face.getAttribute('src')).toBe(address));
  fixture.componentRef.setInput('tipsterId', 7);
  fixture.componentRef.setInput('isChosen', true);
  fixture.detectChanges();
  await shows('assets/imgs/noTipsterIcon.svg');

  arrives('tipster7.png');
  await shows('blob:tipster7.png');
  arrives('tipster7-sel.png');
  await shows('blob:tipster7-sel.png');
  face.dispatchEvent(new Event('error'));
  await shows('blob:tipster7.png');
  // The chosen picture is back before the choice is undone, so the plain one at the end is due to
  // the input alone.
  arrives('tipster7-sel.png');
  fixture.componentRef.setInput('isChosen', false);
  fixture.detectChanges();
  await shows('blob:tipster7.png');
});
