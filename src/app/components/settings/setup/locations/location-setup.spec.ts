/*
 * Drives three screens against a fake server: the locations of an outlet, the shelf of one
 * location, and the products that can be added to it. The open function of a group registers the
 * answers first, then opens the screen and runs its enter hook, so that the answers are in place
 * before the first request. A test taps or calls the screen, swaps answers for the requests still
 * to come, and checks rows, dialogs and requests. Where the order of events matters, later() keeps
 * an answer pending until the test resolves it.
 */
import { TestBed } from '@angular/core/testing';
import { later, status } from '../../../../../testing/fake-server';
import { TestScreen } from '../../../../../testing/test-screen';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import { PassDataService } from '../../../../core/navigation/hand-over';
import type { MovedItem } from '../../../../core/widgets/reorder/hold-to-reorder';
import { InventorySetupCtrl } from './inventory-setup.ctrl';
import { LocationProductSetupCtrl } from './location-product-setup.ctrl';
import { LocationSetupCtrl } from './location-setup.ctrl';

const SHELF = 'inventory/productLocations/4/products';

/**
 * Runs the hook that comes before a screen is shown, if it has one, and waits until the screen has
 * settled. Called again on a screen that is open already, it stands for coming back to it.
 */
async function enter(screen: TestScreen): Promise<void> {
  screen.moments.beforeEnter?.();
  await screen.ready();
}

describe('the list of locations', () => {
  const names = (screen: TestScreen) =>
    [...screen.page.querySelectorAll('.open')].map((row) => row.textContent.trim());

  async function open() {
    const screen = new TestScreen();
    screen.server
      .on('GET security/isAllowed', { success: false })
      .on('GET InventoryWebService/locations', ({ query }: { query: Record<string, string> }) =>
        query['companyId'] === '7'
          ? [
              { id: 4, name: 'cellar' },
              { id: 5, name: 'Bar' },
            ]
          : [{ id: 6, name: 'Oven' }],
      );
    await screen.open(LocationSetupCtrl);
    await enter(screen);
    return screen;
  }

  it('follows an outlet that was changed elsewhere, and does not show the former one meanwhile', async () => {
    const screen = await open();
    expect(names(screen)).toEqual(['Bar', 'cellar']);
    const reads = screen.server.requests.length;
    await enter(screen);
    expect(screen.server.requests).toHaveLength(reads);

    // Holding the answer back makes the moment between the two outlets visible: the names of
    // outlet 7 have to be gone before anything is known about outlet 8. The 503 then leaves a
    // message in place of a list.
    const answer = later();
    screen.server.on('GET InventoryWebService/locations', () => answer.promise);
    TestBed.inject(LocalStorageService).set('currentCompanyId', '8');
    await enter(screen);
    expect(names(screen)).toEqual([]);
    answer.resolve(status(503));
    await screen.ready();
    expect(screen.text).toContain('The locations could not be loaded');
  });

  it('takes no second tap for a location without a name', async () => {
    const screen = await open();
    screen.server.on('POST InventoryWebService/locations', null);
    await screen.tap('Add Location');
    const field = screen.page.querySelector('ion-input')!;
    field.dispatchEvent(new CustomEvent('ionInput', { detail: { value: 'Attic' } }));
    // A guard left by the tap on Add Location would satisfy the check below; once it is removed,
    // the one found can only stem from the tap on Add.
    document.querySelector('.double-tap-guard')?.remove();
    await screen.tap('Add');
    expect(document.querySelector('.double-tap-guard')).not.toBeNull();
  });

  it.each([
    [{ result: 'FAILED' }, 'Please try again.'],
    [status(409), 'Please try again.\nYou may not have access to delete the entire location.'],
  ])('says that a location was not deleted: %o', async (answer, text) => {
    const screen = await open();
    screen.server.on('DELETE inventory/productLocations/locations/7/5', answer);
    screen.dialogs.answers['Deleting - Bar'] = ['Delete'];
    // The first option belongs to Bar, which is sorted to the top, hence id 5 in the DELETE. Its
    // dialog is answered by title; shown[0] is that question, and the last one shown is the
    // outcome.
    screen.page.querySelector<HTMLElement>('ion-item-option')!.click();
    await screen.ready();
    expect(screen.dialogs.shown[0].markup).toContain('You do not have permission');
    const said = screen.dialogs.shown.at(-1)!;
    expect(said.title).toBe('Failed to delete Bar');
    expect(said.text).toContain(text);
  });

  it('takes a location for deleted that is gone, though the answer was lost on its way', async () => {
    const screen = await open();
    // The list changes on the server before the 504 goes out, so the screen can learn of the
    // deletion only by reading the locations again. The single dialog counted below is the
    // question, which means that no failure was reported.
    screen.server.on('DELETE inventory/productLocations/locations/7/5', () => {
      screen.server.on('GET InventoryWebService/locations', [{ id: 4, name: 'cellar' }]);
      return status(504);
    });
    screen.dialogs.answers['Deleting - Bar'] = ['Delete'];
    screen.page.querySelector<HTMLElement>('ion-item-option')!.click();
    await screen.ready();
    expect([names(screen), screen.dialogs.shown.length]).toEqual([['cellar'], 1]);
  });
});

