import { EnvironmentInjector, inject, Injectable, runInInjectionContext, type Type } from '@angular/core';
import { Fetched } from '#app/util/fetched';

type Kit = typeof import('./kit-dialogs');
type Dialogs<K extends keyof Kit> = Pick<InstanceType<Kit[K]>, 'create' | 'dismiss' | 'getTop'>;

/** Fetched once the first page is painted: what tells of a lost connection must be there without one. */
export const kitDialogs = new Fetched<Kit>(() => import('./kit-dialogs'));

/** The kit's controller of that name, whose code, an eighth of all that the app starts with, comes when it is wanted. */
function lazily<K extends keyof Kit>(name: K): Type<Dialogs<K>> {
  class Lazy {
    private readonly injector = inject(EnvironmentInjector);
    private controller?: InstanceType<Kit[keyof Kit]>;

    async create(options?: object): Promise<unknown> {
      return this.of(await kitDialogs.fetch()).create(options as never);
    }

    // Before the kit's are here, none is open.

    async dismiss(data?: unknown, role?: string, id?: string): Promise<boolean> {
      const { value: kit } = kitDialogs;
      return !!kit && this.of(kit).dismiss(data, role, id);
    }

    async getTop(): Promise<unknown> {
      const { value: kit } = kitDialogs;
      return kit && this.of(kit).getTop();
    }

    private of({ [name]: Controller }: Kit): InstanceType<Kit[keyof Kit]> {
      return (this.controller ??= runInInjectionContext(this.injector, () => new Controller()));
    }
  }
  return Lazy as never;
}

@Injectable({ providedIn: 'root' })
export class AlertController extends lazily('AlertController') {}

@Injectable({ providedIn: 'root' })
export class LoadingController extends lazily('LoadingController') {}

@Injectable({ providedIn: 'root' })
export class ModalController extends lazily('ModalController') {}

@Injectable({ providedIn: 'root' })
export class PopoverController extends lazily('PopoverController') {}

@Injectable({ providedIn: 'root' })
export class ToastController extends lazily('ToastController') {}
