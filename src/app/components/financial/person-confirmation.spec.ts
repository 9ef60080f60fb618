import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later, status } from '../../../testing/fake-server';
import { screenReady } from '../../../testing/screen-ready';
import { TestDialogs } from '../../../testing/test-dialogs';
import { withTextIds } from '../../../common/record-json';
import { Dialogs } from '../../core/dialogs/dialogs';
import { ServerService } from '../../core/server/server.service';
import { PersonConfirmation } from './person-confirmation';

describe('somebody who confirms', () => {
  const people = () =>
    withTextIds([
      { id: 2, knownAs: 'Bob' },
      { id: 42, knownAs: 'adam' },
    ]) as unknown as { id: string; knownAs: string }[];
  let server: FakeServer;
  let dialogs: TestDialogs;
  let connected: boolean;

  beforeEach(() => {
    connected = true;
    server = new FakeServer().on('POST security/auth', { result: true });
    TestBed.configureTestingModule({
      providers: [
        server.provider,
        provideIonicAngular({ animated: false }),
        ...fakePlatform(),
        { provide: Dialogs, useClass: TestDialogs },
        {
          provide: ServerService,
          useValue: {
            getServerURL: () => FakeServer.baseUrl,
            checkConnection: async () => ({ connected }),
          },
        },
      ],
    });
    dialogs = TestBed.inject(Dialogs) as TestDialogs;
  });

  async function open(inputs: Record<string, unknown> = {}) {
    const fixture = TestBed.createComponent(PersonConfirmation);
    const set = (values: Record<string, unknown>) => {
      for (const [name, value] of Object.entries(values))
        fixture.componentRef.setInput(name, value);
    };
    set({ people: people(), by: 'PIN', area: 'Cash management', ...inputs });
    await screenReady(fixture);
    const page = fixture.nativeElement as HTMLElement;
    const confirmed: string[] = [];
    fixture.componentInstance.confirmed.subscribe(({ knownAs }) => confirmed.push(knownAs));
    const enter = (field: string, event: string, value: unknown) =>
      page.querySelector(field)!.dispatchEvent(new CustomEvent(event, { detail: { value } }));
    return {
      set,
      confirmed,
      ready: () => screenReady(fixture),
      names: () => [...page.querySelectorAll('ion-select-option')].map((one) => one.textContent),
      choose: (id: string) => enter('ion-select', 'ionChange', id),
      type: (text: string) => enter('ion-input', 'ionInput', text),
      verify: async () => {
        page.querySelector('ion-button')!.click();
        await screenReady(fixture);
      },
    };
  }

  it('is asked for a connection first, then for what is missing', async () => {
    connected = false;
    const form = await open();
    await form.verify();
    connected = true;
    await form.verify();
    form.choose('42');
    await form.verify();
    form.type('1234');
    form.set({ isComplete: false });
    await form.verify();
    expect(dialogs.shown.map(({ title }) => title)).toEqual([
      'Poor Internet Connection',
      'Missing Fields',
      'Missing Fields',
      'Missing Fields',
    ]);
    expect(server.requests).toEqual([]);
  });

  it.each([
    [{ by: 'PIN' }, ['adam', 'Bob'], { userId: '42', pin: '12' }],
    [{ by: 'Password' }, ['adam', 'Bob'], { userId: '42', password: '12' }],
    // As the service lists them, and names them.
    [{ by: 'PIN', who: 'Witness', area: undefined }, ['Bob', 'adam'], { userId: 42, pin: '12' }],
  ])('sends only what was typed: %j', async (inputs, names, body) => {
    const form = await open(inputs);
    expect(form.names()).toEqual(names);
    form.choose('42');
    form.type('12');
    await form.verify();
    expect(server.requests[0].body).toEqual(body);
    expect(form.confirmed).toEqual(['adam']);
  });

  it.each([
    [{ result: 'FAIL' }, 'Authentication error'],
    [{}, 'Authentication error'],
    [status(500), 'could not be checked'],
  ])('is told after the answer %j', async (answer, text) => {
    server.on('POST security/auth', answer);
    const form = await open();
    form.choose('2');
    form.type('12');
    await form.verify();
    expect(dialogs.shown.at(-1)?.text).toContain(text);
    expect(form.confirmed).toEqual([]);
  });

  it('is nobody any more once other people are listed', async () => {
    const answer = later<unknown>();
    server.on('POST security/auth', answer.promise);
    const form = await open();
    form.choose('2');
    form.type('12');
    await form.verify();
    form.set({ people: people() });
    answer.resolve({ result: true });
    await form.ready();
    expect(form.confirmed).toEqual([]);
    await form.verify();
    expect(dialogs.shown.at(-1)?.title).toBe('Missing Fields');
  });
});