describe('the shelf of a location', () => {
  // Makes the description the id as well, so that a path ending in products/Gin names its product.
  // The order counts from 0, while the rows on screen count from 1.
  const placed = (...descriptions: string[]) =>
    descriptions.map((description, itemOrder) => ({
      id: description,
      itemOrder,
      product: { description },
    }));
  const rows = (screen: TestScreen) =>
    [...screen.page.querySelectorAll('.placed')].map((row) =>
      row.textContent.replace(/\s+/g, ' ').trim(),
    );
  const READ = 'GET inventory/productLocations/v2/4/products';

  async function open() {
    const screen = new TestScreen({ companyId: '7', locationId: '4' });
    screen.server.on(READ, placed('Gin', 'Rum', 'Gin 2'));
    await screen.open(InventorySetupCtrl);
    await enter(screen);
    const move = async (move: MovedItem) => {
      await (screen.moments as unknown as { moveItem(move: MovedItem): Promise<void> }).moveItem(
        move,
      );
      await screen.ready();
    };
    return { screen, move };
  }

  it('has the name of its location, also when that was not known at first', async () => {
    const { screen } = await open();
    const handOver = TestBed.inject(PassDataService);
    const titled = async (id: string, name: string) => {
      handOver.addData({ id, name });
      await enter(screen);
      await screen.tap('Add Products');
      return handOver.getData();
    };
    // Id 5 does not match location 4 of the address, so the name Bar must not be taken over; as no
    // list of locations is answered yet, the name stays empty.
    expect(await titled('5', 'Bar')).toEqual({ id: '4', name: '' });
    // After a reload nobody has handed it over.
    const locations = [
      { id: 5, name: 'Bar' },
      { id: 4, name: 'Cold Store' },
    ];
    screen.server.on('GET inventory/productLocations/locations/7', locations);
    expect(await titled('5', 'Bar')).toEqual({ id: '4', name: 'Cold Store' });
    expect(await titled('4', 'Cellar')).toEqual({ id: '4', name: 'Cellar' });
  });

  it('takes the order from the answer, and says when a product did not move', async () => {
    const { screen, move } = await open();
    // Vodka was not on the shelf before, so four rows prove that the answer replaced the list
    // instead of the rows being shuffled locally.
    screen.server.on(`PUT ${SHELF}/reorder`, placed('Gin 2', 'Gin', 'Rum', 'Vodka'));
    await move({ fromIndex: 2, toIndex: 0 });
    expect(screen.server.requests.at(-1)?.body).toEqual({
      productLocationId: 'Gin 2',
      newPosition: 0,
    });
    expect(rows(screen)).toEqual(['1 Gin 2', '2 Gin', '3 Rum', '4 Vodka']);

    // After a failed move the shelf is read again, and READ still answers Gin, Rum, Gin 2. Gin was
    // to go from 1 to 0 and is found there, so nothing is said; next Rum was to go to 0, but Gin
    // is still there, so the failure is reported.
    screen.server.on(`PUT ${SHELF}/reorder`, status(503));
    await move({ fromIndex: 1, toIndex: 0 });
    // The service has moved it all the same: only the answer was lost.
    expect([rows(screen)[0], screen.dialogs.shown]).toEqual(['1 Gin', []]);
    await move({ fromIndex: 1, toIndex: 0 });
    expect(rows(screen)).toEqual(['1 Gin', '2 Rum', '3 Gin 2']);
    expect(screen.dialogs.shown.at(-1)?.text).toContain('could not be moved');
  });

  it('counts places as the service does while a product is being removed', async () => {
    const { screen, move } = await open();
    const removal = later();
    screen.server.on(`DELETE ${SHELF}/Gin`, () => removal.promise);
    screen.server.on(`PUT ${SHELF}/reorder`, placed('Gin 2', 'Rum'));
    await screen.tap('Remove Gin');
    expect(rows(screen)).toEqual(['1 Rum', '2 Gin 2']);
    // Not awaited here: the move waits for the DELETE, which is resolved further down, so awaiting
    // it now would hang. Sent too early, its position would be counted on a shelf that still has
    // Gin.
    const moved = move({ fromIndex: 1, toIndex: 0 });
    await screen.ready();
    expect(screen.server.calls).not.toContain(`PUT ${SHELF}/reorder`);
    removal.resolve(null);
    await moved;
    expect(rows(screen)).toEqual(['1 Gin 2', '2 Rum']);

    screen.server.on(`DELETE ${SHELF}/Rum`, status(500));
    await screen.tap('Remove Rum');
    expect(screen.dialogs.shown.at(-1)?.text).toContain('"Rum" could not be removed');
    expect(rows(screen)).toHaveLength(3);
  });
});

