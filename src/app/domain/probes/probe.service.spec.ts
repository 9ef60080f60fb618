/*
 * Checks scanning, linking and reading through ProbeService with simulated thermometers and a fake
 * clock. Handlers write readings, presses and lost links into one list, so a single comparison
 * covers their order and anything surplus. The service has to connect before handlers can be set,
 * since it has no selected probe until then. The outlet starts in Fahrenheit, which is why 63
 * degrees is mostly heard as 145.4.
 */
import { TestBed } from '@angular/core/testing';
import { SettingsStore } from '../../../platform/ports';
import { phoneWithThermometers } from '../../../testing/thermometers';
import { LocalProbesSqlService, type ProbeRecord } from './local-probes-sql.service';
import { ProbeService } from './probe.service';
import type { TemperatureUnit } from './temperature-unit';

type Kind = keyof ReturnType<typeof phoneWithThermometers>['thermometers'];

describe('thermometers', () => {
  let phone: ReturnType<typeof phoneWithThermometers>;
  let probes: ProbeService;
  let stored: ProbeRecord[];
  /** What a screen with a handler for each has heard, in order. */
  let heard: (number | string | null)[];

  const record = (kind: Kind, measure_unit: TemperatureUnit = 0): ProbeRecord => {
    const { id, name } = phone.thermometers[kind];
    return { id, name, title: name, measure_unit };
  };
  // Needs a linked probe. It sets both handlers as a picker does when it takes a probe over.
  const hear = () => {
    const probe = probes.getSelectedDevice()!;
    probe.setOnTemperatureChange((degrees) => heard.push(degrees));
    probe.setOnTemperatureCapture(() => heard.push('press'));
  };
  const connect = async (...device: Parameters<typeof record>) => {
    await probes.connect(record(...device));
    hear();
  };
  // Runs pending promises and timers that are due, without moving the clock.
  const moment = () => vi.advanceTimersByTimeAsync(0);

  beforeEach(() => {
    vi.useFakeTimers();
    heard = [];
    stored = [];
    phone = phoneWithThermometers({ settings: { measureUnit: '1' } });
    TestBed.configureTestingModule({
      providers: [
        ...phone.providers,
        { provide: LocalProbesSqlService, useValue: { getAllDevices: async () => stored } },
      ],
    });
    probes = TestBed.inject(ProbeService);
  });
  afterEach(() => vi.useRealTimers());

  describe('a scan', () => {
    const scan = async () => {
      const scanned = probes.scan(3);
      // The service waits 3 × 1000 + 500 = 3500 ms. The scan is started first and awaited last,
      // since the fake clock would otherwise never let it end.
      await vi.advanceTimersByTimeAsync(3500);
      return scanned;
    };

    it('lists probes only, the stored ones as they are stored', async () => {
      // This name contains no part of any family, so the thermometer is left out although it is
      // around.
      phone.thermometers.thermapen.name = 'D4J205100871';
      stored = [{ ...record('blue2'), title: 'Fish counter' }];
      // The stored probe keeps its own title and unit 0. The unknown one gets the outlet's unit 1
      // and the scan mark.
      expect(await scan()).toEqual([
        { ...record('blue2', 0), title: 'Fish counter' },
        { ...record('wand', 1), scan: true },
      ]);
    });

    it('gives null when there is none', async () => {
      Object.values(phone.thermometers).forEach((thermometer) => thermometer.vanish());
      expect(await scan()).toBeNull();
    });

    it('says that it failed', async () => {
      phone.bluetooth.switchOff();
      // The clock need not advance: a failed scan rejects at once, without waiting for the 3500
      // ms.
      await expect(probes.scan(3)).rejects.toThrow('Error while scanning for probes!');
    });
  });

  it.each<Kind>(['thermapen', 'blue2', 'wand'])(
    "%s: gives readings in the outlet's unit, whatever it shows itself",
    async (kind) => {
      const thermometer = phone.thermometers[kind];
      await connect(kind, 0);
      for (const temperature of [63, 'low', 0, 'high'] as const) {
        thermometer.temperature = temperature;
        await moment();
      }
      // From here the outlet uses Celsius and the display Fahrenheit. The last value heard must be
      // a plain 0, so the display's unit may not show through.
      TestBed.inject(SettingsStore).set('measureUnit', '0');
      thermometer.unit = 'F';
      thermometer.temperature = 0;
      await moment();
      expect(heard).toEqual([145.4, null, 32, null, 0]);
    },
  );

  it.each<Kind>(['thermapen', 'blue2', 'wand'])(
    '%s: a press comes after the reading that it means, never without one',
    async (kind) => {
      const thermometer = phone.thermometers[kind];
      await connect(kind);
      thermometer.pressButton();
      await moment();
      // Nothing has been measured yet, so there is no reading that the press could mean.
      expect(heard).not.toContain('press');
      thermometer.temperature = 63;
      await moment();
      // Emptied so that the first entry shows whether the press comes before any further reading.
      heard = [];
      thermometer.pressButton();
      await moment();
      expect(heard[0]).toBe('press');
    },
  );

  it('sets the unit on a display that can be set, and leaves its other settings', async () => {
    const { thermapen } = phone.thermometers;
    const settings = () => thermapen.read('45544942-4c55-4554-4845-524db87ad709');
    // The first byte is the unit; the rest is kept to prove that writing the unit leaves it alone.
    const [, ...others] = settings();
    await connect('thermapen', 1);
    await moment();
    expect([...settings()]).toEqual([1, ...others]);
    await probes.getSelectedDevice()!.setTemperatureMeasureUnit(0);
    expect([...settings()]).toEqual([0, ...others]);
  });

  it('tells of a lost link, and reads on after the next connection', async () => {
    probes.setOnDisconnect(() => heard.push('earlier screen'));
    // Replaces the earlier handler, so only "lost" may be heard.
    probes.setOnDisconnect(() => heard.push('lost'));
    await connect('wand');
    phone.thermometers.wand.vanish();
    expect(probes.getSelectedDevice()).toBeNull();
    expect(await probes.isConnected(record('wand'))).toBe(false);

    phone.thermometers.wand.comeBack();
    // Handlers for readings are set again here, while the one for a lost link stays.
    await connect('wand');
    phone.thermometers.wand.temperature = 63;
    await moment();
    expect(heard).toEqual(['lost', 145.4]);
  });

  it('hears nothing more of a probe that another one has replaced', async () => {
    const { wand, blue2 } = phone.thermometers;
    await connect('wand');
    await connect('blue2');
    // Connecting the second probe did not unlink the wand, so it can still measure, send presses
    // and lose its link. Of all this only the 63 of the other probe may be heard.
    wand.temperature = 3;
    await moment();
    wand.pressButton();
    await moment();
    // The callback compares the wand's record with the current one; as they differ, the new probe
    // stays selected.
    wand.loseLink();
    blue2.temperature = 63;
    await moment();
    expect(heard).toEqual([145.4]);
    expect(probes.getSelectedDevice()?.getDeviceObject()?.id).toBe(blue2.id);
  });

  it('does not call a probe connected that gives no readings', async () => {
    const { wand } = phone.thermometers;
    // The link itself succeeds and only the subscription fails, so the service has to undo a
    // standing link.
    vi.spyOn(phone.bluetooth, 'subscribe').mockRejectedValue(
      new Error('Characteristic not found.'),
    );
    await expect(probes.connect(record('wand'))).rejects.toThrow(
      'Cant connect to device: WandBlue 77',
    );
    expect(probes.getSelectedDevice()).toBeNull();
    // connect rejects without awaiting the disconnection, so the link may end a little later.
    await vi.waitFor(() => expect(wand.linked).toBe(false));
  });
});
