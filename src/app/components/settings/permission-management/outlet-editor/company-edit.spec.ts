/*
 * Tests the outlet editor through its screen: the delayed buttons, saving the record and the
 * settings, and deleting a user. `open()` sets up a fake server with two users, one record and two
 * groups, opens the screen and returns helpers. Tests then replace single answers of that server
 * to play a failure, a slow reply or a lost one.
 */
import { later, settled, status } from '../../../../../testing/fake-server';
import { TestScreen } from '../../../../../testing/test-screen';
import { CompanyEditController } from './company-edit.ctrl';

const RECORD = 'permission/corporates/1/companies/7';
const GROUPS = 'permission/companies/7/settingGroups';
const USERS = 'hrm/employees/7/users';
/**
 * The fields shared by what the server gives and what it must get back. `parking` is added
 * separately, as a field that has to survive a save.
 */
const quay = { id: 7, corporateId: 1, corporateCode: 'H', name: 'Quay', code: 'Q', email: 'q' };

afterEach(() => void vi.restoreAllMocks());

async function open() {
  Element.prototype.scrollIntoView ??= () => undefined;
  const screen = new TestScreen({ corporateId: '1', companyId: '7' });
  screen.server
    .on(`GET ${USERS}`, [
      { id: 5, firstName: 'Nora', lastName: 'Keane', email: 'nora@quay.test' },
      { id: 6, firstName: 'Luis', lastName: null, email: 'luis@mill.test' },
    ])
    .on(`GET ${RECORD}`, { ...quay, parking: 'behind' })
    .on(`PUT ${RECORD}`, null)
    .on(`GET ${GROUPS}`, [
      { id: 1, description: 'Staff' },
      { id: 2, description: 'Cash' },
    ])
    .on(`GET ${GROUPS}/1`, [{ key: 'A', description: 'Sections', value: 'Bar' }])
    .on(`PUT ${GROUPS}/1`, null);
  await screen.open(CompanyEditController);
  const buttons = () =>
    [...screen.page.querySelectorAll('list-buttons, .submit')].map((one) => one.localName);
  // Waits until the save button is the only one, so it serves for the record and the settings but
  // not for the users' view, whose buttons differ.
  const changeTo = async (view: string) => {
    await screen.choose('Settings view:', view);
    await vi.waitFor(() => expect(buttons()).toEqual(['ion-button']));
  };
  // A function and not a list, because each check needs the requests made up to that moment.
  const sent = () => screen.server.requests.filter(({ method }) => method === 'PUT');
  return { screen, buttons, changeTo, sent };
}

it('has the buttons of a view some time after it was chosen', async () => {
  // Those that wait for it; on a slow machine the time would pass too soon.
  const waiting: (() => void)[] = [];
  // Keeps the real timer before it is replaced, as the replacement needs it for every other delay.
  const { setTimeout: start } = globalThis;
  // Holds back timers of 350 ms and lets others run. The number has to match BUTTON_DELAY, or
  // nothing would be caught here.
  vi.spyOn(globalThis, 'setTimeout').mockImplementation(((run: () => void, time?: number) =>
    time === 350 ? waiting.push(run) : start(run, time)) as typeof setTimeout);
  const { screen, buttons } = await open();
  const buttonsLater = async () => {
    // `splice(0)` hands over the waiting callbacks and empties the list in one step, so none runs
    // twice.
    for (const run of waiting.splice(0)) run();
    await screen.ready();
    return buttons();
  };
  // The users are already shown while the title bar is still empty: the delay concerns the
  // buttons, not the loading.
  expect([buttons(), screen.text.includes('Luis luis@mill.test')]).toEqual([[], true]);
  expect(await buttonsLater()).toEqual(['list-buttons']);
  await screen.choose('Settings view:', 'information');
  // The list buttons have gone at once, before the held timer is let run.
  expect(buttons()).toEqual([]);
  expect(await buttonsLater()).toEqual(['ion-button']);
});

