import { TestBed } from '@angular/core/testing';
import { fakePlatform } from '../../../testing/fake-platform';
import { ScreenAccess } from './screen-access';

const nobody = {};
const withoutPin = { accessToken: 'token-7', userInfo: '{"userRoles":1}' };
const withPin = { ...withoutPin, PIN: 'check value' };
const staff = { ...withPin, userInfo: '{"userRoles":0}' };

describe('who gets in', () => {
  it.each([
    ['tab.home', nobody, 'signin'],
    ['staffportal.home', nobody, 'signin'],
    ['enterPIN', nobody, 'signin'],
    ['createPIN', nobody, 'signin'],
    ['lockScreen', nobody, 'signin'],
    ['signin', nobody, null],
    ['signup.company', nobody, null],
    ['resetPassword', nobody, null],
    ['forgotpassword', nobody, null],
    ['sso', nobody, null],
    ['oops', nobody, null],
    ['tab.home', withoutPin, null],
    ['createPIN', withoutPin, null],
    ['confirmPIN', withoutPin, null],
    ['createPIN', withPin, 'tab.home'],
    ['confirmPIN', staff, 'staffportal.home'],
    ['enterPIN', withPin, null],
    ['lockScreen', withPin, null],
    ['pinEntry', withPin, null],
  ])('%s, on a device that holds %j: %s', (screen, secrets, other) => {
    TestBed.configureTestingModule({ providers: fakePlatform({ secrets }) });
    expect(TestBed.inject(ScreenAccess).insteadOf(screen)).toBe(other);
  });
});