describe('products for a location', () => {
  async function open() {
    const screen = new TestScreen({ companyId: '7', locationId: '4' });
    // Shared by the GET and POST handlers, so a product that was added shows up in the next
    // reading. Product 22 is refused, which must not stop the ones after it.
    const shelf = [{ id: 1, productId: 21 }];
    screen.server
      .on('GET inventory/productLocations/config/7', { categoryTreeId: 3 })
      .on('GET inventory/categories/tree/3', ({ query }: { query: Record<string, string> }) =>
        query['parent'] ? [] : [{ id: 31, description: 'Spirits' }],
      )
      .on('GET inventory/products/company/7', [
        { id: 22, description: 'rum', discontinued: false },
        { id: 21, description: 'Gin', discontinued: false },
        { id: 23, description: 'Sake' },
        { id: 24, description: 'Absinthe', discontinued: true },
        { id: 25, description: 'Tequila', discontinued: false },
      ])
      .on(`GET ${SHELF}`, () => shelf)
      .on(`POST ${SHELF}`, ({ body }: { body: { productId: number } }) => {
        if (body.productId === 22) return status(500);
        shelf.push({ id: shelf.length + 1, productId: body.productId });
        return null;
      });
    await screen.open(LocationProductSetupCtrl);
    await enter(screen);
    await screen.tap('Search');
    await screen.tap('Spirits');
    return { screen, shelf };
  }

  it('are added as listed, one after another, and those that were not are named', async () => {
    const { screen } = await open();
    const sent = () =>
      screen.server.requests
        .filter(({ method }) => method === 'POST')
        .map(({ body }) => body.productId);
    const reads = () => screen.server.calls.filter((call) => call === `GET ${SHELF}`).length;
    const before = reads();
    screen.dialogs.answers['Adding All Products'] = ['Add All'];
    await screen.tap('Add All Products');
    // Gin, rum, Tequila is the order of the list, regardless of case. Sake, which has no
    // discontinued flag, and the discontinued Absinthe are left out; 25 is sent although 22
    // failed, and the shelf is read once after the whole run.
    expect(sent()).toEqual([21, 22, 25]);
    expect(reads()).toBe(before + 1);
    expect(screen.dialogs.shown.at(-1)?.text).toBe('These products could not be added:\n\nrum');
  });

  it('are on the shelf, though somebody went back to it at once', async () => {
    const { screen } = await open();
    const adding = later();
    const read = 'GET inventory/productLocations/v2/4/products';
    // One pending promise serves the POSTs, so adding is still under way when the shelf is opened.
    // The shelf must wait for it to end; read earlier, it would lack the new products.
    screen.server.on(`POST ${SHELF}`, () => adding.promise).on(read, []);
    screen.dialogs.answers['Adding All Products'] = ['Add All'];
    await screen.tap('Add All Products');
    screen.leave();
    await screen.open(InventorySetupCtrl);
    await enter(screen);
    expect(screen.server.calls).not.toContain(read);
    adding.resolve(null);
    await screen.ready();
    expect(screen.server.calls.indexOf(read)).toBeGreaterThan(
      screen.server.calls.lastIndexOf(`POST ${SHELF}`),
    );
  });

  it('leave the screen when the next level cannot be read', async () => {
    const { screen } = await open();
    expect(screen.text).toContain('Products in Category');
    await screen.tap('All Categories');
    expect(screen.text).not.toContain('Products in Category');
    screen.server.on('GET inventory/products/company/7', status(503));
    await screen.tap('Spirits');
    expect(screen.text).toContain('The products could not be loaded');
  });
});