it('saves the whole record of an outlet, but none that is missing or could not be loaded', async () => {
  const { screen, changeTo, sent } = await open();
  // The record can't be read at first, so the tap on Save that follows has nothing to send.
  screen.server.on(`GET ${RECORD}`, () => status(503));
  await changeTo('information');
  await screen.tap('Save');
  expect(screen.text).toContain('The record could not be loaded');

  screen.server.on(`GET ${RECORD}`, { ...quay, parking: 'behind' });
  await screen.tap('Try Again');
  await screen.type('Outlet Name', ' ');
  await screen.tap('Save');
  // Neither the record that failed to load nor the blank name has led to a request.
  expect(sent()).toEqual([]);
  expect(screen.page.querySelectorAll('ion-input.ion-invalid')).toHaveLength(1);
  await screen.type('Outlet Name', 'Quay One ');
  const name = () => screen.page.querySelector('record-name')!.textContent.trim();
  screen.server.on(`PUT ${RECORD}`, () => status(503));
  await screen.tap('Save');
  // A failed save leaves the heading at the last name known to be stored.
  expect(name()).toBe('Quay');
  // Keeps the answer open, so that something can be typed while the save is under way.
  const answer = later<null>();
  screen.server.on(`PUT ${RECORD}`, answer.promise);
  await screen.tap('Save', 2);
  await screen.type('Outlet Name', 'Never saved');
  answer.resolve(null);
  await settled();
  await screen.ready();
  // The heading takes the name that was sent, without its trailing blank, and not the one typed
  // during the wait.
  expect(name()).toBe('Quay One');
  // Two requests in all, the failed one and its repetition, both with the `parking` that the form
  // was not asked to change.
  expect(sent().map(({ body }) => body)).toEqual(
    Array(2).fill({ ...quay, name: 'Quay One', parking: 'behind' }),
  );

  // Answers for two questions in turn: the first attempt to leave is cancelled, the second goes
  // through.
  screen.dialogs.answers['Discard Changes'] = ['Cancel', 'Discard'];
  await changeTo('settings');
  expect(screen.text).not.toContain('Settings group');
  await changeTo('settings');
  await changeTo('information');
  const field = [...screen.page.querySelectorAll('ion-input')].find(
    (one) => one.label === 'Outlet Name',
  );
  // The server still answers with the old record, so "Quay" shows that it was read anew and that
  // "Never saved" is gone.
  expect(field!.value).toBe('Quay');
});

it('saves the settings of a group under that group alone', async () => {
  const { screen, changeTo, sent } = await open();
  await changeTo('settings');
  await screen.choose('Settings group:', '1');
  await screen.type('Sections', 'Bar, Patio');
  // Another view does not forget them.
  await changeTo('information');
  await changeTo('settings');
  await screen.tap('Save');
  // The entry has survived the detour through the other view and goes to group 1 alone.
  expect(sent().map(({ path, body }) => [path, body])).toEqual([
    [`${GROUPS}/1`, [{ key: 'A', description: 'Sections', value: 'Bar, Patio' }]],
  ]);
  // The fake server has no answer for group 2, so its settings can't load; Save must then send
  // nothing, least of all the values of group 1.
  await screen.choose('Settings group:', '2');
  expect(screen.text).toContain('The settings could not be loaded');
  await screen.tap('Save');
  expect(sent()).toHaveLength(1);
});

it('deletes a user who is meant, and finds it done when only the answer was lost', async () => {
  const { screen } = await open();
  // The user is removed on the server, but the answer is lost: the list is emptied first, then the
  // request fails.
  screen.server.on(`DELETE ${USERS}/5`, () => {
    screen.server.on(`GET ${USERS}`, []);
    return Promise.reject(new TypeError('Failed to fetch'));
  });
  screen.dialogs.answers['Delete User'] = ['Cancel', 'Delete'];
  await screen.tap('Delete');
  expect(screen.dialogs.shown.at(-1)!.text).toContain('delete the user "Nora Keane"?');
  expect(screen.text).toContain('Nora Keane');
  await screen.tap('Delete');
  // Two questions and no third dialog: the list no longer holds the user, so the lost answer is
  // not reported as a failure.
  expect(screen.dialogs.shown).toHaveLength(2);
  expect(screen.text).toContain('No users');
});
