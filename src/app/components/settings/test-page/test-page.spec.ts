import { TestBed } from '@angular/core/testing';
import { StateService } from '@uirouter/core';
import { fakePlatform } from '../../../../testing/fake-platform';
import { provideNavigation } from '../../../core/navigation/navigation';
import { resultText } from './result-text';
import { testPageStates } from './test-page.states';

it.each([
  ['a browser', { hasDevice: false }, {}, 'tab.testPage'],
  ['a device in developer mode', { hasDevice: true }, { developerMode: 'true' }, 'tab.testPage'],
  ['any other device', { hasDevice: true }, {}, 'oops'],
])(
  'on %s the address of the test page leads where it should',
  async (_case, facts, settings, screen) => {
    TestBed.configureTestingModule({
      providers: [
        ...fakePlatform({ facts, settings }),
        provideNavigation([
          { name: 'tab', url: '/tab', abstract: true },
          ...testPageStates,
          { name: 'oops', url: '/oops' },
        ]),
      ],
    });
    const states = TestBed.inject(StateService);
    await states.go('tab.testPage');
    expect(states.current.name).toBe(screen);
  },
);

it('writes a result as lines of columns', () => {
  const rows = [
    { id: 1, note: null, name: 'Bar' },
    { id: 2, note: 'x', name: '' },
  ];
  expect(resultText(rows)).toBe('|id|note|name\n|1|null|Bar\n|2|x|\n');
  expect(resultText([])).toBe('');
});
