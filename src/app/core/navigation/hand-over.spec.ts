/*
 * Checks that both services give back the record they were handed until the person changes.
 */
import { TestBed } from '@angular/core/testing';
import { DefaultHeaders } from '../../../common/http/default-headers';
import { PassData, PassDataService } from './hand-over';

it('hands nothing on to the next person', () => {
  const [data, service] = [TestBed.inject(PassData), TestBed.inject(PassDataService)];
  data.addData('Ann’s bank account');
  service.addData('Ann’s bank account');
  expect([data.getData()[0], service.getData()]).toEqual(Array(2).fill('Ann’s bank account'));
  // A new login token stands for another person here, which makes both services forget their
  // record.
  TestBed.inject(DefaultHeaders).set('velmic-login-token', 'ben');
  expect([data.getData()[0], service.getData()]).toEqual([undefined, undefined]);
});
