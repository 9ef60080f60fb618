import { TestBed } from '@angular/core/testing';
import { StateService } from '@uirouter/core';
import { DefaultHeaders } from '../../../common/http/default-headers';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { fakePlatform } from '../../../testing/fake-platform';
import { FakeServer, later, status } from '../../../testing/fake-server';
import { memoryDatabase } from '../../../testing/memory-database';
import { Dialogs, type PopupOptions } from '../../core/dialogs/dialogs';
import { matchesCheckValue } from '../../core/session/check-value';
import { QuickLinkRecords } from '../../core/session/quick-link-record';
import { SignUpForm } from './sign-up-form';
import { SignUpLogin } from './sign-up-login.ctrl';

const SIGN_UP = 'POST RestWebServiceManager/trial/signup';
const answer = {
  loginToken: 'token-9',
  userId: '9',
  userPIN: null as string | null,
  permission: { roles: [1, 2], quickLinkActions: [{ appCommand: 'tab.count' }] },
  allowedCompanies: [
    { id: '12', corporateId: '3' },
    { id: '13', corporateId: '3' },
  ],
};

describe('a sign-up', () => {
  let server: FakeServer;
  let popups: PopupOptions[];
  let opened: string[];
  let form: SignUpForm;
  let lastStep: SignUpLogin;
  let storage: LocalStorageService;

  beforeEach(() => {
    popups = [];
    opened = [];
    server = new FakeServer();
    TestBed.configureTestingModule({
      providers: [
        SignUpForm,
        ...fakePlatform({ secrets: { accessToken: 'old', PIN: 'old' } }),
        server.provider,
        memoryDatabase(),
        { provide: StateService, useValue: { go: async (name: string) => opened.push(name) } },
        {
          provide: Dialogs,
          useValue: {
            showLoading: () => () => undefined,
            alert: async (popup: PopupOptions) => void popups.push(popup),
          },
        },
      ],
    });
    storage = TestBed.inject(LocalStorageService);
    form = TestBed.inject(SignUpForm);
    form.profile.setValue({ fname: ' Ann', lname: 'Lee ', email: 'ann@new.test' });
    form.company.controls.country.setValue('Ireland');
    form.company.patchValue({ companyname: 'Lee', companytype: 'Hotel', state: 'Cork' });
    form.login.setValue({ pw: 'secret', pwconfirm: 'secret' });
    lastStep = TestBed.runInInjectionContext(() => new SignUpLogin());
  });

  it('sends what was answered, and goes on signed in', async () => {
    server.on(SIGN_UP, answer);
    await lastStep.sendSignupInfo();
    expect(server.requests[0].body).toEqual({
      firstName: 'Ann',
      lastName: 'Lee',
      email: 'ann@new.test',
      companyName: 'Lee',
      companyType: 'Hotel',
      country: 'Ireland',
      state: 'Cork',
      password: 'secret',
    });
    expect(storage.getObject('userInfo')).toEqual({
      userId: '9',
      accessToken: 'token-9',
      userRoles: 2,
      corporateId: '3',
      allowedCompanies: answer.allowedCompanies,
    });
    const keys = ['accessToken', 'userName', 'currentPersonId', 'currentCompanyId'];
    expect(keys.map((key) => storage.get(key))).toEqual(['token-9', 'ann@new.test', '9', '12']);
    expect(storage.get('currentCorporateId')).toBe('3');
    expect(TestBed.inject(DefaultHeaders).get('velmic-login-token')).toBe('token-9');
    expect(TestBed.inject(QuickLinkRecords).current()?.quickLinkRows[0]).toHaveLength(1);
    expect([opened, storage.get('PIN')]).toEqual([['createPIN'], null]);
  });

  it('opens home when the service has given a PIN', async () => {
    server.on(SIGN_UP, { ...answer, userPIN: '4711' });
    await lastStep.sendSignupInfo();
    expect(opened).toEqual(['tab.home']);
    expect(matchesCheckValue('4711', storage.get('PIN'))).toBe(true);
  });

  it('sends a range chosen before the answer became "No"', async () => {
    server.on(SIGN_UP, answer);
    form.company.patchValue({ companygroup: 'no', outlets: '1 - 10 Outlets' });
    await lastStep.sendSignupInfo();
    expect(server.requests[0].body).toMatchObject({
      isMultipleOutlets: 'no',
      outletRange: '1 - 10 Outlets',
    });
  });

  it.each([
    ['refuses it', status(409, { message: 'Known address' }), 'Known address'],
    ['fails', status(500), 'try again later'],
    ['signs nobody in', { message: 'Closed on Monday' }, 'Closed on Monday'],
  ])('says so when the service %s, and keeps everything', async (_case, failure, reason) => {
    server.on(SIGN_UP, failure);
    await lastStep.sendSignupInfo();
    expect(popups).toMatchObject([{ text: expect.stringContaining(reason) }]);
    expect([opened, storage.get('accessToken'), storage.get('PIN')]).toEqual([[], 'old', 'old']);
    expect(form.login.getRawValue().pw).toBe('secret');

    server.on(SIGN_UP, answer);
    await lastStep.sendSignupInfo();
    expect(opened).toEqual(['createPIN']);
  });

  it('opens one account however often the button is tapped', async () => {
    const reply = later<unknown>();
    server.on(SIGN_UP, reply.promise);
    const taps = [lastStep.sendSignupInfo(), lastStep.sendSignupInfo()];
    reply.resolve(answer);
    await Promise.all(taps);
    expect(server.calls.filter((call) => call === SIGN_UP)).toHaveLength(1);
  });

  it.each<[string, (form: SignUpForm) => void, keyof SignUpForm]>([
    ['a name of blanks', ({ profile }) => profile.controls.fname.setValue(' '), 'profile'],
    ['half an address', ({ profile }) => profile.controls.email.setValue('ann@'), 'profile'],
    [
      'the state of another country',
      ({ company }) => company.controls.country.setValue('Spain'),
      'company',
    ],
    [
      'five characters',
      ({ login }) => login.setValue({ pw: '12345', pwconfirm: '12345' }),
      'login',
    ],
    ['a password changed later', ({ login }) => login.controls.pw.setValue('secret2'), 'login'],
  ])('does not go on with %s', (_case, change, step) => {
    expect(form[step].valid).toBe(true);
    change(form);
    expect(form[step].valid).toBe(false);
  });
});
