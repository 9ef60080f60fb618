import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { fakePlatform } from '../../../testing/fake-platform';
import { OutletList } from './outlet-list';

it.each([
  [[{ id: '7', companyName: 'Quayside' }], ['7']],
  [[], []],
])('gives the outlet that was tapped of %j, or says that there is none', async (outlets, taps) => {
  const userInfo = JSON.stringify({ allowedCompanies: outlets });
  TestBed.configureTestingModule({
    providers: [provideIonicAngular(), ...fakePlatform({ secrets: { userInfo } })],
  });
  const fixture = TestBed.createComponent(OutletList);
  const chosen: string[] = [];
  fixture.componentInstance.chosen.subscribe((id) => chosen.push(id));
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  page.querySelector<HTMLElement>('ion-item')?.click();
  expect(chosen).toEqual(taps);
  expect(page.textContent).toContain(outlets[0]?.companyName ?? 'that you may work in');
});
