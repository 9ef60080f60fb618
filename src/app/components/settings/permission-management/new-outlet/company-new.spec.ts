/*
 * Checks the outlet form against a fake server: what it refuses to send, how it recovers when the
 * corporate was not there, and that a lost answer does not lead to a second outlet. `open()`
 * prepares the server's answers but not the form, so each test can change them before the screen
 * starts reading.
 */
import { status } from '../../../../../testing/fake-server';
import { TestScreen } from '../../../../../testing/test-screen';
import { CompanyNewController } from './company-new.ctrl';

const OUTLETS = 'permission/corporates/1/companies';
const texts = {
  'Outlet name': 'Pier',
  'Outlet code': 'P',
  Email: 'pier@quay.test',
  'Web site': 'pier.test',
  'Contact name': 'Nora',
};

async function open() {
  // Fills in the method where the test's DOM lacks it, and leaves an existing one alone.
  Element.prototype.scrollIntoView ??= () => undefined;
  const screen = new TestScreen({ corporateId: '1' });
  screen.server
    .on('GET permission/corporates/1', { id: 1, code: 'HARBOUR', description: 'Harbour' })
    .on(`GET ${OUTLETS}`, [{ id: 7, name: 'Quay' }])
    .on(`POST ${OUTLETS}`, null)
    .on('GET utility/countries', [{ id: 3, name: 'Ireland' }])
    .on('GET utility/currencies', [{ id: 4, abbreviation: 'EUR' }])
    .on('GET utility/companyTypes', [{ code: 'CAFE', name: 'Café' }]);
  return screen;
}

async function fillIn(screen: TestScreen): Promise<void> {
  for (const [label, text] of Object.entries(texts)) await screen.type(label, text);
  // Both address lines are labelled "Address", so a label can't tell them apart. They are the last
  // two inputs of the form, and are filled by sending the input event directly.
  const [first, second] = [...screen.page.querySelectorAll('ion-input')].slice(-2);
  for (const [field, value] of [
    [first, '1 Quay'],
    [second, 'Whitby'],
  ] as const) {
    field.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
  }
  await screen.choose('Country', '3');
  await screen.choose('Currency', '4');
}

/**
 * What a complete form must send. The ids are numbers, as the server gave them, although the
 * choices are made by the texts '3' and '4'. No company type is chosen, so that key is absent.
 */
const sent = {
  name: 'Pier',
  code: 'P',
  email: 'pier@quay.test',
  website: 'pier.test',
  defaultContact: 'Nora',
  address1: '1 Quay',
  address2: 'Whitby',
  country: { id: 3 },
  currencyId: 4,
  corporateId: 1,
  corporateCode: 'HARBOUR',
};

it('names what is missing or wrong, and sends nothing', async () => {
  const screen = await open();
  await screen.open(CompanyNewController);
  await fillIn(screen);
  await screen.type('Email', 'pier@quay');
  // A single blank counts as empty, which makes the web site missing and not wrong.
  await screen.type('Web site', ' ');
  await screen.tap('Save');
  // Opened a second time to judge an untouched form. Nine labels are missing there, but the two of
  // "Address" are named once.
  await screen.open(CompanyNewController);
  await screen.tap('Save');
  expect(screen.dialogs.shown.map(({ text }) => text)).toEqual([
    'Please fill in: Web site.\nNot valid: Email.',
    'Please fill in: Outlet name, Outlet code, Email, Web site, Contact name, Address, Country, Currency.',
  ]);
  expect(screen.server.calls).not.toContain(`POST ${OUTLETS}`);
});

it('asks again for a corporate that did not come, and says when it still does not', async () => {
  const screen = await open();
  const corporate = { id: 1, code: 'HARBOUR', description: 'Harbour' };
  // Set before the screen opens, so the early read fails as well as the repeated one during
  // saving.
  screen.server.on('GET permission/corporates/1', () => status(503));
  await screen.open(CompanyNewController);
  await fillIn(screen);
  await screen.tap('Save');
  expect(screen.dialogs.shown.at(-1)!.text).toContain('The corporate could not be loaded');
  expect(screen.server.calls).not.toContain(`POST ${OUTLETS}`);

  screen.server.on('GET permission/corporates/1', corporate);
  await screen.tap('Save', 2);
  const posts = screen.server.requests.filter(({ method }) => method === 'POST');
  // One request in all, and the entries made before the failure are still in it.
  expect(posts.map(({ body }) => body)).toEqual([sent]);
  expect(screen.go.mock.calls).toEqual([
    ['tab.corporate_view', { id: '1' }, { location: 'replace' }],
  ]);
});

it('makes one outlet, though the answer to the first try was lost and it was renamed since', async () => {
  const screen = await open();
  await screen.open(CompanyNewController);
  await fillIn(screen);
  // A rejected request stands for an answer that never arrived: the form can't know whether the
  // server stored the outlet.
  screen.server.on(`POST ${OUTLETS}`, () => Promise.reject(new TypeError('Failed to fetch')));
  await screen.tap('Save');
  expect(screen.dialogs.shown.at(-1)!.text).toContain('has not said whether the outlet is saved');

  await screen.type('Outlet name', 'Pier Café');
  // The server now turns out to hold the outlet under its former name, "Pier", while the form
  // already says "Pier Café". The entry with id 9 must be found all the same.
  screen.server
    .on(`GET ${OUTLETS}`, [
      { id: 7, name: 'Quay' },
      { id: 9, name: 'Pier' },
    ])
    .on(`GET ${OUTLETS}/9`, { ...sent, id: 9, floor: 2 })
    .on(`PUT ${OUTLETS}/9`, null);
  await screen.tap('Save');
  // The one POST is the lost attempt; the second attempt must go out as a PUT.
  expect(screen.server.calls.filter((call) => call.startsWith('POST'))).toHaveLength(1);
  // The new name is laid over the stored record, whose `id` and `floor` are kept.
  expect(screen.server.requests.at(-1)!.body).toEqual({
    ...sent,
    id: 9,
    name: 'Pier Café',
    floor: 2,
  });
});
