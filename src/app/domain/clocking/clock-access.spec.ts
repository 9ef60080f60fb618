import { TestBed } from '@angular/core/testing';
import type { Transition } from '@uirouter/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { SharedTablet } from '../../../testing/shared-tablet';
import { KioskMode } from '../../core/session/kiosk-mode';
import { KioskModeService } from '../../core/session/kiosk-mode.service';
import { ClockAccess, ROSTER_ALLOWS } from './clock-access';
import { PersonAtTablet } from './person-at-tablet';

describe('the screens of the clock', () => {
  let person: PersonAtTablet;

  beforeEach(() => {
    new SharedTablet();
    person = TestBed.inject(PersonAtTablet);
  });

  /** The screen that somebody gets who asks for this one. */
  async function opened(screen: string, id: string, options = {}): Promise<string> {
    const transition = {
      to: () => ({ name: screen }),
      params: () => ({ id }),
      options: () => options,
    };
    const other = await TestBed.inject(ClockAccess).insteadOf(transition as unknown as Transition);
    return other ? `${other.state} ${other.params.id}` : 'as asked';
  }

  it('open to whom a PIN has let in, until they leave or the tablet has another login', async () => {
    person.comes('31');
    expect(await opened('clockIn', '31')).toBe('pinEntry 31');
    person.letIn();
    expect(await opened('clockIn', '31')).toBe('as asked');
    expect(await opened('shiftsHours', '32')).toBe('pinEntry 32');
    person.leave();
    expect(await opened('clockOutForBreakType', '31')).toBe('pinEntry 31');

    person.comes('31');
    person.letIn();
    TestBed.inject(LocalStorageService).set('accessToken', 'next manager');
    expect(await opened('clockIn', '31')).toBe('pinEntry 31');
  });

  it('lead to the clock screen first, which knows the roster', async () => {
    expect(await opened('clockInConfirmation', '31', ROSTER_ALLOWS)).toBe('pinEntry 31');
    person.comes('31');
    person.letIn();
    expect(await opened('clockInConfirmation', '31')).toBe('clockIn 31');
    expect(await opened('clockInConfirmation', '31', ROSTER_ALLOWS)).toBe('as asked');
  });

  it('ask for no PIN on a phone of one’s own', async () => {
    expect(await opened('clockIn', '1')).toBe('as asked');
    expect(await opened('clockIn', '31')).toBe('pinEntry 31');
    await TestBed.inject(KioskModeService).replaceKioskMode({
      kioskMode: true,
      showClockScreen: true,
      kioskModePassword: '',
    });
    expect(await opened('clockIn', '1')).toBe('pinEntry 1');
    const table = TestBed.inject(KioskModeService);
    await table.deleteFromKioskModeTable();
    expect(await opened('clockIn', '1')).toBe('as asked');
    // A full device cannot store that it is a shared one.
    const { km } = TestBed.inject(KioskMode);
    km.set(true);
    expect(await opened('clockIn', '1')).toBe('pinEntry 1');
    km.set(false);
    // Perhaps it is a shared one.
    vi.spyOn(table, 'readFlags').mockRejectedValue(new Error('disk I/O error'));
    expect(await opened('clockIn', '1')).toBe('pinEntry 1');
  });
});
