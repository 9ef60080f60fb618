/*
 * Runs the screen for probes against simulated thermometers, with its records in a table created
 * for the test. Before each test two probes are stored, one of them is connected, and only then
 * the screen opens, as it reads the list when it is constructed. The tests work through the row
 * actions and the settings dialog, and make single calls fail to see what is reported and what
 * remains usable.
 */
import { TestBed } from '@angular/core/testing';
import { phoneWithThermometers } from '../../../../../testing/thermometers';
import { TestScreen } from '../../../../../testing/test-screen';
import { SqliteService } from '../../../../core/database/sqlite.service';
import { createStatement } from '../../../../core/database/tables';
import { LocalProbesSqlService } from '../../../../domain/probes/local-probes-sql.service';
import { ProbeService } from '../../../../domain/probes/probe.service';
import { ProbesCtrl } from './probes.ctrl';

describe('probe settings', () => {
  let phone: ReturnType<typeof phoneWithThermometers>;
  let screen: TestScreen;
  let store: LocalProbesSqlService;

  /** Two probes are stored, and the first one is connected. */
  beforeEach(async () => {
    // The order counts: the providers of the phone must be in the test bed before anything is
    // injected from it, and the table must exist before a probe is stored.
    phone = phoneWithThermometers();
    screen = new TestScreen({}, '', phone.providers);
    await TestBed.inject(SqliteService).executeSql(createStatement('bluetooth_probes'));
    store = TestBed.inject(LocalProbesSqlService);
    const { thermapen, wand } = phone.thermometers;
    for (const { id, name } of [thermapen, wand]) {
      await store.saveDevice({ id, name, title: name, measure_unit: 0, scan: true });
    }
    const [first] = await store.getAllDevices();
    await TestBed.inject(ProbeService).connect(first);
    await screen.open(ProbesCtrl);
  });

  const rows = () =>
    [...screen.page.querySelectorAll('ion-item-sliding')].map((row) => ({
      title: row.querySelector('ion-label')!.textContent,
      actions: [...row.querySelectorAll('ion-item-option')].map((one) => one.textContent.trim()),
    }));
  const openSettings = async () => {
    await screen.tap('Settings');
    // The dialog may be drawn some time after the tap, so its fields have to be waited for.
    await vi.waitFor(() => expect(field('Title')).toBeDefined());
  };
  /** The dialog stands beside the screen. */
  const controls = () => [...document.querySelectorAll<HTMLElement>('ion-modal *')];
  const field = (label: string) =>
    controls().find(
      (one): one is HTMLIonInputElement => (one as HTMLIonInputElement).label === label,
    );
  const save = async (title: string) => {
    field('Title')!.dispatchEvent(new CustomEvent('ionInput', { detail: { value: title } }));
    controls()
      .find((one) => one.matches('ion-button') && one.textContent.trim() === 'Save')!
      .click();
    await screen.ready();
  };

  it('offers for each probe what can be done with it, and sees when its link is lost', async () => {
    expect(rows()).toEqual([
      { title: 'ThermapenBlue 20417', actions: ['Settings', 'Disconnect', 'Remove'] },
      { title: 'WandBlue 77', actions: ['Remove'] },
    ]);
    phone.thermometers.thermapen.vanish();
    await screen.ready();
    expect(rows()[0].actions).toEqual(['Remove']);
  });

  it('connects a probe again after it was disconnected, and says that it does not answer', async () => {
    await screen.tap('Disconnect');
    await vi.waitFor(() => expect(phone.thermometers.thermapen.linked).toBe(false));
    await screen.ready();
    // Fails once, so the first Connect brings up the warning and the second one reaches the
    // thermometer.
    vi.spyOn(phone.bluetooth, 'connect').mockRejectedValueOnce(new Error('Connection timeout.'));
    await screen.tap('Connect');
    expect(screen.dialogs.shown.at(-1)).toMatchObject({
      title: 'Warning',
      text: 'Cant connect to device: ThermapenBlue 20417',
    });
    await screen.tap('Connect', 2);
    expect(phone.thermometers.thermapen.linked).toBe(true);
  });

  it('finds the connected probe, which shows itself to no scan, also after its removal', async () => {
    // The scan yields nothing, so the probe can return to the list only because it is still
    // connected: removing it deletes its record and keeps the link.
    const scan = vi.spyOn(TestBed.inject(ProbeService), 'scan').mockResolvedValue(null);
    screen.dialogs.answers['Warning'] = ['OK'];
    await screen.tap('Remove');
    expect(rows().map(({ title }) => title)).toEqual(['WandBlue 77']);
    await screen.tap('Scan');
    expect(rows().map(({ title }) => title)).toContain('ThermapenBlue 20417');

    const { id, name } = phone.thermometers.wand;
    scan.mockResolvedValue([{ id, name, title: name, measure_unit: 0 }]);
    await screen.tap('Scan');
    // Connecting the wand takes the place of the link to the first probe, which then offers
    // Connect again. The actions are sorted so that the order of the rows does not matter.
    await screen.tap('Connect');
    // The one before stays in reach.
    expect(
      rows()
        .map(({ actions }) => actions[0])
        .sort(),
    ).toEqual(['Connect', 'Settings']);
  });

  it('takes the advertised name for an emptied title, and stays open when it cannot store', async () => {
    await openSettings();
    // Fails once: the first save leaves the dialog open with the typed title, and the second goes
    // through.
    vi.spyOn(store, 'saveDevice').mockRejectedValueOnce(new Error('disk full'));
    await save('Fish counter');
    expect(screen.dialogs.shown.at(-1)!.text).toContain('could not be saved');
    expect(field('Title')!.value).toBe('Fish counter');
    await save('Fish counter');
    expect(rows()[0].title).toBe('Fish counter');

    await openSettings();
    // Two blanks are trimmed to nothing, so the name of the probe takes the place of the title.
    await save('  ');
    expect(rows()[0].title).toBe('ThermapenBlue 20417');
  });
});
