/*
 * Keeps, for the whole app, the type and the persons that go with the entry held by the base
 * class, so that one screen can leave them here and the next can read them. The callback given to
 * forgetWithPerson puts both back to their starting values.
 */
import { Injectable } from '@angular/core';
import { forgetWithPerson } from '../../../../common/http/default-headers';
import type { CasePerson, TrackedCase } from '../../../../common/operations/case-records';
import { EntryHandOver } from '../entry-hand-over';

/** What the list of cases hands to the entry screen. */
@Injectable({ providedIn: 'root' })
export class TrackerDataService extends EntryHandOver<TrackedCase> {
  private type: string | null = null;
  private persons: readonly CasePerson[] = [];

  constructor() {
    super();
    forgetWithPerson(() => {
      this.type = null;
      this.persons = [];
    });
  }

  /** As its tab is called. */
  setType(type: string): void {
    this.type = type;
  }

  getType(): string | null {
    return this.type;
  }

  setPersons(persons: readonly CasePerson[]): void {
    this.persons = persons;
  }

  getPersons(): readonly CasePerson[] {
    return this.persons;
  }
}
