/*
 * Opens three of the screens in the test harness, taps and types as a user would, and checks what
 * the page then shows.
 */
import { TestScreen } from '../../testing/test-screen';
import { ProductsController } from './products.ctrl';
import { SalesWages } from './sales-wages';
import { ViewMessage } from './view-message';

it('tries the table of products out', async () => {
  const screen = new TestScreen();
  await screen.open(ProductsController);
  // Reads the page afresh on each call, so one helper serves before and after each step.
  const names = () => [...screen.page.querySelectorAll('a p')].map((name) => name.textContent);
  await screen.tap('Clear');
  await screen.tap('Add Product');
  await screen.type('Name', 'Soup');
  await screen.tap('Add Product');
  expect(names()).toEqual(['Pizza', 'Soup']);
  await screen.tap('Clear');
  await screen.tap('Load');
  // Load matters here: Clear empties the list on the page by itself, and only reading the table
  // again shows that the rows are gone too.
  expect(names()).toEqual([]);
});

it('shows the fixed menu of staff management', async () => {
  const screen = new TestScreen();
  await screen.open(SalesWages);
  await screen.tap('Menu');
  const links = [...screen.page.querySelectorAll('a')];
  expect(links.map((link) => [link.textContent.trim(), link.hash])).toEqual([
    ['Home', '#/tab/home'],
  ]);
});

it('keeps the picture that an address names among its own', async () => {
  const screen = new TestScreen({ item: '../data/a?b' });
  await screen.open(ViewMessage);
  expect(screen.page.querySelector('img')!.getAttribute('src')).toBe('img/..%2Fdata%2Fa%3Fb.jpg');
});
