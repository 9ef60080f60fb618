/*
 * Opens real popups through `NotePopup.ask` and drives them in the DOM as a person would: text
 * arrives as an `ionInput` event, and buttons are found by their label. The local `ask` hands back
 * the pending answer together with these helpers, so that a test can look at the popup before it
 * awaits the answer.
 */
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { fakePlatform } from '../../../testing/fake-platform';
import { settled } from '../../../testing/fake-server';
import { Dialogs } from './dialogs';
import { NotePopup, type NoteRequest } from './note-popup';

describe('a text that is asked for', () => {
  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideIonicAngular({ animated: false }), ...fakePlatform()],
    });
  });
  // `ask` takes the first `popup-view` in the whole document, so a modal left behind would be
  // mistaken for that of the next test.
  afterEach(() => document.querySelectorAll('ion-modal').forEach((modal) => modal.remove()));

  async function ask(request: Partial<NoteRequest>) {
    const answer = TestBed.inject(NotePopup).ask({ title: 'Why?', save: 'Submit', ...request });
    const popup = await vi.waitFor(() => {
      const found = document.querySelector('popup-view');
      expect(found?.querySelector('ion-textarea')).toBeTruthy();
      return found!;
    }, 20_000);
    // The promise travels inside an object: returned bare from an async function, it would hold up
    // the caller until the popup closed, and nobody could tap.
    return {
      answer,
      popup,
      type: (value: string) =>
        popup
          .querySelector('ion-textarea')!
          .dispatchEvent(new CustomEvent('ionInput', { detail: { value } })),
      tap: async (name: string) => {
        const buttons = [...popup.querySelectorAll('ion-button')];
        buttons.find(({ textContent }) => textContent?.trim() === name)!.click();
        await settled();
      },
      fault: () => popup.querySelector('.fault')!.textContent,
    };
  }

  it('is demanded where something depends on it', async () => {
    const demand = 'Please enter an explanation.';
    const { answer, popup, type, tap, fault } = await ask({ demand });
    expect(popup.querySelectorAll('ion-button')).toHaveLength(1);
    // Blanks count as no text, since the check trims them; the popup stays open and shows the
    // demand.
    type('  ');
    await tap('Submit');
    expect(fault()).toBe(demand);
    type('Lost a roll');
    await settled();
    expect(fault()).toBe('');
    await tap('Submit');
    expect(await answer).toBe('Lost a roll');
  });

  // The empty text is an answer of its own: "Submit" gives '' for a note that was cleared, whereas
  // null means that nothing was saved.
  it.each([
    ['Cancel', null],
    ['Submit', ''],
  ])('may stay empty elsewhere: "%s" gives %j', async (button, expected) => {
    const { answer, type, tap } = await ask({ note: 'Before', cancel: 'Cancel', maxLength: 250 });
    type('');
    await tap(button);
    expect(await answer).toBe(expected);
  });

  it('gives nothing when its screen is left', async () => {
    const { answer, type } = await ask({ closesWithScreen: true });
    type('Typed');
    TestBed.inject(Dialogs).screenLeft();
    expect(await answer).toBeNull();
  });
});
