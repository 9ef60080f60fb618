/*
 * Drives the product set-up screens against a fake server and checks the requests they send, the
 * dialogs they show and the states they go to. The helper open prepares the server, opens a screen
 * and enters it; enter alone repeats a visit to a screen that is already open. Several cases reach
 * past one screen, because ProductCategoryPath outlives the screens and carries the walked levels
 * between them.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DefaultHeaders } from '../../../../../common/http/default-headers';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import { later, status } from '../../../../../testing/fake-server';
import { TestScreen } from '../../../../../testing/test-screen';
import { NewCategorySetupCtrl } from './add-category-setup.ctrl';
import { NewProductSetupCtrl } from './add-product-setup.ctrl';
import { ProductDetailSetupCtrl } from './edit-product-setup.ctrl';
import { ProductCategoryPath } from './product-category-path';
import { ProductCategorySetupCtrl } from './product-category-setup.ctrl';
import { ProductSetupCtrl } from './product-setup.ctrl';

const UNITS = 'GET inventory/uom/1';
/**
 * Ids are text here, as in state parameters, while the server's answers below use numbers. The
 * difference lets the cases show in which form an id is sent back.
 */
const PLACE = { companyId: '7', treeId: '3', productType: 'EPOS' };

/**
 * The server's answers are prepared before the screen is created, so that a request made on
 * opening already finds them.
 */
async function open(
  type: Type<unknown>,
  params: Record<string, string>,
  prepare: (server: TestScreen['server']) => void,
): Promise<TestScreen> {
  const screen = new TestScreen(params);
  prepare(screen.server);
  await screen.open(type);
  await enter(screen);
  return screen;
}

/**
 * Stands in for the navigation, which would call beforeEnter on a visit. The call is optional
 * because a screen such as the one for a new category may have nothing to do there.
 */
async function enter(screen: TestScreen): Promise<void> {
  screen.moments.beforeEnter?.();
  await screen.ready();
}

describe('the way through the categories', () => {
  it('begins anew in another tree and for another person, and not for another type', async () => {
    const screen = await open(ProductSetupCtrl, {}, (server) =>
      server
        .on('GET inventory/productLocations/config/7', { categoryTreeId: 3 })
        .on('GET inventory/productLocations/config/8', status(503)),
    );
    // Position 0 is the EPOS card and 1 the Inventory card, in the order of PRODUCT_TYPES. The
    // cards are looked up on each tap, so elements drawn anew are found as well.
    const tapCard = async (position: number) => {
      screen.page.querySelectorAll<HTMLElement>('.column > button')[position].click();
      await screen.ready();
    };
    // The same instance that the screen uses. The case depends on the path being shared and not
    // provided by a screen of its own.
    const path = TestBed.inject(ProductCategoryPath);
    const names = () => path.prodCategoryPathList().map(({ description }) => description);
    await tapCard(0);
    path.walkInto({ id: '31', description: 'Drinks' });
    // The second card enters tree 3 again, so the path still holds Drinks. Only productType
    // differs in the parameters that follow.
    await tapCard(1);
    expect(names()).toEqual(['All Categories', 'Drinks']);
    expect(screen.go).toHaveBeenLastCalledWith('tab.productCategorySetup', {
      ...PLACE,
      productType: 'Inventory',
    });

    // Company 8 answers 503. The tree of company 7 must not serve in its place, so the tap opens a
    // message and the count of go stays at the 2 from before.
    TestBed.inject(LocalStorageService).set('currentCompanyId', '8');
    await enter(screen);
    await tapCard(0);
    expect(screen.go).toHaveBeenCalledTimes(2);
    expect(screen.dialogs.shown.at(-1)?.text).toContain('Please try again');
    path.enter({ id: '4' });
    expect(names()).toEqual([]);

    path.walkInto({ id: '41', description: 'Food' });
    // A changed login token alone has to empty the path, without another call of enter. Otherwise
    // the next person would start at the level where the last one stopped.
    TestBed.inject(DefaultHeaders).set('velmic-login-token', 'somebody else');
    expect(names()).toEqual([]);
  });

  it('shows no rows of the former level, and says which could not be read', async () => {
    // The parent in the query decides the answer: the top level gets Drinks, and the level below
    // it gets 503, while the products can be read in both.
    const screen = await open(ProductCategorySetupCtrl, PLACE, (server) =>
      server
        .on('GET inventory/categories/tree/3', ({ query }: { query: Record<string, string> }) =>
          query['parent'] ? status(503) : [{ id: 31, description: 'Drinks' }],
        )
        .on('GET inventory/products/company/7', [{ id: 21, description: 'Gin' }]),
    );
    screen.page.querySelector<HTMLElement>('.open')!.click();
    await screen.ready();
    // Drinks belongs to the level above and must be gone even though nothing replaces it. The
    // products are read separately, so Gin shows in spite of the failure.
    expect(screen.page.querySelector('.open')).toBeNull();
    expect(screen.text).toContain('The categories could not be loaded');
    expect(screen.text).toContain('Gin');

    // The deletion is confirmed through the prepared answer and then refused with 500, so two
    // dialogs are expected: the question first, the error after it.
    screen.server.on('DELETE inventory/products/21', status(500));
    screen.dialogs.answers['Deleting Product'] = ['OK'];
    screen.page.querySelectorAll<HTMLElement>('ion-item-option')[1].click();
    await screen.ready();
    expect(screen.dialogs.shown.map(({ title }) => title)).toEqual([
      'Deleting Product',
      'Error Deleting Product',
    ]);
  });
});

