import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, RouterPreloader } from '@angular/router';
import { ToastController } from '@ionic/angular';
import { provideTranslateService } from '@ngx-translate/core';
import { expect, it, vi } from 'vitest';
import { providePages } from './page-files';

@Component({ selector: 'app-some-page', template: '' })
class SomePage {}

it('fetches the other pages during sign-in, not before', async () => {
  const fetch = vi.fn(async () => SomePage);
  const { router } = open(fetch);
  await router.navigateByUrl('/start-up');
  expect(fetch).not.toHaveBeenCalled();
  await router.navigateByUrl('/login');
  expect(fetch).toHaveBeenCalledTimes(1);
});

it('says that a page could not be fetched', async () => {
  const missing = new TypeError('Failed to fetch dynamically imported module: https://racing.example/a.js');
  const { router, said } = open(() => Promise.reject(missing));
  await expect(router.navigateByUrl('/member-reg')).rejects.toBe(missing);
  await vi.waitFor(() => expect(said).toEqual(['noInternet']));
});

function open(fetch: () => Promise<typeof SomePage>) {
  const said: string[] = [];
  const create = async ({ message }: { message: string }) => ({ present: async () => said.push(message) });
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      providePages([
        { path: 'start-up', component: SomePage },
        { path: 'login', component: SomePage },
        { path: 'member-reg', loadComponent: fetch },
      ]),
      { provide: ToastController, useValue: { create } },
    ],
  });
  TestBed.inject(RouterPreloader).setUpPreloading();
  return { router: TestBed.inject(Router), said };
}
