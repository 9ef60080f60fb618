/*
 * Opens a label printer screen in a unit test and returns the means to work it. The phone and its
 * two printers come from `phoneWithPrinters`; this adds a server, sockets, Wi-Fi and dialogs,
 * fills the settings and then creates the screen. The function itself lets no time pass, so
 * answers from the server reach the page only once the test awaits `pass`, `tap` or `enter`. These
 * three advance the fake timers, so they depend on the test having installed them.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { vi } from 'vitest';
import { Dialogs } from '../app/core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../app/core/navigation/current-screen';
import { ApiService } from '../common/api.service';
import { NetworkState, SettingsStore, TcpSockets, WifiInfo } from '../platform/ports';
import { SimulatedTcpSockets } from '../platform/simulated/simulated-tcp-sockets';
import { SimulatedWifi } from '../platform/simulated/simulated-wifi';
import { FakeServer } from './fake-server';
import { phoneWithPrinters } from './label-printers';
import { onScreen } from './on-screen';
import { TestDialogs } from './test-dialogs';

type Field = HTMLElement & { label?: string };

/** Opens a screen for the printers of outlet 7, near two of them. The test has put fake timers in place. */
export function openPrinterScreen<T>(
  screen: Type<T>,
  options: {
    platform?: 'android' | 'ios';
    params?: Record<string, unknown>;
    /**
     * Runs before the TestBed is configured and the screen created. An `on` for a call that is
     * already listed replaces its answer, so a test can give outlet 7 printers here.
     */
    prepare?: (phone: ReturnType<typeof phoneWithPrinters>, server: FakeServer) => void;
  } = {},
) {
  const { platform = 'android' } = options;
  const phone = phoneWithPrinters({ platform });
  const wifi = new SimulatedWifi(platform);
  const go = vi.fn();
  const server = new FakeServer()
    .on('GET printing/printers/7', [])
    .on('GET printing/labelStocks/1', [{ id: '5', description: 'Small' }]);
  options.prepare?.(phone, server);
  // The test's parameters win, so it can also open the screen for another outlet.
  const params = { companyId: '7', ...options.params };
  // The order matters: sockets, Wi-Fi and dialogs stand after the phone's providers and so replace
  // them. The screen therefore uses the returned `dialogs`, not the mocks in `phone.dialogs`.
  TestBed.configureTestingModule({
    providers: [
      onScreen,
      provideIonicAngular(),
      server.provider,
      ...phone.providers,
      {
        provide: TcpSockets,
        // A factory, because `NetworkState` can be injected only once the TestBed is configured.
        // The sockets get the same printer objects that are near by Bluetooth, so a printer
        // changed over one is seen changed over the other.
        useFactory: () =>
          new SimulatedTcpSockets(
            [phone.pass, phone.pastry],
            TestBed.inject(NetworkState),
            platform,
          ),
      },
      { provide: WifiInfo, useValue: wifi },
      { provide: Dialogs, useClass: TestDialogs },
      { provide: StateService, useValue: { go } },
      { provide: CURRENT_SCREEN, useValue: { params, shown: () => true } },
    ],
  });
  TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  const settings = { currentCorporateId: '1', currentCompanyId: '7', currentPersonId: '21' };
  // Done before the screen is created, so it finds them at its start. The promises need no await,
  // as the memory store writes at once.
  for (const [key, value] of Object.entries(settings))
    TestBed.inject(SettingsStore).set(key, value);
  const dialogs = TestBed.inject(Dialogs) as TestDialogs;
  const fixture = TestBed.createComponent(screen);
  const page = fixture.nativeElement as HTMLElement;

  const pass = async (seconds: number) => {
    // The async form also lets promises go on between timers, which requests need; the page is
    // then drawn with the results.
    await vi.advanceTimersByTimeAsync(seconds * 1000);
    fixture.detectChanges();
  };
  const tap = async (text: string) => {
    const all = [...page.querySelectorAll<HTMLElement>('ion-button, ion-item')];
    // The whole trimmed text must match, so "Print" does not find "Print all".
    const button = all.find((one) => one.textContent.trim() === text);
    if (!button) throw new Error(`There is no "${text}" in: ${page.textContent}`);
    button.click();
    // 100 ms, for what the tap starts with a short delay.
    await pass(0.1);
  };
  const enter = async (label: string, value: string) => {
    const fields = [...page.querySelectorAll<Field>('ion-input, ion-select')];
    const field = fields.find((one) => one.label === label);
    if (!field) throw new Error(`There is no field "${label}"`);
    // Inputs report while typing, selects on a choice. The value travels only in the event's
    // `detail`; the element's own `value` stays as it was.
    const event = field.matches('ion-input') ? 'ionInput' : 'ionChange';
    field.dispatchEvent(new CustomEvent(event, { detail: { value } }));
    await pass(0);
  };
  return { phone, server, go, wifi, dialogs, fixture, page, pass, tap, enter };
}
