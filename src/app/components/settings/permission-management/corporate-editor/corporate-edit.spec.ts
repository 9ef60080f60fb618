/*
 * Runs the corporate screen with its roles against a fake server and scripted dialogs. The cases
 * centre on requests that fail or whose answer is lost after the server has done the work. They
 * count the requests sent and look at the page, so both a repeated change and a misleading list
 * would show.
 */
import { type SentRequest, settled, status } from '../../../../../testing/fake-server';
import { TestScreen } from '../../../../../testing/test-screen';
import { CorporateEditController } from './corporate-edit.ctrl';
import { RoleNamePopup } from './role-name-popup';

const CORPORATE = 'permission/corporates/1';

function prepare(): TestScreen {
  // Test DOMs such as jsdom lack this method; `??=` leaves a real one alone.
  Element.prototype.scrollIntoView ??= () => undefined;
  const screen = new TestScreen({ id: '1' });
  screen.server
    .on(`GET ${CORPORATE}`, { id: 1, description: 'Harbour', code: 'HK', stockHOSetting: true })
    .on(`GET ${CORPORATE}/roles`, [{ id: 5, description: 'Waiter' }]);
  return screen;
}

describe('a corporate', () => {
  it('is saved under names of its own, once it is loaded and nothing is missing', async () => {
    const screen = prepare();
    // Replaces the answer that `prepare` gave, so the first load fails and the first "Save" finds
    // no record to send.
    screen.server.on(`GET ${CORPORATE}`, status(500)).on(`PUT ${CORPORATE}`, null);
    await screen.open(CorporateEditController);
    await screen.tap('Save');
    expect(screen.text).toContain('The corporate could not be loaded');
    screen.server.on(`GET ${CORPORATE}`, { id: 1, description: 'Harbour', code: 'HK' });
    await screen.tap('Try Again');
    await screen.type('Name', ' ');
    await screen.tap('Save');
    expect(screen.server.calls).not.toContain(`PUT ${CORPORATE}`);
    await screen.type('Name', 'Harbour Kitchens ');
    await screen.tap('Save', 2);
    const sent = screen.server.requests.filter(({ method }) => method === 'PUT');
    // The second answer has no `stockHOSetting`; `toEqual` ignores a property that is undefined,
    // so it need not be listed.
    expect(sent.map(({ body }) => body)).toEqual([
      { corporate_id: 1, corporate_name: 'Harbour Kitchens', corporate_code: 'HK' },
    ]);
  });
});

it('a role is gone when only the answer to its deletion was lost', async () => {
  const screen = prepare();
  const roles = `${CORPORATE}/roles`;
  // The server deletes the role but answers 504. Reading the list again then shows that role 5 is
  // gone, which counts as success.
  screen.server.on(`DELETE ${roles}/5`, () => {
    screen.server.on(`GET ${roles}`, []);
    return status(504);
  });
  await screen.open(CorporateEditController);
  // Given in order: the first question is cancelled, the second confirmed.
  screen.dialogs.answers['Delete Role'] = ['Cancel', 'Delete'];
  await screen.tap('Delete');
  expect(screen.dialogs.shown.at(-1)!.text).toContain('delete the role "Waiter"?');
  expect(screen.text).toContain('Waiter');
  await screen.tap('Delete');
  // Two questions and nothing else: no error popup followed the 504.
  expect(screen.dialogs.shown).toHaveLength(2);
  expect(screen.text).not.toContain('Waiter');
});

describe('a new role', () => {
  /** As often as said, with nothing in between. */
  async function save(screen: TestScreen, name: string, taps = 1): Promise<void> {
    await screen.tap('Add Role');
    const { injector, buttons } = screen.dialogs.shown.at(-1)!;
    injector!.get(RoleNamePopup).name.set(name);
    // Calls the handler of "Save" directly, without a pause, so a second tap arrives while the
    // first request is still under way.
    for (let tap = 0; tap < taps; tap++) buttons![1].tapped!();
    const canCancel = buttons![0].tapped!();
    expect(canCancel).toBe(!name.trim()); // not while it is being added
    await settled();
    await screen.ready();
  }

  it('is added once, though its answer is lost and people tap twice', async () => {
    const screen = prepare();
    const roles = [{ id: 5, description: 'Waiter' }];
    screen.server
      .on(`GET ${CORPORATE}/roles`, () => roles)
      .on(`POST ${CORPORATE}/roles`, ({ body }: SentRequest) => {
        // Role 6 is stored before the answer fails, so the list on the server and the one on the
        // page now differ.
        roles.push({ id: 6, description: body.description });
        return Promise.reject(new Error());
      });
    await screen.open(CorporateEditController);
    await save(screen, '  ');
    expect(screen.server.calls).not.toContain(`POST ${CORPORATE}/roles`);
    await save(screen, 'Waiter', 2);
    expect(screen.dialogs.shown.at(-1)!.text).toContain('has not said whether the role is saved');
    // This try finds "Waiter" with id 6, which was not known before, and sends no second POST. The
    // older "Waiter" with id 5 was known and is not mistaken for it.
    await save(screen, 'Waiter');
    const sent = screen.server.requests.filter(({ method }) => method === 'POST');
    expect(sent.map(({ body }) => body)).toEqual([{ corporateId: '1', description: 'Waiter' }]);
    expect(screen.page.querySelectorAll('ion-item-sliding')).toHaveLength(2);
  });
});
