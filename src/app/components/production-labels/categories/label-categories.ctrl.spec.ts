/*
 * Checks that changing the outlet during a load leaves nothing of the old outlet behind. One
 * setting of outlet 7 is held back until outlet 8 has been chosen and its categories have failed
 * to load, and only then does the late answer arrive.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService } from '@uirouter/core';
import { ApiService } from '../../../../common/api.service';
import { SettingsStore } from '../../../../platform/ports';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer, later, status } from '../../../../testing/fake-server';
import { ProductionPrintingCategoriesCtrl } from './label-categories.ctrl';

it('keeps neither the categories nor the search of the outlet that was left', async () => {
  const slowTree = later();
  const server = new FakeServer()
    .on('GET settings/7/STOCK_LABEL_TREE_ID', () => slowTree.promise)
    .on('GET settings/8/CAN_SEARCH_LABELS_AT_ROOT_LEVEL', { value: false })
    .on('GET settings/8/ALLOW_PRINT_INVENTORY_PRODUCTS', { value: 'true' })
    .on('GET inventory/labels/categories/7', [{ id: 1, description: 'Fish' }])
    .on('GET inventory/labels/categories/8', status(503));
  const allowedCompanies = [
    { id: '7', companyName: 'Quay' },
    { id: '8', companyName: 'Mill' },
  ];
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular(),
      server.provider,
      ...fakePlatform({
        settings: { currentCompanyId: '7', label_tree_id: '70' },
        secrets: { userInfo: JSON.stringify({ allowedCompanies }) },
      }),
      { provide: StateService, useValue: {} },
    ],
  });
  TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
  const settings = TestBed.inject(SettingsStore);
  const fixture = TestBed.createComponent(ProductionPrintingCategoriesCtrl);
  const page = fixture.nativeElement as HTMLElement;
  await fixture.whenStable();
  // The '70' from an earlier visit is gone although the new answer is still outstanding.
  expect(settings.get('label_tree_id')).toBe('');

  page
    .querySelector('ion-select')!
    .dispatchEvent(new CustomEvent('ionChange', { detail: { value: '8' } }));
  await vi.waitFor(() => expect(page.textContent).toContain('The categories could not be loaded'));
  // The late '71' belongs to outlet 7 and must not be stored now that 8 is shown.
  slowTree.resolve({ value: '71' });
  await vi.waitFor(() => expect(settings.get('labels_allow_search_of_all_products')).toBe('false'));
  // An absence cannot be waited for, so a late write gets 20 milliseconds to show up.
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(settings.get('label_tree_id')).toBe('');
  // Neither the old outlet's category nor the text for an empty list may stand in for a failed
  // load.
  expect(page.textContent).not.toMatch(/Fish|No Categories/);
  // The last request carries the inventory setting of outlet 8, so it was sent after that setting
  // had been read.
  expect(server.requests.at(-1)?.query).toEqual({ includeInventory: 'true' });
});
