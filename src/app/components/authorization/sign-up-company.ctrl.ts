/*
 * Takes the company's details in a sign-up and moves on to the login step. The fields live in the
 * company group of the shared SignUpForm, so they outlast this component. The chosen country flows
 * from its control into a signal, from which the list of regions is worked out; next() goes on
 * when the whole group is valid.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { StateService } from '@uirouter/core';
import { allCountries } from 'country-region-data';
import { ChoiceField } from '../../core/widgets/fields/choice-field';
import { LocalizationTranslatePipe } from '../../core/vocabulary/localization-translate.pipe';
import { SignUpForm } from './sign-up-form';

@Component({
  selector: 'sign-up-company',
  imports: [
    ChoiceField,
    IonButton,
    IonInput,
    IonRadio,
    IonRadioGroup,
    IonSelect,
    IonSelectOption,
    LocalizationTranslatePipe,
    ReactiveFormsModule,
  ],
  templateUrl: './sign-up-company.view.html',
  styleUrls: ['./sign-in.css', './sign-up-step.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignUpCompany {
  private readonly states = inject(StateService);
  protected readonly form = inject(SignUpForm).company;

  protected readonly companytypes = [
    'Fast Food / Quick Service',
    'Fine Dining / Table Service',
    'Bar / Pub',
    'Hotel',
    'Other',
  ];
  protected readonly numoutlets = [
    '1 - 10 Outlets',
    '11 - 20 Outlets',
    '21 - 50 Outlets',
    '51 - 100 Outlets',
    '100+ Outlets',
  ];
  /**
   * The first choice has an empty id, which the form's check for a filled country turns down.
   */
  protected readonly countries = [
    { id: '', text: 'Select' },
    ...allCountries.map(([name]) => ({ id: name, text: name })),
  ];
  /**
   * valueChanges tells of later changes alone. The initial value gives the regions of a country
   * already chosen when somebody returns to this step.
   */
  private readonly country = toSignal(this.form.controls.country.valueChanges, {
    initialValue: this.form.getRawValue().country,
  });
  protected readonly regions = computed(() => {
    // With '' or an unknown name nothing is found, and the list of regions is empty.
    const country = allCountries.find(([name]) => name === this.country());
    return (country?.[2] ?? []).map(([name]) => name);
  });

  protected next(): void {
    if (this.form.valid) void this.states.go('signup.login');
  }
}
