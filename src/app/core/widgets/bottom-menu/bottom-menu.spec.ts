/*
 * Drives the bottom menu through a small host component and checks what runs on a tap, in which
 * order, and what is listed. The host writes each call to `heard` together with the state of the
 * sheet at that moment, which makes the order visible. `open` must come first in a test, as it
 * clears that list and waits for the sheet.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { EventBus } from '../../event-bus';
import { BottomMenu, type BottomMenuOptions } from './bottom-menu';

const heard: string[] = [];

@Component({
  imports: [BottomMenu],
  template: `<bottom-menu
    [(options)]="menu"
    (openPhotoModal)="say('photo ' + $event.documentName)"
  />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Order {
  /**
   * Bound both ways, so the sheet's own closing shows up here as `show: false`.
   */
  readonly menu = signal<BottomMenuOptions<{ title: string; documentName: string }>>({
    show: true,
    showExistingItems: true,
    existingItems: [{ title: 'Transaction - 12/19/2018', documentName: 'a.jpg' }],
    items: [
      { title: 'Take photo', action: (tap) => this.say(`camera ${tap.type}`) },
      { title: 'Select photo', action: (tap) => tap.stopPropagation() },
    ],
  });

  constructor() {
    inject(EventBus).on('bottom-modal-closed', () => this.say('closed'));
  }
  say(what: string): void {
    // The state is read when the call arrives, so 'open' means that the sheet had not yet been
    // marked as closed.
    heard.push(`${what}, ${this.menu().show ? 'open' : 'shut'}`);
  }
}

describe('bottom menu', () => {
  // The modal moves out of the component's own element, so it is removed by hand; otherwise the
  // next test's `querySelector` could find the old one.
  afterEach(() => document.querySelector('ion-modal')?.remove());

  async function open(change: Partial<BottomMenuOptions> = {}) {
    heard.length = 0;
    TestBed.configureTestingModule({ providers: [provideIonicAngular()] });
    const fixture = TestBed.createComponent(Order);
    const { menu } = fixture.componentInstance;
    menu.update((options) => ({ ...options, ...change }) as typeof options);
    await fixture.whenStable();
    // It takes its place over the page when it opens.
    const modal = document.querySelector('ion-modal')!;
    // The content of the modal appears some time after the modal itself, and a tap needs the
    // entries to be there.
    await vi.waitFor(() => expect(modal.querySelector('ion-list')).not.toBeNull());
    const tap = (text: string) =>
      [...modal.querySelectorAll<HTMLElement>('ion-item')]
        .find((item) => item.textContent!.includes(text))!
        .click();
    return { menu, modal, tap };
  }

  // 'closed, open' is expected because the event goes out before `show` turns false.
  it.each([
    ['Take photo', ['camera click, open', 'closed, open']],
    ['Transaction', ['photo a.jpg, open', 'closed, open']],
  ])('runs the operation of "%s", says that it closes, then closes', async (entry, expected) => {
    const { menu, tap } = await open();
    tap(entry);
    expect(heard).toEqual(expected);
    expect(menu().show).toBe(false);
  });

  it('closes once however often the modal reports it', async () => {
    const { menu, modal } = await open();
    // The first event sets `show` to false and the second finds it so, which leaves one entry in
    // `heard`.
    modal.dispatchEvent(new Event('willDismiss'));
    modal.dispatchEvent(new Event('willDismiss'));
    expect(heard).toEqual(['closed, open']);
    expect(menu().show).toBe(false);
  });

  // 'Select photo' stops the propagation of its tap, and that is what keeps the sheet open.
  it('stays open when an operation keeps the tap to itself', async () => {
    const { menu, tap } = await open();
    tap('Select photo');
    expect(menu().show).toBe(true);
  });

  // Existing photos and new entries are switched off separately; with both off the list is empty.
  it.each([
    [{ showExistingItems: false }, ['Take photo', 'Select photo']],
    [{ disableAddNew: true }, ['Transaction - 12/19/2018']],
    [{ showExistingItems: false, disableAddNew: true }, []],
  ])('shows with %j: %j', async (change, entries) => {
    const { modal } = await open(change);
    const shown = [...modal.querySelectorAll('ion-item')].map((item) => item.textContent!.trim());
    expect(shown).toEqual(entries);
  });
});
