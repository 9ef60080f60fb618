import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { endOfNight } from '../../../../testing/end-of-night';
import { fakePlatform } from '../../../../testing/fake-platform';
import { MissingShiftCard } from './missing-shift-card';
import { NightShifts } from './night-shifts';

it('takes no section to another employee who may not work there', async () => {
  TestBed.configureTestingModule({
    providers: [provideIonicAngular({ animated: false }), fakePlatform(), NightShifts],
  });
  const night = endOfNight({});
  const cy = { id: '42', knownAs: 'Cy', allowedSections: [{ id: '13', description: 'Cellar' }] };
  TestBed.inject(NightShifts).open({ ...night, notRostered: [...night.notRostered, cy] });
  const fixture = TestBed.createComponent(MissingShiftCard);
  const card = fixture.nativeElement as HTMLElement;
  card.scrollIntoView = () => undefined;
  const incomplete = vi.fn();
  fixture.componentInstance.incomplete.subscribe(incomplete);
  await fixture.whenStable();

  const enter = (field: string, event: string, value: string) => {
    card
      .querySelector(`ion-input[label="${field}"], [label="${field}"] ion-select`)!
      .dispatchEvent(new CustomEvent(event, { detail: { value } }));
    return fixture.whenStable();
  };
  await enter('Employee', 'ionChange', '41');
  await enter('Times', 'ionInput', '9-5');
  await enter('Sections', 'ionChange', '12');
  await enter('Employee', 'ionChange', '42');
  card.querySelector('ion-button')!.click();
  expect(incomplete).toHaveBeenCalledWith('You must choose a section');
});
