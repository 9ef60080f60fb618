/*
 * Tests the role rules by themselves, and then the two security screens against a scripted server.
 * The signed-in user is person 31, with level 3 and the supervisor role, and the person on the
 * screen is 5. Failures come in two kinds: a request without a handler, and one that is carried
 * out but answered with 504.
 */
import { TestBed } from '@angular/core/testing';
import type { RoleRecord } from '../../../../../common/permissions/permission.service';
import { status } from '../../../../../testing/fake-server';
import { StaffScreen } from '../../../../../testing/staff-screen';
import { PersonHandOver } from '../person-record/person-hand-over';
import { AddUserRoleCtrl } from './add-user-role.ctrl';
import { heldRoles, offeredRoles } from './role-rules';
import { StaffSecurityCtrl } from './staff-security.ctrl';

const role = (id: string, roleRank: number, description = `Role ${id}`): RoleRecord => ({
  id,
  roleRank,
  description,
});
/**
 * A smaller rank stands higher: the boss has 2, the supervisor 3 and the waiter 5.
 */
const [boss, supervisor, waiter] = [role('1', 2), role('2', 3), role('3', 5)];
const ines = { id: '5', firstName: 'Ines', lastName: 'Duarte', companyId: '7' };
const OWN_ROLES = 'GET permission/roles/person/31';
const HELD_ROLES = 'GET permission/roles/person/5';

it('roles above one’s own are locked, and so is the default one; without a role of one’s own, all are', () => {
  const held = [waiter, role('4', 4, 'Default'), boss, supervisor];
  const locked = (own: RoleRecord[]) =>
    heldRoles(held, own).map(({ id, disabled }) => `${id}${disabled ? ' locked' : ''}`);
  // The highest of one's own ranks, 5 and 3, is 3. Role 1 with rank 2 stands above it and is
  // locked, and role 4 is locked for its description alone, whatever its case.
  expect(locked([waiter, supervisor])).toEqual(['1 locked', '2', '4 locked', '3']);
  // The minimum of no ranks is Infinity, and every rank lies below that.
  expect(locked([])).toEqual(['1 locked', '2 locked', '4 locked', '3 locked']);
});

it('a role that somebody holds is not offered again, nor one that only others may give', () => {
  const all = [waiter, supervisor, boss];
  expect(offeredRoles(all, [supervisor], null)).toEqual([boss, waiter]);
  // The supervisor drops out because it is held, the boss because it is not among one's own roles.
  expect(offeredRoles(all, [supervisor], [supervisor, waiter])).toEqual([waiter]);
});

describe('the roles of somebody', () => {
  let screen: StaffScreen;
  let held: RoleRecord[];

  beforeEach(() => {
    // The handler for these roles is a function that reads this variable at each request, so a
    // test that assigns it anew changes what the server answers from then on.
    held = [waiter];
    screen = new StaffScreen({ personId: '5' });
    screen.server
      .on('GET hrm/employees/31', { ...ines, id: 31, securityLevelId: 3 })
      .on(OWN_ROLES, [supervisor])
      .on(HELD_ROLES, () => held)
      .on('GET permission/roles', [supervisor, waiter, boss])
      .on('GET security/isAllowed', { success: false, message: 'Not allowed' })
      .on('POST hrm/employees/5', null);
  });

  const level = () => screen.page.querySelector('ion-input')!;

  // One's own level is 3, so 2 is open and 4 is closed. A level of null counts as 0 and can be
  // edited, while a record without the field shows nothing and stays closed.
  it.each([
    ['somebody below', { securityLevelId: '2' }, '2', false],
    ['somebody above', { securityLevelId: '4' }, '4', true],
    ['somebody without a number', { securityLevelId: null }, '0', false],
    ['somebody without a level', {}, '', true],
    ['oneself', { id: '31', securityLevelId: '3' }, '3', true],
  ])('the level of %s', async (_, more, shown, isClosed) => {
    await screen.open(StaffSecurityCtrl, { ...ines, ...more });
    expect([level().value, level().disabled]).toEqual([shown, isClosed]);
  });

  it('a level goes up to one’s own, and is shown when the next screen returns', async () => {
    await screen.open(StaffSecurityCtrl, { ...ines, securityLevelId: '2' });
    // Level 4 is above one's own 3, so the fault appears and Save sends nothing.
    await screen.type('Security Level:', '4');
    expect(level().errorText).toBe('Your own level is 3');
    await screen.tap('Save security level');
    expect(screen.server.calls).not.toContain('POST hrm/employees/5');
    await screen.type('Security Level:', '3');
    await screen.tap('Save security level');
    // The whole record is posted, not the level alone, and the hand-over then holds the new level
    // for the next screen.
    expect(screen.server.requests.at(-1)!.body).toEqual({ ...ines, securityLevelId: '3' });
    expect(TestBed.inject(PersonHandOver).take()!.securityLevelId).toBe('3');
  });

  it('a removal is asked about, and said when it fails, unless only its answer was lost', async () => {
    const REMOVE = 'DELETE permission/roles/person/5/3';
    await screen.open(StaffSecurityCtrl, ines);
    // No answer is prepared for this question yet, so it must end without a request.
    await screen.tap('Delete');
    expect(screen.server.calls).not.toContain(REMOVE);
    screen.dialogs.answers['Delete Role'] = ['Delete', 'Delete'];
    // The question is now confirmed, but the server has no handler for the removal, so the error
    // follows as the third dialog.
    await screen.tap('Delete');
    expect(screen.dialogs.shown.map(({ text }) => text)).toEqual([
      'Are you sure you want to delete the role "Role 3"?',
      'Are you sure you want to delete the role "Role 3"?',
      'An error happened while trying to delete user role. Please try again later!',
    ]);
    // The server removes the role and still answers 504. Reading the roles again finds it gone, so
    // the fourth dialog is only the question and no second error appears.
    screen.server.on(REMOVE, () => {
      held = [];
      return status(504);
    });
    await screen.tap('Delete');
    expect(screen.dialogs.shown).toHaveLength(4);
    expect(screen.text).toContain('No roles');
  });

  it('another role is given once, also when the answer was lost', async () => {
    const GIVE = 'POST permission/roles/person/5';
    await screen.open(AddUserRoleCtrl, ines);
    const offered = [...screen.page.querySelectorAll('ion-select-option')];
    // The permission is refused, so only one's own roles count. Role 3 is held already and role 1
    // is not one's own, which leaves 2.
    expect(offered.map(({ value }) => value)).toEqual(['2']);
    await screen.choose('Role:', '2');
    await screen.tap('Save', 2);
    expect(screen.dialogs.shown[0].text).toBe('The role could not be added. Please try again.');
    expect(screen.goBack).not.toHaveBeenCalled();

    screen.server.on(GIVE, () => {
      held = [waiter, supervisor];
      return status(504);
    });
    await screen.tap('Save');
    expect(screen.goBack).toHaveBeenCalledOnce();
    const sent = screen.server.requests.filter(({ method }) => method === 'POST');
    // One body comes from the double tap that failed, the other from the attempt whose answer was
    // lost.
    expect(sent.map(({ body }) => body)).toEqual([supervisor, supervisor]);
  });
});
