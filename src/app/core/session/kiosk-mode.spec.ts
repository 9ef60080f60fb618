/*
 * Exercises the kiosk table and the judgements made on it together, on a database held in memory.
 * A new test bed before each test gives an empty database, so a test creates the table itself,
 * directly or through replaceKioskMode, before it reads. KioskMode is handed the flags and the
 * stored password as arguments, and writes through the same table service when a first password
 * comes in.
 */
import { TestBed } from '@angular/core/testing';
import { fakePlatform } from '../../../testing/fake-platform';
import { memoryDatabase } from '../../../testing/memory-database';
import { SqliteService } from '../database/sqlite.service';
import { KioskMode } from './kiosk-mode';
import { KioskModeService } from './kiosk-mode.service';

const flagsOn = { kioskMode: true, showClockScreen: true };

describe('kiosk mode', () => {
  let kiosk: KioskMode;
  let table: KioskModeService;
  // Undefined means no row and '' a row without a password; isValidKioskModePassword treats the
  // two differently.
  const storedPassword = async () => (await table.getKioskModeSetting())[0]?.kioskModePassword;

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [memoryDatabase(), ...fakePlatform()] });
    kiosk = TestBed.inject(KioskMode);
    table = TestBed.inject(KioskModeService);
  });

  it('is off without a row, and comes and goes with its table', async () => {
    expect(await table.checkIfKisokModeTableExist()).toEqual([]);
    // A missing table rejects the read instead of giving an empty list.
    await expect(table.getKioskModeSetting()).rejects.toThrow('no such table');
    await table.createKisokModeTable();
    expect(await table.checkIfKisokModeTableExist()).toEqual([{ name: 'kiosk_mode' }]);
    expect(await table.readFlags()).toEqual({ kioskMode: false, showClockScreen: false });
    await table.dropKioskModeTable('kiosk_mode');
    expect(await table.checkIfKisokModeTableExist()).toEqual([]);
  });

  it('reads back the flags of its row', async () => {
    await table.createKisokModeTable();
    await table.addKioskMode({ ...flagsOn, kioskModePassword: '' });
    expect(await table.getKioskModeSetting()).toEqual([
      { kioskMode: 'true', showClockScreen: 'true', kioskModePassword: '' },
    ]);
    expect(await table.readFlags()).toEqual(flagsOn);
    // The text on is not JSON, so parsing throws and that flag reads as off; the other flag is
    // parsed separately and stays on.
    await TestBed.inject(SqliteService).executeSql("UPDATE kiosk_mode SET kioskMode = 'on'");
    expect(await table.readFlags()).toEqual({ kioskMode: false, showClockScreen: true });
  });

  it('keeps the old row when a new one cannot take its place', async () => {
    await table.replaceKioskMode({ ...flagsOn, kioskModePassword: '' }); // creates the table
    // Null is falsy, so it passes by the hashing and reaches the INSERT, which fails after the
    // DELETE has run. The old row survives because both share one transaction.
    const unfit = { ...flagsOn, kioskModePassword: null as unknown as string };
    await expect(table.replaceKioskMode(unfit)).rejects.toThrow('NOT NULL');
    expect(await table.readFlags()).toEqual(flagsOn);
  });

  it('takes the first password and hashes it; later ones must match', async () => {
    await table.createKisokModeTable();
    // The answer comes before the row is written, as the insert is not awaited; the read that
    // follows has to come after it in the database.
    expect(kiosk.isValidKioskModePassword('harbour', undefined)).toBe(true);
    const stored = await storedPassword();
    expect(stored).not.toContain('harbour');
    expect(await table.readFlags()).toEqual({ kioskMode: false, showClockScreen: false });

    expect(kiosk.isValidKioskModePassword('harbour', stored)).toBe(true);
    expect(kiosk.isValidKioskModePassword('pier', stored)).toBe(false);
    expect(kiosk.isValidKioskModePassword(stored, stored)).toBe(false);

    // An empty password is stored unhashed as ''. As a row now exists, harbour is compared and
    // refused, not adopted as a first password.
    await table.replaceKioskMode({ ...flagsOn, kioskModePassword: '' });
    expect(kiosk.isValidKioskModePassword('', await storedPassword())).toBe(true);
    expect(kiosk.isValidKioskModePassword('harbour', await storedPassword())).toBe(false);
  });

  it.each([
    [true, true, true],
    ['1', true, true],
    ['true', false, true],
    ['false', false, false],
    [0, false, false],
    [undefined, false, false],
  ])('judges the flag %s', (flag, isKiosk, showsClock) => {
    // Number('1') is 1, but Number('true') is NaN, so the stored text true counts for the clock
    // screen alone.
    expect(kiosk.isKioskMode(flag)).toBe(isKiosk);
    expect(kiosk.doShowClockScreen(flag)).toBe(showsClock);
  });
});
