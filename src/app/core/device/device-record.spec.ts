import type { MobileDevice } from '../../../common/devices/mobile-device.service';
import { parseRecords } from '../../../common/record-json';
import { isUpdateDue } from './device-record';

const record = {
  id: 1,
  deviceIdentifier: 'tablet',
  velmicApp: 'RAVOZ',
  createTime: 0,
  lastAccessTime: 0,
  devicePlatform: 'android',
  deviceModel: null,
  userId: 5,
  companyId: '31',
  corporateId: '9',
  velmicAppVersion: '3.9.0',
  deviceToken: 'push',
  snsEndpoint: 'endpoint',
};
const use = {
  userId: '5',
  companyId: '31',
  corporateId: '9',
  velmicAppVersion: '3.9.0',
  deviceToken: 'push',
};
const { userId: _, ...nobody } = record;

it.each([
  ['the same use, with the person as a number', record, use, false],
  ['another person', record, { ...use, userId: '6' }, true],
  ['nobody in either', { ...record, userId: null }, { ...use, userId: null }, false],
  ['another outlet', record, { ...use, companyId: '32' }, true],
  ['the outlet as a number', { ...record, companyId: 31 }, use, true],
  ['the corporate as a number', { ...record, corporateId: 9 }, use, true],
  ['a new version', record, { ...use, velmicAppVersion: '4.0.0' }, true],
  ['a new push token', record, { ...use, deviceToken: 'new' }, true],
  ['a record without a token', { ...record, deviceToken: null }, use, true],
  ['a record without an endpoint', { ...record, snsEndpoint: '' }, use, true],
  ['no push token yet', record, { ...use, userId: '6', deviceToken: null }, false],
  ['a record that names no user', nobody, { ...use, companyId: '32' }, false],
])('with %s an update is due accordingly', (_case, known, now, due) => {
  const received = parseRecords<MobileDevice>(JSON.stringify(known));
  expect(isUpdateDue(received, now)).toBe(due);
});
