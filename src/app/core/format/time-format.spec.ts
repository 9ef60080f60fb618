import { TestBed } from '@angular/core/testing';
import { fakePlatform } from '../../../testing/fake-platform';
import { TimeFormat } from './time-format.service';

it.each([
  ['en-US', '5:30 PM'],
  ['en_US', '5:30 PM'],
  ['en_GB', '17:30'],
  [null, '17:30'],
])('a device set to %s shows %s', (localeName, expected) => {
  TestBed.configureTestingModule({ providers: [fakePlatform({ facts: { localeName } })] });
  expect(TestBed.inject(TimeFormat).choose('17:30', '5:30 PM')).toBe(expected);
});
