/*
 * Follows one probe through storing, changing and deleting in a memory database, with the table
 * never created by the test itself.
 */
import { TestBed } from '@angular/core/testing';
import { memoryDatabase } from '../../../testing/memory-database';
import { LocalProbesSqlService, type ProbeRecord } from './local-probes-sql.service';

it('stores a probe once, also on a cleared device, then keeps what the user changes', async () => {
  TestBed.configureTestingModule({ providers: [memoryDatabase()] });
  const probes = TestBed.inject(LocalProbesSqlService);

  const found: ProbeRecord = {
    id: 'AA:01',
    name: "Chef's Blue2",
    title: "Chef's Blue2",
    measure_unit: 1,
    scan: true,
  };
  const stored = { id: 'AA:01', name: "Chef's Blue2", read_interval: null };
  await probes.saveDevice(found);
  // Still marked as scanned, so it is an insert that meets the existing id and changes nothing.
  await probes.saveDevice({ ...found, name: 'Another name', measure_unit: 0 });
  expect(await probes.getAllDevices()).toEqual([
    { ...stored, title: "Chef's Blue2", measure_unit: 1 },
  ]);

  const [probe] = await probes.getAllDevices();
  // A row read back carries no `scan` mark, which makes this an update.
  await probes.saveDevice({ ...probe, title: 'Fish counter', measure_unit: 0 });
  // An update for an unknown id matches no row and adds none.
  await probes.saveDevice({ ...probe, id: 'AA:02', title: 'Not stored' });
  expect(await probes.getAllDevices()).toEqual([
    { ...stored, title: 'Fish counter', measure_unit: 0 },
  ]);

  await probes.deleteDevice('AA:01');
  expect(await probes.getAllDevices()).toEqual([]);
});
