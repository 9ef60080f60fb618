import { TestBed } from '@angular/core/testing';
import { fakePlatform } from '../../testing/fake-platform';
import { LocalStorageService } from './local-storage.service';

it('reads ids as text, in records and under keys of their own', () => {
  const settings = { currentCompanyId: '12', navigation: '{"personId":5}', lastChoice: '3' };
  TestBed.configureTestingModule({ providers: fakePlatform({ settings }) });
  const storage = TestBed.inject(LocalStorageService);
  expect(storage.getObject('currentCompanyId')).toBe('12');
  expect(storage.getObject('navigation')).toMatchObject({ personId: '5' });
  expect(storage.getObject('lastChoice')).toBe(3);
});