it('files a new category in its tree and parent, with the ids as they came', async () => {
  // This object is kept and changed further down instead of being replaced, so that the screens
  // opened later see the new parameters.
  const params: Record<string, string> = {};
  const screen = await open(ProductSetupCtrl, params, (server) =>
    server
      .on('GET inventory/productLocations/config/7', { categoryTreeId: 3 })
      .on('GET inventory/categories/tree/3', [{ id: 31, description: 'Drinks' }])
      .on('GET inventory/products/company/7', [])
      .on('POST inventory/categories/create', null),
  );
  // The tap enters the tree in the path with the id 3 from the server. The parameters hold only
  // the text '3', so a numeric treeId in the request below has to come from what was read.
  screen.page.querySelector<HTMLElement>('.column > button')!.click();
  await screen.ready();
  Object.assign(params, PLACE);
  await screen.open(ProductCategorySetupCtrl);
  await enter(screen);
  const add = async (parentId: string) => {
    params['parentId'] = parentId;
    await screen.open(NewCategorySetupCtrl);
    await screen.type('Category Name (required)', 'Cocktails');
    await screen.type('Category Code (required)', 'C');
    await screen.tap('Done');
    return screen.server.requests.at(-1)!.body;
  };
  const category = { treeId: 3, description: 'Cocktails', code: 'C', companyId: '7' };
  // Walking into Drinks puts the category with its numeric id into the path before anything is
  // added under it.
  screen.page.querySelector<HTMLElement>('.open')!.click();
  await screen.ready();
  // The parameter '31' matches the walked category and is sent as the number 31.
  expect(await add('31')).toEqual({ ...category, parentCategoryId: 31 });
  // No category with the id '0' has been walked into, so it goes out as the text it was.
  expect(await add('0')).toEqual({ ...category, parentCategoryId: '0' });
});

it('waits with a level for what is still being stored there', async () => {
  const params = { ...PLACE, parentId: '31', parentName: 'Drinks' };
  // The server's answer is held back until resolve is called, which keeps the new category in the
  // middle of being stored while the next screen opens.
  const saving = later();
  const screen = await open(NewCategorySetupCtrl, params, (server) =>
    server
      .on('GET inventory/categories/tree/3', [])
      .on('GET inventory/products/company/7', [])
      .on('POST inventory/categories/create', () => saving.promise),
  );
  await screen.type('Category Name (required)', 'Cocktails');
  await screen.type('Category Code (required)', 'C');
  await screen.tap('Done');
  // The form is left before its request has been answered, so the waiting cannot depend on that
  // screen still being there.
  screen.leave();
  const path = TestBed.inject(ProductCategoryPath);
  path.enter({ id: '3' });
  path.walkInto({ id: '31', description: 'Drinks' });
  await screen.open(ProductCategorySetupCtrl);
  // Counted after the opening and before the entry, so that the difference shows only what
  // entering asks for.
  const before = screen.server.requests.length;
  await enter(screen);
  expect(screen.server.requests).toHaveLength(before);
  saving.resolve(null);
  await screen.ready();
  // The two further requests are those for the categories and the products of the level. They go
  // out only once the creation is done, so that the list can include the new category.
  expect(screen.server.requests).toHaveLength(before + 2);
});

