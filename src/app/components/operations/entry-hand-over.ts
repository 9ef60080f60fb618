import { forgetWithPerson } from '../../../common/http/default-headers';

/** The record that a list hands to its entry screen: an empty one for a new entry. Stays until the next. */
export abstract class EntryHandOver<T> {
  private entry: Partial<T> = {};

  constructor() {
    forgetWithPerson(() => (this.entry = {}));
  }

  setEntry(entry: Partial<T>): void {
    this.entry = entry;
  }

  getEntry(): Partial<T> {
    return this.entry;
  }
}
