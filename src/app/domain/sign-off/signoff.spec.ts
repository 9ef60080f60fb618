/*
 * Drives the real sign-off dialog through its buttons, with a fake server behind the PIN check.
 * `open()` starts a signature, waits for the dialog in the page and returns helpers for tapping,
 * choosing and reading the outcome. The tests then compare what was sent, what is shown and whom
 * the signature is credited to, also when taps, closing and answers overlap.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later, settled, status } from '../../../testing/fake-server';
import { Dialogs } from '../../core/dialogs/dialogs';
import { ServerService } from '../../core/server/server.service';
import { AppTranslateService } from '../../core/vocabulary/app-translate.service';
import type { Employee } from '../employees/employee.service';
import { type SignoffRequest, SignoffService } from './signoff.service';

describe('the sign-off dialog', () => {
  const ana = { id: '1', firstName: 'Ana', lastName: 'Ruiz' };
  const tom = { id: '2', firstName: 'Tom', lastName: 'Baker' };
  let server: FakeServer;

  beforeEach(() => {
    server = new FakeServer();
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        provideIonicAngular({ animated: false }),
        ...fakePlatform(),
        { provide: ServerService, useValue: { getServerURL: () => FakeServer.baseUrl } },
      ],
    });
    TestBed.inject(AppTranslateService).translations.set({ OUTLET: 'Restaurant' });
  });
  // Some tests leave their dialog open, and the next `open()` would find that one in the document
  // first.
  afterEach(() => document.querySelectorAll('ion-modal').forEach((modal) => modal.remove()));

  async function open(request: Partial<SignoffRequest> = {}) {
    // Undefined while the dialog is open, null once it closed without a signer; the tests tell the
    // two apart.
    let answer: Employee | null | undefined;
    const signed = TestBed.inject(SignoffService).sign({ employees: [ana, tom], ...request });
    void signed.then((employee) => (answer = employee));
    const dialog = await vi.waitFor(() => {
      const found = document.querySelector('signoff-dialog');
      expect(found).not.toBeNull();
      return found!;
    });
    // Closing takes its time, in which answers can come.
    const modal = dialog.closest('ion-modal')!;
    // Bound to the modal, because the delayed replacement calls it as a plain function.
    const dismiss = modal.dismiss.bind(modal);
    modal.dismiss = () => settled().then(() => dismiss());
    // Gives undefined when there is no such button, which the last test relies on.
    const button = (name: string) =>
      [...dialog.querySelectorAll('button')].find(
        (b) => (b.ariaLabel ?? b.textContent?.trim()) === name,
      );
    return {
      dialog,
      signed,
      answer: () => answer,
      button,
      // Waits after each tap, so a check whose answer is ready has finished before the next one.
      // Tests of overlapping taps call `click()` directly instead.
      tap: async (...names: string[]) => {
        for (const name of names) {
          button(name)!.click();
          await settled();
        }
      },
      choose: async (place: number) => {
        const list = dialog.querySelector('select')!;
        list.selectedIndex = place;
        // Setting `selectedIndex` from code fires no event, so the dialog would not notice the
        // choice.
        list.dispatchEvent(new Event('change'));
        await settled();
      },
      failure: () => dialog.querySelector('.failure')!.textContent,
    };
  }

  // An empty second column stands for an accepted PIN. The JSON value true is refused here, since
  // only the texts count for a PIN.
  it.each([
    ['SUCCESS', ''],
    ['true', ''],
    [true, 'Incorrect PIN.'],
    ['FAIL', 'Incorrect PIN.'],
    [status(500), 'The PIN could not be checked. Please try again.'],
  ])('answers the result %j with "%s"', async (result, failure) => {
    server.on('POST security/auth', result instanceof Response ? result : { result });
    const { signed, answer, tap, choose, failure: shown } = await open();
    // The 5 goes beyond four digits and is ignored, the deletion leaves 123, and the 0 makes it
    // 1230.
    await tap('1', '2', '3', '4', '5', 'Delete digit', '0');
    await choose(1);
    await tap('Continue');
    expect(server.requests[0].body).toEqual({ userId: '2', password: null, pin: '1230' });
    // After a failure the answer is still undefined: the dialog stays open for another try.
    if (failure) expect([shown(), answer()]).toEqual([failure, undefined]);
    else expect(await signed).toBe(tom);
  });

  it('begins anew with the first digit after a wrong PIN, unless one is taken away', async () => {
    server.on('POST security/auth', { result: 'FAIL' });
    const { tap } = await open();
    // The 5 after the refused 1234 starts a new PIN, so 5678 is sent.
    await tap('1', '2', '3', '4', 'Continue', '5', '6', '7', '8', 'Continue');
    // Deleting keeps the rest of the refused PIN: 567, then 5679.
    await tap('Delete digit', '9', 'Continue');
    const sent = () => server.requests.map(({ body }) => body.pin);
    expect(sent()).toEqual(['1234', '5678', '5679']);
    // It may have been right.
    server.on('POST security/auth', () => status(503));
    // The 5 replaces the refused 5679. The failed check keeps it, so 6 and 0 make 560.
    await tap('5', 'Continue', '6', '0', 'Continue');
    expect(sent().slice(3)).toEqual(['5', '560']);
  });

  it('credits whoever was chosen at the tap, once', async () => {
    const answer = later<unknown>();
    server.on('POST security/auth', answer.promise);
    const { signed, button, tap, choose } = await open();
    await tap('1');
    button('Continue')!.click();
    // Comes while the first check is still running and must not send a second request.
    button('Continue')!.click();
    // Moves the choice to Tom while Ana's PIN is being checked.
    await choose(1);
    answer.resolve({ result: 'SUCCESS' });
    expect(await signed).toBe(ana);
    expect(server.requests).toHaveLength(1);
  });

  it.each(['Close', 'Back'])('drops an answer that comes after "%s"', async (name) => {
    const answer = later<unknown>();
    server.on('POST security/auth', answer.promise);
    const { signed, tap, button } = await open();
    await tap('1', 'Continue');
    button(name)!.click();
    // The delayed dismissal is still running, so this yes arrives before `sign()` has its result.
    answer.resolve({ result: 'SUCCESS' });
    expect(await signed).toBeNull();
  });

  it('is signed by nobody once the tablet goes to the next person', async () => {
    const answer = later<unknown>();
    server.on('POST security/auth', answer.promise);
    const { signed, tap } = await open();
    await tap('1', 'Continue');
    // Ends the popup from outside the dialog, without a tap on any of its buttons.
    TestBed.inject(Dialogs).personLeft();
    answer.resolve({ result: 'SUCCESS' });
    expect(await signed).toBeNull();
  });

  it('says that nobody can sign', async () => {
    const { dialog, button } = await open({ employees: [] });
    expect(dialog.textContent).toContain('no managers in the system for this restaurant. Only');
    expect(button('1')).toBeUndefined();
  });
});
