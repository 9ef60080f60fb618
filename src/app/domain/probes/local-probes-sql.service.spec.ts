import { TestBed } from '@angular/core/testing';
import { memoryDatabase } from '../../../testing/memory-database';
import { SqliteService } from '../../core/database/sqlite.service';
import { createStatement } from '../../core/database/tables';
import { LocalProbesSqlService, type ProbeRecord } from './local-probes-sql.service';

it('stores a probe once, then keeps what the user changes', async () => {
  TestBed.configureTestingModule({ providers: [memoryDatabase()] });
  await TestBed.inject(SqliteService).executeSql(createStatement('bluetooth_probes'));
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
  await probes.saveDevice({ ...found, name: 'Another name', measure_unit: 0 });
  expect(await probes.getAllDevices()).toEqual([
    { ...stored, title: "Chef's Blue2", measure_unit: 1 },
  ]);

  const [probe] = await probes.getAllDevices();
  await probes.saveDevice({ ...probe, title: 'Fish counter', measure_unit: 0 });
  await probes.saveDevice({ ...probe, id: 'AA:02', title: 'Not stored' });
  expect(await probes.getAllDevices()).toEqual([
    { ...stored, title: 'Fish counter', measure_unit: 0 },
  ]);

  await probes.deleteDevice('AA:01');
  expect(await probes.getAllDevices()).toEqual([]);
});
