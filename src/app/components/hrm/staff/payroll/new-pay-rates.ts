/*
 * Sends a new pay rate through SendOnce and tells it how to recognize one that is already stored,
 * by reading the person's rates and comparing section, rate and day.
 */
import { inject, Injectable } from '@angular/core';
import type { NewPayRate, PayRate } from '../../../../../common/employees/employee-records';
import { PayRatesService } from '../../../../../common/employees/pay-rates.service';
import { SQLDateParser } from '../../../../core/format/sql-date-parser';
import { SendOnce } from '../../../../core/server/send-once';

/** Adds pay rates, none of them twice. */
@Injectable()
export class NewPayRates {
  private readonly client = inject(PayRatesService);
  private readonly sendOnce = inject(SendOnce);

  async add(payRate: NewPayRate): Promise<void> {
    const personId = String(payRate.personId);
    await this.sendOnce.send(
      { kind: `pay rate of ${personId}`, form: this, content: payRate },
      {
        mark: {},
        // They have no ids. One that says the same does as well.
        find: async () => {
          const stored = await this.client.getPayRates(personId);
          return stored.some((one) => isSame(one, payRate)) ? { id: '' } : null;
        },
        post: async (stored) => {
          // A rate that was found counts as saved, so a repeated try after a lost answer posts
          // nothing.
          if (!stored) await this.client.addPayRate(payRate);
          return { isSaved: true };
        },
      },
    );
  }
}

/**
 * The two sides differ in form: a stored day such as [2027, 3, 7] has to become "2027-03-07"
 * before it can be compared, and the section that is sent may be a number.
 */
function isSame(stored: PayRate, sent: NewPayRate): boolean {
  return (
    stored.rosterSectionId === String(sent.rosterSectionId) &&
    stored.rate === sent.rate &&
    SQLDateParser.formatDate(SQLDateParser.convertCountDate(stored.effectiveDate)) ===
      sent.effectiveDate
  );
}
