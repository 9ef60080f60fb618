import { TestBed } from '@angular/core/testing';
import { StateService } from '@uirouter/core';
import { fakePlatform } from '../../../testing/fake-platform';
import { OopsController } from './oops.ctrl';

it.each([
  ['{"userRoles":2}', 'tab.home'],
  ['{"userRoles":0}', 'staffportal.home'],
  ['', 'signin'],
])('the error screen leads a user %s back to %s', async (userInfo, start) => {
  const opened: string[] = [];
  TestBed.configureTestingModule({
    providers: [
      ...fakePlatform({ secrets: { userInfo } }),
      { provide: StateService, useValue: { go: async (name: string) => opened.push(name) } },
    ],
  });
  const fixture = TestBed.createComponent(OopsController);
  fixture.nativeElement.querySelector('ion-button').click();
  expect(opened).toEqual([start]);
});
