import { expect, it } from 'vitest';
import { importFault } from './layers.mjs';

const count = 'src/app/components/inventory/inventory-count';
const orders = 'src/app/components/inventory/orders';

it.each([
  [`${count}/edit.ctrl.ts`, `${count}/rules/conflicts`],
  [`${count}/edit.ctrl.ts`, `${orders}/orders`],
  [`${count}/edit.ctrl.ts`, 'src/app/components/inventory/stock-units'],
  [`${count}/edit.ctrl.ts`, 'src/app/core/clock'],
  [`${count}/edit.ctrl.ts`, 'src/app/domain/inventory/stock-takes'],
  ['src/classic/orders/orders.ctrl.ts', 'src/common/outlet'],
  ['src/classic/orders/orders.ctrl.ts', `${orders}/list/order-row`],
  ['src/app/core/clock.spec.ts', 'src/testing/fake-platform'],
  ['src/app/core/clock.spec.ts', 'src/platform/browser/files'],
  ['src/testing/fake-platform.ts', 'src/platform/browser/files'],
  ['src/common/http/server-http.ts', 'src/platform/ports'],
  ['src/platform/phone/facts.ts', 'package.json'],
  ['src/main.ts', 'src/platform/platform'],
  ['src/app/screens.ts', `${count}/inventory-count.states`],
  ['server/routes/orders.ts', 'src/common/outlet'],
])('%s may import %s', (from, to) => {
  expect(importFault(from, to)).toBeNull();
});

it.each([
  [`${count}/edit.ctrl.ts`, `${orders}/order-totals`],
  [`${count}/edit.ctrl.ts`, 'src/app/components/main/home.ctrl'],
  [`${count}/edit.ctrl.ts`, 'src/classic/orders/orders.ctrl'],
  [`${count}/edit.ctrl.ts`, 'src/testing/fake-platform'],
  ['src/app/core/clock.ts', `${count}/inventory-count`],
  ['src/app/core/clock.ts', 'src/app/domain/inventory/stock-takes'],
  ['src/app/domain/inventory/stock-takes.ts', `${count}/inventory-count`],
  ['src/app/core/clock.ts', 'src/app/screens'],
  ['src/app/core/clock.ts', 'src/platform/browser/files'],
  ['src/common/outlet.ts', 'src/app/core/clock'],
  ['src/platform/ports.ts', 'src/common/outlet'],
  ['src/app/app.ts', 'src/platform/platform'],
])('%s must not import %s', (from, to) => {
  expect(importFault(from, to)).not.toBeNull();
});
