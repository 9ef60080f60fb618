/*
 * Tests the wizard through its public methods, without a screen or a server. A helper builds one
 * with chosen required settings and works on the forms of the open step, so each test has to move
 * through the steps in order.
 */
import { parseRecords, recordsToJson } from '../../../../../common/record-json';
import { Wizard } from './wizard';

/**
 * Takes the month as people count it: midnight(1999, 3, 28) is the start of 28 March in local
 * time.
 */
const midnight = (year: number, month: number, day: number) =>
  new Date(year, month - 1, day).getTime();

function wizardWith(...required: string[]) {
  const wizard = new Wizard('2026-03-05', (setting) => required.includes(setting));
  return {
    wizard,
    enter: (key: string, entry: string | boolean | null, form = 0) =>
      wizard.currentForms()[form].enter(key, entry),
    /** Chosen from a list of a corporate whose ids are numbers. */
    choose: (key: string, id: number, form = 0) => {
      const { fields } = wizard.currentForms()[form];
      // Goes through the record parser, as a server's answer would, so that a numeric id such as
      // 81 is sent as a number again.
      const option = parseRecords<object>(JSON.stringify({ id }));
      wizard.currentForms()[form].choose(
        fields.find((field) => field.key === key)!,
        option,
        'id',
      );
    },
    next: (steps = 1) => Array.from({ length: steps }, () => wizard.nextTab()),
    sent: () => JSON.parse(recordsToJson(wizard.employee('7'))),
  };
}

describe('the wizard', () => {
  it('goes on from a step that is right, and tests all of them before the save', () => {
    const { wizard, enter, next } = wizardWith('NEW_FIRST_NAME');
    const tabs = () => wizard.tabs().filter(({ visible }) => visible);
    expect(next()).toEqual([false]);
    enter('firstName', 'Leo');
    expect(next(5)).toEqual([true, true, true, true, true]);
    expect(tabs().map(({ completed }) => completed)).toEqual([true, true, true, true, true, false]);

    // Spoils a step that was completed and goes on from a later one. Only the final validate
    // notices, and it leads back to step 0.
    wizard.currentTab.set(0);
    enter('firstName', '');
    wizard.currentTab.set(3);
    next(2);
    wizard.isRequiredVisa.set(false);
    expect([wizard.validate(), wizard.currentTab()]).toEqual([false, 0]);
    enter('firstName', 'Leo');
    expect(wizard.validate()).toBe(true);
  });

  it('sends what was entered, ids in the form in which they came', () => {
    const { wizard, enter, choose, next, sent } = wizardWith();
    enter('firstName', ' Leo ');
    enter('knownAs', '');
    enter('birthDate', '1999-03-28');
    choose('countryId', 81);
    next(3);
    enter('startDate', null);
    enter('form12A', true);
    next();
    choose('rosterSectionId', 12);
    enter('rate', ' 9,50');
    // Adds a second row that stays empty and must not appear among the rates that are sent.
    wizard.onPayRateSectionChange();
    next();
    const employee = {
      companyId: '7',
      firstName: 'Leo',
      knownAs: '',
      birthDate: midnight(1999, 3, 28),
      countryId: 81,
      startDate: null,
      form12A: true,
      payRates: [{ rosterSectionId: 12, rate: '9.50' }],
    };
    expect(sent()).toEqual(employee);

    // The visa is sent because something was entered, even though the step is no longer required.
    enter('endDate', '2027-01-31');
    wizard.isRequiredVisa.set(false);
    expect(wizard.validate()).toBe(true);
    expect(sent()).toEqual({ ...employee, visa: { endDate: midnight(2027, 1, 31) } });
  });

  it('stops at a rate without a section', () => {
    const { wizard, enter, choose, next } = wizardWith();
    next(4);
    wizard.onPayRateSectionChange();
    choose('rosterSectionId', 12);
    enter('rate', '10');
    // The second row has a rate but no section, which holds up the step. Two rows for the same
    // section are accepted.
    enter('rate', '12', 1);
    expect(next()).toEqual([false]);
    choose('rosterSectionId', 12, 1);
    expect(next()).toEqual([true]);
    expect(wizard.employee('7').payRates).toHaveLength(2);
  });
});
