/*
 * Runs the picker inside a small host screen against simulated thermometers, with dialogs and
 * stored probes replaced by stubs. The host keeps the latest reading and copies it to a list at
 * each capture, so a test compares what a screen would have saved. Within a test the screens share
 * one ProbeService, and with it the one linked probe. Tests first link or choose a probe, then let
 * the effects settle before they measure, because readings reach a screen only once its picker has
 * taken the probe over.
 */
import {
  ChangeDetectionStrategy,
  Component,
  inject,
  signal,
  viewChild,
  type WritableSignal,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { FakeServer, settled } from '../../../testing/fake-server';
import { phoneWithThermometers } from '../../../testing/thermometers';
import { Dialogs } from '../../core/dialogs/dialogs';
import { EventBus } from '../../core/event-bus';
import { CURRENT_SCREEN } from '../../core/navigation/current-screen';
import { LocalProbesSqlService } from './local-probes-sql.service';
import { ProbePicker } from './probe-picker';
import { ProbeService } from './probe.service';

/**
 * Each instance provides its own CURRENT_SCREEN, so two screens can be shown and left
 * independently. A scan of 0.3 seconds makes ProbeService wait 300 + 500 = 800 ms.
 */
@Component({
  imports: [ProbePicker],
  template: `
    <probe-picker
      [scanSeconds]="0.3"
      [captureOnce]="once()"
      (temperature)="temperature.set($event)"
      (capture)="saved.push(temperature())"
    />
  `,
  providers: [{ provide: CURRENT_SCREEN, useFactory: () => ({ shown: signal(true) }) }],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Check {
  /**
   * Writable here so that a test can leave the screen with false and enter it again with true.
   */
  readonly shown = inject(CURRENT_SCREEN).shown as WritableSignal<boolean>;
  readonly once = signal(false);
  readonly temperature = signal<number | null>(null);
  readonly saved: (number | null)[] = [];
  readonly probe = viewChild.required(ProbePicker);
}

describe('probe picker', () => {
  let phone: ReturnType<typeof phoneWithThermometers>;
  const alert = vi.fn(async () => undefined);

  function setUp(platform: 'android' | 'ios' = 'android', settings?: Record<string, string>) {
    // The mock is shared by all tests, and some of them count its calls.
    alert.mockClear();
    phone = phoneWithThermometers({ platform, settings });
    // The picker calls what showLoading returns, so the stub must return a function. With no
    // stored probes, a scanned one is listed under its advertised name, which is the title that
    // choose looks for.
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular({ animated: false }),
        ...phone.providers,
        { provide: Dialogs, useValue: { alert, showLoading: () => () => undefined } },
        { provide: LocalProbesSqlService, useValue: { getAllDevices: async () => [] } },
      ],
    });
  }

  async function open() {
    const fixture = TestBed.createComponent(Check);
    // Lets the picker's effects run, so that a probe linked earlier is taken over before the test
    // measures.
    await fixture.whenStable();
    const button: HTMLElement = fixture.nativeElement.querySelector('ion-button');
    return { fixture, screen: fixture.componentInstance, button };
  }

  async function connectWand() {
    const { id, name } = phone.thermometers.wand;
    // Goes past the picker: the probe is linked, but no screen hears it until a picker notices the
    // selected device.
    await TestBed.inject(ProbeService).connect({ id, name, title: name, measure_unit: 0 });
  }

  async function measure(temperature: number | 'low') {
    phone.thermometers.wand.temperature = temperature;
    await Promise.resolve();
  }

  async function press() {
    phone.thermometers.wand.pressButton();
    await Promise.resolve();
  }

  async function choose(button: HTMLElement, title: string) {
    button.click();
    // The row appears only after the 800 ms scan and the opening of the popover, hence the longer
    // timeout. It is sought in the whole document, not just under the host.
    const row = await vi.waitFor(
      () => {
        const rows = [...document.querySelectorAll<HTMLElement>('ion-popover ion-item')];
        const found = rows.find((item) => item.textContent!.trim() === title);
        expect(found).toBeDefined();
        return found!;
      },
      { timeout: 3000 },
    );
    row.click();
  }

  it('saves nothing older when the probe has no reading, and a true zero', async () => {
    setUp();
    await connectWand();
    const { screen } = await open();
    // "low" arrives as null and empties the figure, so the press after it must not save 63 again.
    // Zero is a reading and must not be taken for none.
    for (const temperature of [63, 'low', 0] as const) {
      await measure(temperature);
      await press();
    }
    expect(screen.saved).toEqual([63, null, 0]);
  });

  it('holds the captured temperature, and hears the next press after its release', async () => {
    setUp();
    await connectWand();
    const { fixture, screen } = await open();
    screen.once.set(true);
    // Passes the changed input on to the picker; before that a press would not set the lock.
    await fixture.whenStable();
    await measure(63);
    await press();
    // The lock is set by now: 20 is not emitted, and the second press is dropped without a
    // capture.
    await measure(20);
    await press();
    expect([screen.temperature(), screen.saved]).toEqual([63, [63]]);
    // Readings that came during the lock are not made up for, so 21 is the next one shown and
    // saved.
    screen.probe().tempLock.set(false);
    await measure(21);
    await press();
    expect(screen.saved).toEqual([63, 21]);
  });

  it('hands the probe over to the screen that is shown, and back', async () => {
    setUp();
    await connectWand();
    const fridge = await open();
    await measure(3);
    // The fridge's handlers are still the ones set on the probe, but they check whether their
    // screen is shown. Neither 4 nor the press gets through.
    fridge.screen.shown.set(false);
    await measure(4);
    await press();

    const food = await open();
    // The last reading is told at the takeover, without a new measurement.
    expect(food.screen.temperature()).toBe(4);
    await measure(63);
    await press();
    food.screen.shown.set(false);
    fridge.screen.shown.set(true);
    // The fridge takes the probe back in an effect; without this wait its presses would still go
    // to the food screen's handlers.
    await fridge.fixture.whenStable();
    await measure(5);
    await press();
    expect([fridge.screen.saved, food.screen.saved]).toEqual([[5], [63]]);

    // The loss is reported to the one handler that was set last. The fridge set it again on its
    // second entry.
    phone.thermometers.wand.loseLink();
    await fridge.fixture.whenStable();
    expect(fridge.screen.probe().bluetoothDeviceConnected()).toBe(false);
    expect(fridge.button.getAttribute('aria-label')).toBe('Thermometer, connection lost');
  });

  it('hears a probe that was chosen on an earlier screen, and answers only now', async () => {
    setUp();
    const { fixture, screen } = await open();
    // No probe was selected when the screen opened, so only the change of the selected device can
    // trigger the takeover.
    await connectWand();
    await fixture.whenStable();
    await measure(63);
    expect(screen.temperature()).toBe(63);
  });

  it("gives readings in the outlet's unit, at the entry and when the outlet changes", async () => {
    const server = new FakeServer()
      .on('GET settings/7/TEMPERATURE_MEASUREMENT_UNIT', { value: 'FAHRENHEIT' })
      .on('GET settings/8/TEMPERATURE_MEASUREMENT_UNIT', { value: 'CELSIUS' });
    setUp('android', { currentCompanyId: '7' });
    // Adds to the providers given in setUp. It has to come before connectWand, whose first inject
    // fixes them.
    TestBed.configureTestingModule({ providers: [server.provider] });
    await connectWand();
    await measure(63);
    const { fixture, screen } = await open();
    const answered = async () => {
      await settled();
      await fixture.whenStable();
    };
    await answered();
    // 63 × 1.8 + 32 = 145.4. Once the unit changes, the same reading is told again in the new one,
    // with nothing measured anew.
    expect(screen.temperature()).toBe(145.4);
    // Set before the event, because the picker reads the current outlet from storage when it hears
    // it.
    TestBed.inject(LocalStorageService).set('currentCompanyId', '8');
    TestBed.inject(EventBus).emit('companyChanged', '8');
    await answered();
    expect(screen.temperature()).toBe(63);
  });

  it('connects the chosen probe in place of another', async () => {
    setUp();
    await connectWand();
    const { screen, button } = await open();
    const { wand, blue2 } = phone.thermometers;
    await choose(button, 'Blue2 0318');
    await vi.waitFor(() => expect(blue2.linked).toBe(true), { timeout: 3000 });
    blue2.temperature = 63;
    // The link stands slightly before the picker has set its handlers, so the reading is waited
    // for as well.
    await vi.waitFor(() => expect(screen.temperature()).toBe(63));
    expect(wand.linked).toBe(false);
  });

  it('says which probe cannot be connected', async () => {
    setUp();
    const { screen, button } = await open();
    // ProbeService replaces this message with its own, which names the probe; that is the text the
    // alert must show.
    vi.spyOn(phone.bluetooth, 'connect').mockRejectedValue(new Error('Connection timeout.'));
    await choose(button, 'Blue2 0318');
    await vi.waitFor(() =>
      expect(alert).toHaveBeenCalledWith({
        title: 'Warning',
        text: 'Cant connect to device: Blue2 0318',
      }),
    );
    expect(screen.probe().bluetoothDeviceConnected()).toBe(false);
  });

  // Only Android is asked to switch Bluetooth on. On iOS the picker goes straight to the alert, so
  // the user's consent changes nothing there.
  it.each([
    { platform: 'android', userAllows: true, scans: true },
    { platform: 'android', userAllows: false, scans: false },
    { platform: 'ios', userAllows: true, scans: false },
  ] as const)(
    'Bluetooth off on $platform, allowed $userAllows: scans $scans',
    async ({ platform, userAllows, scans }) => {
      setUp(platform);
      phone.bluetooth.userAllows = userAllows;
      phone.bluetooth.switchOff();
      const scan = vi.spyOn(phone.bluetooth, 'scan');
      const { button } = await open();
      button.click();
      // Either a scan or an alert ends the attempt, so a sum of one tells that it is over,
      // whichever came.
      await vi.waitFor(() => expect(scan.mock.calls.length + alert.mock.calls.length).toBe(1));
      expect(scan).toHaveBeenCalledTimes(scans ? 1 : 0);
    },
  );
});
