/*
 * Runs ClearData against a database in memory and a fake platform, and compares what is left
 * afterwards: tables, stored keys, discarded screens and visited states. Before each test the
 * app's tables are built and the settings and secrets below are stored. The tests take the three
 * ways of clearing in turn, then the two failures: tables that cannot be listed, and a table that
 * cannot be dropped.
 */
import { TestBed } from '@angular/core/testing';
import { StateService } from '@uirouter/core';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../../testing/fake-platform';
import { memoryDatabase } from '../../../../testing/memory-database';
import { SqliteService } from '../../../core/database/sqlite.service';
import { TableVersion } from '../../../core/database/table-version.service';
import { UnsentPhotos } from '../../../core/documents/unsent-photos';
import { EventBus } from '../../../core/event-bus';
import { KeptScreens } from '../../../core/navigation/kept-screens';
import { KioskMode } from '../../../core/session/kiosk-mode';
import { HACCPService } from '../../../domain/haccp/haccp.service';
import { ClearData } from './clear-data';

describe('clearing a device', () => {
  const photo = { file: 'photos/1.jpg', companyId: '7', type: 2, objectId: '9', subtype: 202 };
  // Settings that hold work or the notes about it. Clearing the person must leave every one of
  // them, so a new work setting belongs here too.
  const work = {
    unsentPhotos: JSON.stringify([photo]),
    photoFiles: 'photos/1.jpg',
    unsavedReadings: '[{}]',
    unansweredPosts: '{"order 5":{}}',
    savedCounts: '{"3":true}',
    sentOrders: '{"4":true}',
    sentDocuments: '{}',
    unsavedQuantities: '{"1":[1,2,3]}',
    unsavedOrderLines: '{}',
    unsavedHeaders: '{}',
    haccpCorporateId: '1',
  };
  const settings = {
    ...work,
    version: '3.9.0',
    atOtherServer: 'true',
    developerMode: 'true',
    currentCompanyId: '7',
    lockScreenBG: 'a.png',
  };
  const secrets = { accessToken: 'nora', userInfo: '{}', password: 'x', save_password: 'harbour' };
  const screens: string[] = [];
  let discarded: number;
  let storage: LocalStorageService;

  beforeEach(async () => {
    // Setting the length empties the same array that the fake StateService pushes to; a new array
    // would not be seen there.
    screens.length = discarded = 0;
    TestBed.configureTestingModule({
      providers: [
        memoryDatabase(),
        ...fakePlatform({ settings, secrets }),
        { provide: StateService, useValue: { go: async (name: string) => screens.push(name) } },
      ],
    });
    storage = TestBed.inject(LocalStorageService);
    // Stands in for a kept screen: the counter goes up by one whenever the kept screens are
    // discarded.
    TestBed.inject(KeptScreens).register(() => discarded++);
    await TestBed.inject(TableVersion).createTablesVersionTable();
    await TestBed.inject(TableVersion).updateTables();
  });

  const tables = async () => {
    const found = await TestBed.inject(HACCPService).getAllTableNames();
    // SQLite keeps sqlite_sequence for itself and refuses to drop it, so it would show up even on
    // an emptied device.
    return found.rows.map(({ name }) => name).filter((name) => name !== 'sqlite_sequence');
  };
  // Names come in the order in which settings and secrets are written above. The comparisons with
  // toEqual depend on that order.
  const held = () =>
    Object.keys({ ...settings, ...secrets }).filter((key) => storage.get(key) !== null);

  it('of local data drops every table, and whoever knows the tables learns of it', async () => {
    const told = vi.fn();
    TestBed.inject(EventBus).on('deviceCleared', told);
    expect(await TestBed.inject(ClearData).localData()).toBe('all');
    expect(await tables()).toEqual([]);
    expect(held()).toEqual(Object.keys({ ...settings, ...secrets }));
    expect(told).toHaveBeenCalledOnce();
    // One discard and no change of screen: the person stays signed in where they are.
    expect([discarded, screens]).toEqual([1, []]);
  });

  it('of local data leaves a shared tablet what it is', async () => {
    // With km at true, localData() takes kiosk_mode out of the list before dropping, which makes
    // it the single table left.
    TestBed.inject(KioskMode).km.set(true);
    await TestBed.inject(ClearData).localData();
    expect(await tables()).toEqual(['kiosk_mode']);
  });

  it('of the person leaves what would else be sent twice', async () => {
    TestBed.inject(ClearData).userInfo();
    // Gone are developerMode, currentCompanyId, lockScreenBG and all four secrets; the work
    // settings and the two that belong to the app remain.
    expect(held()).toEqual([...Object.keys(work), 'version', 'atOtherServer']);
    expect(await tables()).toContain('stock_take');
    expect([discarded, screens]).toEqual([1, ['signin']]);
  });

  it('of everything leaves the names of the photo files, for the next start to delete', async () => {
    const photos = TestBed.inject(UnsentPhotos);
    const { km } = TestBed.inject(KioskMode);
    km.set(true);
    expect(await TestBed.inject(ClearData).everything()).toBe('all');
    // Of the work settings only photoFiles outlives this way, where clearing the person keeps them
    // all.
    expect(held()).toEqual(['photoFiles', 'version', 'atOtherServer']);
    expect(photos.all()).toEqual([]);
    expect(await tables()).toEqual([]);
    // The signal itself must fall back to false, as dropping the table alone would not change what
    // is held in memory.
    expect(km()).toBe(false);
    expect(screens).toEqual(['signin']);
  });

  it('changes nothing where the tables cannot be listed', async () => {
    const database = TestBed.inject(HACCPService);
    // tables() turns this rejection into null, and both ways then return 'none' before they drop,
    // store or announce anything.
    vi.spyOn(database, 'getAllTableNames').mockRejectedValue(new Error('locked'));
    const clearing = TestBed.inject(ClearData);
    expect([await clearing.localData(), await clearing.everything()]).toEqual(['none', 'none']);
    // The helper tables() reads through the same method, so the mock has to go before it can look.
    vi.restoreAllMocks();
    expect(await tables()).toContain('stock_take');
    expect(held()).toHaveLength(Object.keys({ ...settings, ...secrets }).length);
    expect([discarded, screens]).toEqual([0, []]);
  });

  it('goes on behind a table that stays', async () => {
    const database = TestBed.inject(SqliteService);
    // With foreign keys on, SQLite empties a table before dropping it, and refuses when rows
    // elsewhere still refer to it. The row in child points at stock take '1', so dropping
    // stock_take fails while the other drops go through, child's among them.
    await database.executeSql('PRAGMA foreign_keys = ON');
    await database.executeSql('CREATE TABLE child (parent TEXT REFERENCES stock_take (id))');
    await database.executeSql(
      `INSERT INTO stock_take (id, corporateId, companyId, typeId, countDate, isNewCount)
       VALUES ('1', '1', '7', '5', '', 'true')`,
    );
    await database.executeSql("INSERT INTO child VALUES ('1')");
    expect(await TestBed.inject(ClearData).localData()).toBe('some');
    expect(await tables()).toEqual(['stock_take']);
  });
});
