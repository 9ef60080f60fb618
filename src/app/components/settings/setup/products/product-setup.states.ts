/*
 * Lists the router states for setting up products, from the choice of type through the category
 * level to the forms for adding and editing. All but the first need a treeId, which is not part of
 * their address, and share one redirect that checks for it.
 */
import type { ScreenState } from '../../../../core/navigation/screen-state';

/** Travel in memory alone: an address without them leads to the product types. */
const IN_MEMORY = { treeId: '', productType: '' };
/**
 * Returning undefined lets the transition go on. Opening /setup/product/7/addCategory/ directly
 * leaves treeId at its default '', so the visitor lands on tab.productSetup with companyId 7.
 */
const redirectTo: ScreenState['redirectTo'] = (transition) => {
  const { companyId, treeId } = transition.params();
  return treeId ? undefined : { state: 'tab.productSetup', params: { companyId } };
};

/** The first two have one address, which opens the first of them. */
export const productSetupStates: ScreenState[] = [
  {
    name: 'tab.productSetup',
    url: '/setup/product/:companyId/',
    title: 'Settings - Product Setup',
    root: true,
    keep: false,
    // Imported on demand, as are the screens below, so a screen's code is loaded when its state
    // first needs it.
    screen: () => import('./product-setup.ctrl').then((m) => m.ProductSetupCtrl),
  },
  {
    name: 'tab.productCategorySetup',
    url: '/setup/product/:companyId/',
    title: 'Settings - Product Category Setup',
    params: IN_MEMORY,
    redirectTo,
    screen: () => import('./product-category-setup.ctrl').then((m) => m.ProductCategorySetupCtrl),
  },
  {
    name: 'tab.addCategorySetup',
    url: '/setup/product/:companyId/addCategory/',
    title: 'Settings - Add Product Category Setup',
    keep: false,
    params: { ...IN_MEMORY, parentId: '', parentName: '' },
    redirectTo,
    screen: () => import('./add-category-setup.ctrl').then((m) => m.NewCategorySetupCtrl),
  },
  {
    name: 'tab.editCatgorySetup',
    url: '/setup/product/:companyId/editCategory/:categoryId',
    title: 'Settings - Edit Product Category Setup',
    keep: false,
    params: { ...IN_MEMORY, categoryTitle: '' },
    redirectTo,
    // The address names the category but not its tree, so a bookmarked edit page also goes through
    // the redirect. categoryTitle travels in memory too.
    screen: () => import('./edit-category-setup.ctrl').then((m) => m.CategoryDetailSetupCtrl),
  },
  {
    name: 'tab.addProductSetup',
    url: '/setup/product/:companyId/addProduct/',
    title: 'Settings - Add Product Setup',
    keep: false,
    params: { ...IN_MEMORY, parentId: '', parentName: '' },
    redirectTo,
    screen: () => import('./add-product-setup.ctrl').then((m) => m.NewProductSetupCtrl),
  },
  {
    name: 'tab.editProductSetup',
    url: '/setup/product/:companyId/editProduct/:productId',
    title: 'Settings - Edit Product Setup',
    keep: false,
    params: { ...IN_MEMORY, productTitle: '' },
    redirectTo,
    // Whoever opens this state has to pass treeId along with productId; the product's id alone
    // does not get past the redirect.
    screen: () => import('./edit-product-setup.ctrl').then((m) => m.ProductDetailSetupCtrl),
  },
];
