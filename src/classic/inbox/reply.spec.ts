/*
 * Opens the reply dialog as a parent would, looks at its title, field and buttons, cancels it, and
 * checks the list of responses.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { screenReady } from '../../testing/screen-ready';
import { ReplyDialog, responses } from './reply';

it('takes a reply, which nobody can submit yet, and closes by "Cancel"', async () => {
  TestBed.configureTestingModule({ providers: [provideIonicAngular({ animated: false })] });
  const fixture = TestBed.createComponent(ReplyDialog);
  // Plays the parent's part: the dialog only emits `closed`, and stays open until somebody sets
  // `isOpen` to false.
  const closed = vi.fn(() => fixture.componentRef.setInput('isOpen', false));
  fixture.componentInstance.closed.subscribe(closed);
  fixture.componentRef.setInput('isOpen', true);
  await screenReady(fixture);
  const dialog = document.querySelector('ion-modal')!;
  // Finds a button by its text. One that is missing gives undefined, and the next access to it
  // throws.
  const button = (name: string) =>
    [...dialog.querySelectorAll('ion-button')].find((one) => one.textContent.trim() === name)!;
  expect(dialog.querySelector('ion-title')!.textContent).toBe('Reply');
  expect(dialog.querySelector('ion-textarea')!.placeholder).toBe('Reply here...');
  expect(button('Submit').disabled).toBe(true);
  button('Cancel').click();
  await screenReady(fixture);
  expect(closed).toHaveBeenCalled();
  expect(responses.map(({ name }) => name)).toEqual([
    'Approve',
    'Deny',
    'Request More Information',
  ]);
});
