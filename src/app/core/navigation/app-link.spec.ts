/*
 * Checks that a link is taken apart as data and that AppLinks hands the router its name with the
 * merged parameters, which a stub router notes down.
 */
import { TestBed } from '@angular/core/testing';
import { StateService } from '@uirouter/core';
import { Dialogs } from '../dialogs/dialogs';
import { AppLinks, parseAppLink } from './app-link';

describe('parseAppLink', () => {
  // A value of no known form, such as alert(1), makes the whole link null instead of dropping one
  // parameter. A comma inside quotes belongs to the text.
  it.each([
    ['tab.home', { name: 'tab.home', params: {} }],
    ["tab.orders({typeId: '16'})", { name: 'tab.orders', params: { typeId: '16' } }],
    [
      'tab.x({"a": 1.5, b: true, c: null})',
      { name: 'tab.x', params: { a: 1.5, b: true, c: null } },
    ],
    [
      "tab.x({ a: 'one, two', b: 'three' })",
      { name: 'tab.x', params: { a: 'one, two', b: 'three' } },
    ],
    ['tab.x({a: alert(1)})', null],
    ['https://elsewhere.test/', null],
    ['', null],
  ])('reads %s', (link, expected) => {
    expect(parseAppLink(link)).toEqual(expected);
  });
});

it('opens a link with the parameters that come apart from it', () => {
  const opened: [name: string, params: object][] = [];
  const go = async (name: string, params: object) => void opened.push([name, params]);
  const states = { get: () => ({ name: 'tab.check' }), go };
  TestBed.configureTestingModule({
    providers: [
      { provide: StateService, useValue: states },
      { provide: Dialogs, useValue: {} },
    ],
  });
  const links = TestBed.inject(AppLinks);
  // Separate parameters win over those in the link: id ends as '2', while kind stays 'FOOD'.
  links.open("tab.check({kind: 'FOOD', id: '1'})", { id: '2', complianceRequired: true });
  links.open('tab.check', null);
  expect(opened).toEqual([
    ['tab.check', { kind: 'FOOD', id: '2', complianceRequired: true }],
    ['tab.check', {}],
  ]);
});
