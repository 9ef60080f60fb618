/*
 * Drives the forms for suppliers and their products against a fake server, and checks the faults
 * they show, the bodies they send and where they go next. The helper open sets up the server's
 * answers, opens and enters the screen, and waits until it is ready. The tests then type by label,
 * tap Done and look at the last request.
 */
import type { Type } from '@angular/core';
import { status } from '../../../../../testing/fake-server';
import { TestScreen } from '../../../../../testing/test-screen';
import { NewSupplierProductSetupCtrl } from './add-supplier-product.ctrl';
import { NewSupplierSetupCtrl } from './add-supplier-setup.ctrl';
import { SupplierProductDetailSetupCtrl } from './edit-supplier-product.ctrl';
import { SupplierDetailSetupCtrl } from './supplier-detail-setup.ctrl';

const SUPPLIERS = 'companies/supplier/7';
const PLACE = { companyId: '7', supplierId: '9', supplierTitle: 'Mill' };

/**
 * The answers are prepared before the screen opens, so that a request made on opening or entering
 * finds one.
 */
async function open(
  type: Type<unknown>,
  params: Record<string, string>,
  prepare: (server: TestScreen['server']) => void,
): Promise<TestScreen> {
  const screen = new TestScreen(params, 'tab.editSupplierSetup');
  prepare(screen.server);
  await screen.open(type);
  // Entering is a step of its own here; a screen without beforeEnter skips it.
  screen.moments.beforeEnter?.();
  await screen.ready();
  return screen;
}

/**
 * The texts come in the order of the inputs on the page. An input without a fault has no text and
 * is filtered out, so an exact comparison also proves that the other fields are unmarked.
 */
const faults = (screen: TestScreen) =>
  [...screen.page.querySelectorAll('ion-input')]
    .map((its) => its.getAttribute('error-text'))
    .filter(Boolean);

describe('a supplier', () => {
  it('is added without an address that is none, which is marked', async () => {
    const screen = await open(NewSupplierSetupCtrl, { companyId: '7' }, (server) =>
      server.on(`GET ${SUPPLIERS}`, []).on(`POST ${SUPPLIERS}`, null),
    );
    // Two blanks are trimmed to nothing and count as a missing name.
    await screen.type('Supplier Name (required)', '  ');
    await screen.type('Email', 'orders@');
    await screen.tap('Done');
    expect(screen.dialogs.shown.at(-1)?.text).toBe('Please fill out all required fields.');
    expect(faults(screen)).toEqual(['Required', 'Not an e-mail address: it is left out']);
    // Only the name is put right. The email is still "orders@", which must not hold up the saving.
    await screen.type('Supplier Name (required)', ' Mill ');
    await screen.tap('Done');
    const { body } = screen.server.requests.at(-1)!;
    expect(body).toMatchObject({
      name: 'Mill',
      code: '',
      address5: '',
      discontinued: false,
      typeId: 3,
    });
    // Checked apart, because toMatchObject accepts properties it was not told about.
    expect(body).not.toHaveProperty('email');
  });

  it('is added once, though somebody taps again while the list is slow to open', async () => {
    const screen = await open(NewSupplierSetupCtrl, { companyId: '7' }, (server) =>
      server.on(`GET ${SUPPLIERS}`, []).on(`POST ${SUPPLIERS}`, null),
    );
    // A promise that never settles holds the form in the moment between saving and leaving, where
    // the second tap falls.
    screen.go.mockReturnValue(new Promise(() => undefined));
    await screen.type('Supplier Name (required)', 'Mill');
    await screen.tap('Done');
    await screen.tap('Done');
    expect(screen.server.calls.filter((call) => call.startsWith('POST'))).toHaveLength(1);
  });

  it('goes back as it came where nobody has touched it', async () => {
    // Values that a careless form would alter: an email that is no address, a phone that is null,
    // and a typeId other than the 3 that a new supplier gets.
    const stored = { id: 9, typeId: 4, name: 'Mill', email: 'by phone only', phone: null };
    const screen = await open(SupplierDetailSetupCtrl, PLACE, (server) =>
      server
        .on(`GET ${SUPPLIERS}/9`, { ...stored, discontinued: true, rating: 5 })
        .on(`PUT ${SUPPLIERS}/9`, null),
    );
    await screen.type('Supplier Code', 'M');
    await screen.tap('Done');
    // toEqual also proves what is missing: the rating that the server sent does not go back. The
    // supplier was discontinued and is saved as false.
    expect(screen.server.requests.at(-1)?.body).toEqual({
      ...stored,
      code: 'M',
      discontinued: false,
    });
    expect(screen.go).toHaveBeenCalledWith('tab.supplierSetup', {}, { location: 'replace' });
  });
});

