import {
  ApplicationRef,
  createComponent,
  createEnvironmentInjector,
  EnvironmentInjector,
  signal,
  type Type,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { vi } from 'vitest';
import { calendarDay, Clock } from '../app/core/clock';
import { Dialogs } from '../app/core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../app/core/navigation/current-screen';
import { NavigationHistory } from '../app/core/navigation/navigation-history';
import { AuthenticationSvc } from '../app/core/session/authentication.service';
import { ApiService } from '../common/api.service';
import type { ClockEventType } from '../common/clocking/clock-records';
import { fakePlatform } from './fake-platform';
import { FakeServer, settled } from './fake-server';
import { memoryDatabase } from './memory-database';
import { TestDialogs } from './test-dialogs';

export const CLOCK_EVENT = 'POST hrm/clocking/clockEvent/';

/**
 * The tablet of outlet 7, to which manager 1 has signed in. People come to its screens one after the other:
 *
 *     const tablet = new SharedTablet();
 *     tablet.knows('31', { lastClockEvent: null });
 *     const screen = await tablet.open(ClockInCtrl, { id: '31' });
 *     await screen.tap('Clock In');
 */
export class SharedTablet {
  readonly server = new FakeServer();
  readonly go = vi.fn(() => Promise.resolve());
  readonly logout = vi.fn();
  now = new Date(2027, 2, 5, 9).getTime();

  constructor(secrets: Record<string, string> = {}) {
    const clock = { now: () => this.now, today: () => calendarDay(new Date(this.now)) };
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        memoryDatabase(),
        fakePlatform({
          settings: { currentCompanyId: '7', currentUserCompanyId: '7', currentPersonId: '1' },
          secrets: {
            accessToken: 'manager',
            userInfo: JSON.stringify({ userId: '1', accessToken: 'manager' }),
            ...secrets,
          },
        }),
        this.server.provider,
        { provide: Dialogs, useClass: TestDialogs },
        { provide: Clock, useValue: clock },
        { provide: StateService, useValue: { go: this.go } },
        { provide: NavigationHistory, useValue: {} },
        { provide: AuthenticationSvc, useValue: { logout: this.logout } },
      ],
    });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    this.server.on(CLOCK_EVENT, { id: 900 });
  }

  get dialogs(): TestDialogs {
    return TestBed.inject(Dialogs) as TestDialogs;
  }

  /** What the service says of a person's day at the clock. */
  knows(
    personId: string,
    day: { last?: ClockEventType; at?: number; section?: object; expectedClockInTime?: number },
  ): void {
    const { last, at = this.now, section, expectedClockInTime } = day;
    this.server.on(`GET hrm/clocking/personClockStatus/today/${personId}`, {
      person: { id: personId, displayName: `Person ${personId}` },
      lastClockEvent: last ? { eventType: last, eventTime: at, section } : null,
      expectedClockInTime,
    });
  }

  /** Every clock event that the service was sent. */
  get events() {
    return this.server.requests
      .filter(({ method, path }) => `${method} ${path}` === CLOCK_EVENT)
      .map(({ body }) => body as Record<string, unknown>);
  }

  async open<T>(screen: Type<T>, params: Record<string, unknown> = {}) {
    const shown = signal(true);
    const environmentInjector = createEnvironmentInjector(
      [{ provide: CURRENT_SCREEN, useValue: { params, shown } }],
      TestBed.inject(EnvironmentInjector),
    );
    const component = createComponent(screen, { environmentInjector });
    const app = TestBed.inject(ApplicationRef);
    app.attachView(component.hostView);
    const page = component.location.nativeElement as HTMLElement;

    const ready = async () => {
      for (let i = 0; i < 5; i++) {
        await settled();
        await app.whenStable();
      }
    };
    const button = (name: string) => {
      const all = [...page.querySelectorAll<HTMLButtonElement>('ion-button, button')];
      const found = all.find((one) => (one.ariaLabel ?? one.textContent.trim()) === name);
      if (!found) throw new Error(`There is no "${name}" in: ${page.textContent}`);
      return found;
    };
    await ready();
    return {
      page,
      ready,
      button,
      tap: async (...names: string[]) => {
        for (const name of names) {
          if (!button(name).disabled) button(name).click();
          await ready();
        }
      },
      enter: async (value: string) => {
        const field = page.querySelector('ion-input, ion-select')!;
        const event = field.matches('ion-input') ? 'ionInput' : 'ionChange';
        field.dispatchEvent(new CustomEvent(event, { detail: { value } }));
        await ready();
      },
      leave: () => {
        shown.set(false);
        component.destroy();
      },
    };
  }
}
