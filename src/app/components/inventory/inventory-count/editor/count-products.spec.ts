import { type SentRequest, status } from '../../../../../testing/fake-server';
import { CountEditorTest, sampleCount } from '../../../../../testing/count-editor';
import { CountProducts } from './count-products';
import { CountSheet } from './count-sheet';

const SEARCH = 'GET inventory/counting/stock-take/products';
const FALLBACK = 'GET inventory/products/company/2';
const PLACE = 'POST inventory/productLocations/bar/products';
const LINE = 'GET InventoryWebService/inventory/count/line';

describe('adding a product to a count', () => {
  const gin = { id: 'Gin', description: 'Gin' };
  const wine = { id: 'Wine', description: 'a white wine' };
  let editor: CountEditorTest;
  let products: CountProducts;
  let sheet: CountSheet;

  beforeEach(async () => {
    editor = new CountEditorTest();
    editor.server
      .on(SEARCH, [gin, wine])
      .on(PLACE, { id: 'pl1' })
      .on(LINE, ({ query }: SentRequest) => ({
        locationId: 'bar',
        productId: query['productLocationId'] === 'pl1' ? 'Gin' : query['productId'],
        productDescription: 'Gin',
        unitDescription: 'Bottle',
      }));
    await editor.open('inventoryCountListView', '5');
    products = editor.service(CountProducts);
    sheet = editor.service(CountSheet);
    await editor.choose('Bar');
  });

  const search = async (text: string) => {
    await editor.tap('Add Products');
    sheet.searchText.set(text);
    await products.getProductsList();
  };

  it('finds it, puts it into the location and lists it first', async () => {
    await search('w');
    expect(products.productsList()).toEqual([wine, gin]);
    expect(products.inventoryProductCounts().get('Wine')).toBe(1);
    sheet.searchText.set('');

    await products.addProductToLocation(gin);
    await editor.ready();
    expect(products.isOpen()).toBe(false);
    expect(editor.server.requests.find(({ method }) => method === 'POST')?.body).toEqual({
      companyId: '2',
      id: null,
      itemOrder: -1,
      locationId: 'bar',
      productId: 'Gin',
    });
    expect(editor.lines).toEqual([
      ['Gin', ''],
      ['Wine', ''],
    ]);
    expect(editor.location).toBe('Bar [0/2]');
    await editor.type(0, 'unit', '2');
    expect(editor.location).toBe('Bar [1/2]');
  });

  it('counts the lines of products and locations whose ids come as numbers', async () => {
    const numbers = { locationId: 7, productId: 12 } as object;
    const [line] = sampleCount().countLines;
    const [location] = sampleCount().locations;
    editor.newCount = sampleCount({
      locations: [{ ...location, ...({ id: 7 } as object) }],
      countLines: [{ ...line, ...numbers }],
    });
    editor.server
      .on(SEARCH, [{ id: 12, description: 'Wine' }])
      .on('POST inventory/productLocations/7/products', { id: 1 })
      .on(LINE, { ...line, ...numbers });
    await editor.open('inventoryCountListView', '5');
    products = editor.service(CountProducts);
    sheet = editor.service(CountSheet);
    await editor.choose('Cellar');
    await search('wine');
    const [found] = products.productsList()!;
    expect(products.inventoryProductCounts().get(found.id)).toBe(1);
    await products.addProductToLocation(found);
    await editor.ready();
    expect(editor.location).toBe('Cellar [0/2]');
  });

  it('is not offered for all locations together', async () => {
    await editor.choose('All');
    expect(editor.button('Add Products')!.disabled).toBe(true);
  });

  it('searches among all stock items when the first search fails, and says when that fails too', async () => {
    editor.server.on(SEARCH, () => status(500)).on(FALLBACK, [gin]);
    await search('gin');
    expect(products.productsList()).toEqual([gin]);
    editor.server.on(FALLBACK, () => status(500));
    await products.getProductsList();
    expect(editor.popups).toEqual(['Error Downloading Products']);
  });

  it('asks for a search term', async () => {
    await search(' ');
    expect(editor.popups).toEqual(['Please enter a search term\n(e.g., bread, apple juice)']);
    expect(editor.server.calls).not.toContain(SEARCH);
  });

  it.each([
    [PLACE, 'Error Saving Product Location'],
    [LINE, 'Product Not Added'],
  ])('says that %s failed', async (call, title) => {
    vi.spyOn(console, 'error').mockReturnValue();
    editor.server.on(call, () => status(500));
    await search('gin');
    await products.addProductToLocation(gin);
    expect(editor.popups).toEqual([title]);
    expect(editor.dialogs.loading()).toBe(false);
  });
});
