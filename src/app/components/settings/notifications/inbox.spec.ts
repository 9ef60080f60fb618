import { TestBed } from '@angular/core/testing';
import { later, type SentRequest, settled, status } from '../../../../testing/fake-server';
import { TestScreen } from '../../../../testing/test-screen';
import { InboxCtrl } from './inbox.ctrl';
import { FrameControls } from '../../../core/navigation/after-enter';
import { FROM_INBOX } from './message-access';
import { MessageDetailCtrl } from './message-detail.ctrl';

const PAGE = 'GET MessagingWebService/messages/person';
const MESSAGE = 'MessagingWebService/messages/message';
const items = [
  { id: '3', subject: 'Fridge 2', sendTime: 3, messageRead: false, urgent: true },
  { id: '2', subject: 'Roster', sendTime: 2, messageRead: true },
  { id: '1', subject: 'Stock count', sendTime: 1, messageRead: true },
];

/** There is no layout here: the end of the list is always in view. */
class AlwaysInView {
  constructor(private readonly tell: (entries: object[]) => void) {}
  observe(): void {
    queueMicrotask(() => this.tell([{ isIntersecting: true }]));
  }
  disconnect(): void {
    // Nothing is watched.
  }
}

describe('the inbox', () => {
  let screen: TestScreen;
  const rows = () =>
    [...screen.page.querySelectorAll('.subject')].map((row) =>
      row.textContent.trim().replace(/\s+/g, ' '),
    );
  const hold = async (subject: string) => {
    const item = [...screen.page.querySelectorAll('button')].find((one) =>
      one.textContent.includes(subject),
    )!;
    item.dispatchEvent(new PointerEvent('pointerdown'));
    await new Promise((resolve) => setTimeout(resolve, 550));
    // Its click meets what lies there by then.
    item.dispatchEvent(new PointerEvent('pointerup'));
    await screen.ready();
  };
  const check = async (label: string) => {
    const boxes = screen.page.querySelectorAll<HTMLElement>('[role=checkbox], ion-checkbox');
    const box = [...boxes].find((one) => one.textContent.includes(label))!;
    const detail = { checked: !(box as HTMLIonCheckboxElement).checked };
    if (box.matches('button')) box.click();
    else box.dispatchEvent(new CustomEvent('ionChange', { detail }));
    await screen.ready();
  };
  const checked = () =>
    [...screen.page.querySelectorAll('ion-checkbox')].map(({ checked }) => checked);

  beforeEach(async () => {
    vi.stubGlobal('IntersectionObserver', AlwaysInView);
    screen = new TestScreen();
    screen.server.on(PAGE, ({ query }: SentRequest) => ({
      items: query['page'] === '0' ? items : [],
    }));
    screen.server.on(`GET ${MESSAGE}`, items[1]);
    await screen.open(InboxCtrl);
  });
  afterEach(() => vi.unstubAllGlobals());

  it('opens the message tapped last, whatever the service says, and none after it was left', async () => {
    expect(rows()).toEqual(['Unread: Fridge 2 !', 'Roster', 'Stock count']);
    const first = later<unknown>();
    screen.server.on(`PUT ${MESSAGE}/markasread`, ({ query }: SentRequest) =>
      query['messageId'] === '3' ? first.promise : status(500),
    );
    const [fridge, roster] = screen.page.querySelectorAll('button');
    fridge.click();
    roster.click();
    await screen.ready();
    first.resolve(null);
    await screen.ready();
    expect(screen.go.mock.calls).toEqual([['tab.message', { id: '2' }, FROM_INBOX]]);
    roster.click();
    screen.leave();
    await settled();
    await settled();
    expect(screen.go).toHaveBeenCalledOnce();
  });

  it('selects several, and all that are loaded', async () => {
    await hold('Roster');
    expect(screen.text).toContain('1 Selected');
    expect(checked()).toEqual([false, false, true, false]);
    // A slow finger.
    await hold('Roster');
    await screen.tap('Delete selected messages');
    expect(screen.dialogs.shown.at(-1)?.text).toBe('At least one message must be selected!');

    await check('Select All Loaded');
    expect(checked()).toEqual([true, true, true, true]);
    await check('Fridge 2');
    expect(checked()).toEqual([false, false, true, true]);
    await screen.tap('End selection');
    expect(screen.text).toContain('Notifications');
    await hold('Fridge 2');
    expect(screen.text).toContain('1 Selected');
    await check('Fridge 2');
    expect(screen.text).toContain('0 Selected');
    // As the phone's back button does, which asks whether to leave the app at other times.
    TestBed.inject(FrameControls).backAction()!();
    await screen.ready();
    expect(screen.text).toContain('Notifications');
    expect(TestBed.inject(FrameControls).backAction()).toBeNull();
  });

  it('says how many of the selected could not be deleted, and selects none of them again', async () => {
    screen.server.on(`DELETE ${MESSAGE}`, ({ query }: SentRequest) =>
      query['messageId'] === '2' ? status(403) : null,
    );
    await hold('Roster');
    await check('Fridge 2');
    screen.dialogs.answers['Warning'] = ['No', 'Yes'];
    await screen.tap('Delete selected messages');
    expect(screen.server.calls).not.toContain(`DELETE ${MESSAGE}`);
    await screen.tap('Delete selected messages');
    expect(screen.dialogs.shown.at(-1)?.text).toMatch(/^1 of 2 messages could not be deleted/);
    expect(screen.text).toContain('0 Selected');
  });
});

describe('a message', () => {
  it('shows its body without scripts, and gives its place to the inbox once deleted', async () => {
    const screen = new TestScreen({ id: '3' });
    const message = '<p>At <b>9 °C</b><script>alert(1)</script></p>';
    const sent = { fromPersonName: 'Nora', sendDate: '2027-01-02T08:00:00' };
    let isThere = false;
    screen.server
      .on(`GET ${MESSAGE}`, () => (isThere ? { ...items[0], ...sent, message } : status(500)))
      .on(`DELETE ${MESSAGE}`, () => status(403));
    await screen.open(MessageDetailCtrl);
    expect(screen.text).toContain('The message could not be loaded');
    isThere = true;
    await screen.tap('Try Again');
    expect(screen.text).toContain('Fridge 2Nora | 1/2/2027At 9 °C');
    expect(screen.server.calls.join()).not.toContain('markasread');

    await screen.tap('Delete');
    expect(screen.dialogs.shown).toHaveLength(1);
    expect(screen.go).not.toHaveBeenCalled();
    screen.server.on(`DELETE ${MESSAGE}`, null);
    await screen.tap('Delete', 2);
    expect(screen.go.mock.calls).toEqual([['tab.inbox', {}, { location: 'replace' }]]);
  });
});
