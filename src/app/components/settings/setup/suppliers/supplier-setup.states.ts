/*
 * Declares the screens for suppliers and their products, with the name that the controllers
 * navigate by, the address and the title. Ids are part of the address, while titles travel beside
 * it as parameters that default to ''. The code of a screen is imported when its screen function
 * is called.
 */
import type { ScreenState } from '../../../../core/navigation/screen-state';

/** Details and edit form of a supplier have one address, which opens the details. */
export const supplierSetupStates: ScreenState[] = [
  {
    name: 'tab.supplierSetup',
    url: '/setup/supplier/:companyId/',
    title: 'Settings - Supplier Setup',
    root: true,
    keep: 'for all parameters',
    screen: () => import('./supplier-setup.ctrl').then((m) => m.SupplierSetupCtrl),
  },
  {
    name: 'tab.supplierDetailSetup',
    url: '/setup/supplier/:companyId/editSupplier/:supplierId',
    title: 'Settings - Supplier Details Setup',
    keep: false,
    params: { supplierTitle: '' },
    // supplierTitle is not in the url, so a start at the address itself finds it empty.
    screen: () => import('./supplier-detail-setup.ctrl').then((m) => m.SupplierDetailSetupCtrl),
  },
  {
    name: 'tab.addSupplierSetup',
    url: '/setup/supplier/:companyId/addSupplier/',
    title: 'Settings - Add Supplier Setup',
    keep: false,
    screen: () => import('./add-supplier-setup.ctrl').then((m) => m.NewSupplierSetupCtrl),
  },
  {
    name: 'tab.editSupplierSetup',
    url: '/setup/supplier/:companyId/editSupplier/:supplierId',
    title: 'Settings - Edit Supplier Setup',
    keep: false,
    params: { supplierTitle: '' },
    // Same class and same url as tab.supplierDetailSetup, so the two can be told apart by name but
    // not by address.
    screen: () => import('./supplier-detail-setup.ctrl').then((m) => m.SupplierDetailSetupCtrl),
  },
  {
    name: 'tab.supplierProductSetup',
    url: '/setup/supplier/:companyId/supplier/:supplierId/products',
    title: 'Settings - Supplier Product Setup',
    keep: false,
    params: { supplierTitle: '' },
    screen: () => import('./supplier-product-setup.ctrl').then((m) => m.SupplierProductSetupCtrl),
  },
  {
    name: 'tab.addSupplierProductSetup',
    url: '/setup/supplier/:companyId/:supplierId/addProduct',
    title: 'Settings - Add Supplier Product Setup',
    keep: false,
    params: { supplierTitle: '' },
    // Supplier 9 of outlet 7 gives /setup/supplier/7/9/addProduct.
    screen: () => import('./add-supplier-product.ctrl').then((m) => m.NewSupplierProductSetupCtrl),
  },
  {
    name: 'tab.editSupplierProductSetup',
    url: '/setup/supplier/:companyId/:supplierId/editProduct/:productId',
    title: 'Settings - Edit Supplier Product Setup',
    keep: false,
    params: { productTitle: '', supplierTitle: '' },
    // Carries two titles beside the address; the product list passes '' for a product without a
    // description.
    screen: () =>
      import('./edit-supplier-product.ctrl').then((m) => m.SupplierProductDetailSetupCtrl),
  },
];