describe('a product', () => {
  it('is filed as an inventory item, once everything is filled in', async () => {
    const params = { ...PLACE, parentId: '31', parentName: 'Drinks' };
    const screen = await open(NewProductSetupCtrl, params, (server) =>
      server
        .on(UNITS, [{ id: 5, description: 'Bottle' }])
        .on('GET inventory/products/company/7', [])
        .on('POST inventory/products/31/create', null),
    );
    // A single space counts as filled in and is sent as it is; only the pack size keeps the form
    // from being saved in the loop below.
    await screen.type('Product Name (required)', ' ');
    await screen.type('Product Code (required)', '007');
    await screen.choose('Unit (required)', '5');
    // Nothing, a word and '1,250' are refused, yet '0,5' is later read as 0.5. A comma is thus
    // accepted as a decimal sign, but not in every number.
    for (const wrong of ['', 'x', '1,250']) {
      await screen.type('Unit Pack Size (required)', wrong);
      await screen.tap('Done');
      expect(screen.dialogs.shown.at(-1)?.text).toBe('Please fill out all fields.');
    }
    await screen.type('Unit Pack Size (required)', '0,5');
    await screen.tap('Done');
    expect(screen.server.requests.at(-1)?.body).toEqual({
      stockCode: '007',
      description: ' ',
      companyId: '7',
      unitId: '5',
      inventoryUnitPackSize: 0.5,
      inventoryItem: 'true',
    });
    expect(screen.go).toHaveBeenCalledWith('tab.productCategorySetup', PLACE, {
      location: 'replace',
    });
  });

  it('keeps the ids that nobody has changed in the form in which they came', async () => {
    const stored = {
      id: 21,
      stockCode: '007',
      description: 'Gin',
      companyId: 1,
      unitId: 5,
      inventoryUnitPackSize: 1,
      inventoryItem: true,
    };
    // costPrice is in the answer but not in the expected request: only the fields listed in stored
    // are sent back.
    const screen = await open(ProductDetailSetupCtrl, { ...PLACE, productId: '21' }, (server) =>
      server
        .on(UNITS, [
          { id: 5, description: 'Bottle' },
          { id: 6, description: 'Case' },
        ])
        .on('GET inventory/products/21', { ...stored, costPrice: 4 })
        .on('PUT inventory/products/21', status(500)),
    );
    await screen.type('Product Name (required)', 'Dry gin');
    await screen.tap('Done');
    const sent = { ...stored, description: 'Dry gin' };
    expect(screen.server.requests.at(-1)?.body).toEqual(sent);
    expect(screen.dialogs.shown.at(-1)?.title).toBe('Error Updating Product');
    // unitId went out as the number 5 while it was untouched. Once another unit is chosen it is
    // the text '6' from the field, and the other ids keep their form.
    await screen.choose('Unit (required)', '6');
    await screen.tap('Done');
    expect(screen.server.requests.at(-1)?.body).toEqual({ ...sent, unitId: '6' });

    // Somebody else has given it another code meanwhile.
    screen.server.on('GET inventory/products/21', { ...stored, stockCode: '008' });
    // Saving reads the product again first. The code '008' comes from that reading because the
    // user never touched the code, while the name and unit come from the form.
    await screen.tap('Done');
    expect(screen.server.requests.at(-1)?.body).toEqual({ ...sent, stockCode: '008', unitId: '6' });
    // If the second reading fails, the save still goes ahead with the record the screen opened
    // with, so the code is '007' again.
    screen.server.on('GET inventory/products/21', status(503));
    await screen.tap('Done');
    expect(screen.server.requests.at(-1)?.body).toEqual({ ...sent, unitId: '6' });
  });
});
