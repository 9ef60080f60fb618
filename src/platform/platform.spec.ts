import 'fake-indexeddb/auto';
import { TestBed } from '@angular/core/testing';
import { PhoneFiles } from './phone/phone-files';
import { loadPlatform } from './platform';
import { DeviceFacts, DeviceFiles } from './ports';

describe('the side that the app runs on', () => {
  afterEach(() => {
    history.replaceState(null, '', '/');
    vi.unstubAllGlobals();
  });

  it.each([
    { address: '/', hasDevice: false, platform: 'browser' },
    { address: '/?device=toaster#/login', hasDevice: false, platform: 'browser' },
    { address: '/?device=android', hasDevice: true, platform: 'android' },
    { address: '/?device=ios#/login', hasDevice: true, platform: 'ios' },
  ])('is $platform at $address', async ({ address, hasDevice, platform }) => {
    history.replaceState(null, '', address);
    TestBed.configureTestingModule({ providers: await loadPlatform() });
    expect(TestBed.inject(DeviceFacts)).toMatchObject({ hasDevice, platform });
  });

  it('is the phone inside the phone app, whatever the address says', async () => {
    vi.stubGlobal('Capacitor', { isNativePlatform: () => true });
    history.replaceState(null, '', '/?device=ios');
    TestBed.configureTestingModule({ providers: await loadPlatform() });
    expect(TestBed.inject(DeviceFiles)).toBeInstanceOf(PhoneFiles);
  });
});
