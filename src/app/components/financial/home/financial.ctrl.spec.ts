import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { fakePlatform } from '../../../../testing/fake-platform';
import { FakeServer } from '../../../../testing/fake-server';
import { screenReady } from '../../../../testing/screen-ready';
import { NavigationService } from '../../../core/menu/navigation.service';
import { AppLinks } from '../../../core/navigation/app-link';
import { NavigationHistory } from '../../../core/navigation/navigation-history';
import { AppTranslateService } from '../../../core/vocabulary/app-translate.service';
import { FinancialCtrl } from './financial.ctrl';

it('shows the finance actions in the corporate’s words, and opens them', async () => {
  const open = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideIonicAngular({ animated: false }),
      new FakeServer().provider,
      fakePlatform({}),
      { provide: NavigationHistory, useValue: {} },
      { provide: AppLinks, useValue: { open } },
    ],
  });
  const navigation = TestBed.inject(NavigationService);
  const fixture = TestBed.createComponent(FinancialCtrl);
  const page = fixture.nativeElement as HTMLElement;
  await screenReady(fixture);
  expect(page.textContent.trim()).toBe('Financial');

  TestBed.inject(AppTranslateService).translations.set({ OUTLET: 'Pub', WAGES: 'Pay' });
  navigation.financialNav.set([
    [
      { name: 'Outlet Cash Up', appLink: 'tab.osdCashManagment' },
      { name: 'Sales and Wages', appLink: 'tab.live-sales' },
      { name: 'Daily Summary', appLink: 'ods' },
    ],
    [{ name: 'Wages per outlet' }, undefined, undefined],
  ]);
  await screenReady(fixture);
  const tiles = [...page.querySelectorAll('button')];
  const names = tiles.map((tile) => tile.textContent.trim());
  expect(names).toEqual(['Pub Cash Up', 'Sales and Wages', 'Daily Summary', 'Pay per pub']);
  tiles[2].click();
  expect(open).toHaveBeenCalledExactlyOnceWith('tab.ods');

  navigation.financialNav.set(null);
  navigation.navigation.set({});
  await screenReady(fixture);
  expect(page.textContent).toContain('There are no finance screens in your menu');
});