// The fault tells what saving will do, which depends on whether an address is stored.
it.each([
  ['orders@mill.test', 'Not an e-mail address: orders@mill.test stays'],
  ['', 'Not an e-mail address: it is left out'],
])('a supplier keeps its address "%s" when a new one is mistyped', async (email, fault) => {
  const screen = await open(SupplierDetailSetupCtrl, PLACE, (server) =>
    server.on(`GET ${SUPPLIERS}/9`, { id: 9, name: 'Mill', email }).on(`PUT ${SUPPLIERS}/9`, null),
  );
  await screen.type('Email', 'orders@');
  expect(faults(screen)).toEqual([fault]);
  await screen.tap('Done');
  // The mistyped text is not sent; the stored address goes back, even where it is ''.
  expect(screen.server.requests.at(-1)?.body.email).toBe(email);
});

describe('a product of a supplier', () => {
  const units = [
    { id: 5, description: 'Bottle' },
    { id: 6, description: 'Case' },
  ];

  it('is one of the last search, and names the supplier', async () => {
    const screen = await open(NewSupplierProductSetupCtrl, PLACE, (server) =>
      server
        .on('GET inventory/uom/1', units)
        .on('GET inventory/products/company/7', [{ id: 21, description: 'Milk' }])
        .on(`GET ${SUPPLIERS}/9/products`, [])
        .on(`POST ${SUPPLIERS}/9/products`, null),
    );
    await screen.tap('Search');
    expect(screen.server.requests.at(-1)?.query).toEqual({ view: 'BASIC' });
    await screen.choose('Product (required)', '21');
    await screen.choose('Unit (required)', '5');
    await screen.type('Case Size (required)', '6');
    // "1,500" could be 1.5 or 1500, so Done sends nothing and the last request is still the GET of
    // the search.
    await screen.type('Pack Size (required)', '1,500');
    await screen.type('Cost (required)', ' ask ');
    await screen.tap('Done');
    expect(screen.server.requests.at(-1)?.method).toBe('GET');
    // "0,5" can be read in one way only and is sent as "0.5".
    await screen.type('Pack Size (required)', '0,5');
    // A new search drops the product chosen from the earlier one, so Done asks for it again
    // although the other fields are filled.
    await screen.tap('Search');
    await screen.tap('Done');
    expect(screen.dialogs.shown.at(-1)?.text).toBe('Please fill out all fields.');
    await screen.choose('Product (required)', '21');
    await screen.tap('Done');
    // The companyId in the body is the supplier's 9, not the outlet's 7. The cost "ask" goes out
    // trimmed but otherwise as typed, since judging it is left to the server.
    expect(screen.server.requests.at(-1)?.body).toEqual({
      productId: '21',
      companyId: '9',
      unitId: '5',
      caseSize: '6',
      packSize: '0.5',
      cost: 'ask',
    });
  });

  it('keeps the form of what nobody has changed', async () => {
    const stored = {
      id: 8,
      productId: 21,
      companyId: 9,
      unitId: 5,
      caseSize: 6,
      packSize: 1,
      cost: 2,
    };
    const screen = await open(
      SupplierProductDetailSetupCtrl,
      { ...PLACE, productId: '8' },
      (server) =>
        server
          .on('GET inventory/uom/1', units)
          .on(`GET ${SUPPLIERS}/9/products/8`, { ...stored, productDescription: 'Milk' })
          .on(`PUT ${SUPPLIERS}/9/products/8`, status(500)),
    );
    // Just the cost is touched, so it turns into the text "2.5" while the sizes and the unit stay
    // numbers.
    await screen.type('Cost (required)', '2.5');
    await screen.tap('Done');
    // companyId becomes a string because it is taken from the screen's parameters, and
    // productDescription is not sent.
    const sent = { ...stored, companyId: '9', cost: '2.5' };
    expect(screen.server.requests.at(-1)?.body).toEqual(sent);
    expect(screen.dialogs.shown.at(-1)?.title).toBe('Error Updating Supplier Product');
    await screen.choose('Unit (required)', '6');
    await screen.tap('Done');
    // The failed attempt lost nothing: the second one carries the cost typed before as well as the
    // new unit.
    expect(screen.server.requests.at(-1)?.body).toEqual({ ...sent, unitId: '6' });
  });
});
