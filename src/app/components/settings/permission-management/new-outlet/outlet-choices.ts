/*
 * Loads and holds the three lists that the outlet form offers. It is not provided
 * application-wide, so a component has to name it among its providers and then has lists of its
 * own.
 */
import { inject, Injectable } from '@angular/core';
import type { CodedOption, Country } from '../../../../../common/employees/employee-records';
import { type Currency, UtilityService } from '../../../../../common/employees/utility.service';
import { LoadedList } from '../../../../core/async/loaded-list';

/** What is chosen from for a new outlet. */
@Injectable()
export class OutletChoices {
  private readonly utility = inject(UtilityService);

  readonly countries = new LoadedList<Country>();
  readonly currencies = new LoadedList<Currency>();
  readonly companyTypes = new LoadedList<CodedOption>();

  /** Settles when each list has come or failed. */
  async load(): Promise<void> {
    // The three requests start together, so the wait is as long as the slowest and not the sum of
    // them.
    await Promise.all([
      this.countries.load('all', () => this.utility.getCountries()),
      this.currencies.load('all', () => this.utility.getCurrencies()),
      this.companyTypes.load('all', () => this.utility.getCompanyTypes()),
    ]);
  }
}
