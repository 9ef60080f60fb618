/*
 * Checks the rules of `EntryForm`: which fields are required, which say so beforehand, and when a
 * fault shows. `formOf` builds a form over a list of fields, with the named settings switched on,
 * and returns readers that give faults and marks as texts in the order of the fields. The tests
 * enter values, validate where needed and compare these texts, without rendering anything.
 */
import { basicFields, type EntryField, payRateFields, personalFields } from './entry-field';
import { EntryForm } from './entry-form';

/**
 * A fixed day, handed to `personalFields` as the latest birth date, so the clock has no say.
 */
const TODAY = '2026-03-05';
const personal = personalFields(TODAY);

function formOf(fields: readonly EntryField[], ...required: string[]) {
  const form = new EntryForm(fields, (setting) => required.includes(setting));
  return {
    form,
    faults: () =>
      fields.flatMap((field) => {
        const fault = form.faultOf(field);
        return fault ? `${field.label}: ${fault}` : [];
      }),
    marked: () => fields.filter((field) => form.isMarked(field)).map(({ label }) => label),
  };
}

describe('an entry form', () => {
  it('says what is missing once a field was edited or has stopped somebody, of the email at once', () => {
    const { form, faults } = formOf(personal, 'NEW_FIRST_NAME', 'NEW_EMAIL', 'NEW_NATIONALITY');
    expect(faults()).toEqual(['Email: Required']);
    // A space is trimmed away before the check, so it counts as nothing entered, but entering it
    // has made the field one that is judged.
    form.enter('firstName', ' ');
    expect(faults()).toEqual(['First Name: Required', 'Email: Required']);
    expect(form.validate()).toBe(false);
    expect(faults()).toEqual(['First Name: Required', 'Email: Required', 'Country: Required']);
  });

  it('requires what the outlet wants, and of the short form a section and its rate', () => {
    const settings = ['NEW_TITLE', 'NEW_MOBILE', 'NEW_NATIONALITY', 'NEW_ROSTER_SECTION'];
    // Country is required too, but it is a choice without `marked`, so it says so only once
    // judged.
    expect(formOf(personal, ...settings).marked()).toEqual(['Title', 'Mobile Phone']);
    expect(formOf(basicFields, ...settings).marked()).toEqual(['Title', 'Section', 'Pay Rate']);

    const { form, faults, marked } = formOf(basicFields);
    expect(marked()).toEqual(['Pay Rate']);
    expect(form.validate()).toBe(false);
    expect(faults()).toEqual(['Section: Required', 'Pay Rate: Required']);
  });

  it('judges an address when its field is left, and keeps that until then', () => {
    const { form, faults } = formOf(personal);
    form.enter('emailAddress', 'Leo@staff.t');
    expect(faults()).toEqual([]);
    form.validateEmail();
    // This address is valid, yet the verdict on the previous one stands until `validateEmail`
    // runs.
    form.enter('emailAddress', ' Leo@Staff.Test ');
    expect(faults()).toEqual(['Email: Not valid!']);
    form.validateEmail();
    expect(faults()).toEqual([]);
  });

  it('accepts nobody who is yet to be born', () => {
    const { form, faults } = formOf(personal);
    form.enter('birthDate', TODAY);
    expect(form.validate()).toBe(true);
    // Days are compared as text, which works because "yyyy-MM-dd" sorts by date: "2026-03-06"
    // comes after "2026-03-05".
    form.enter('birthDate', '2026-03-06');
    expect([form.validate(), faults()]).toEqual([
      false,
      ['Date of Birth: This day is still to come'],
    ]);
  });

  it.each([
    [{}, []],
    [{ rosterSectionId: '12' }, ['Rate: Required']],
    [{ rate: '10' }, ['Section: Required']],
    [{ rosterSectionId: '12', rate: 'ten' }, []],
    [{ rosterSectionId: '12', rate: '1,250' }, ['Rate: Is it 1250 or 1.250?']],
  ])('a rate with %j lacks %j', (entries, expected) => {
    const { form, faults } = formOf(payRateFields);
    for (const [key, entry] of Object.entries(entries)) form.enter(key, entry);
    form.validate();
    expect(faults()).toEqual(expected);
  });
});
