import { inject } from '@angular/core';
import { SendOnce } from './send-once';
import { holds } from './stored-record';

/**
 * Adds records to a list of the service, which stores one anew as often as it is sent. The answer to an earlier try may
 * have been lost: what the list has gained since, and holds what was sent, is the record of that try. Create it where
 * `inject` works, before the record is filled in, and anew for each visit of its form.
 *
 *     private readonly adding = new AddOnce(`course of ${personId}`, () => this.client.getCourses(personId));
 *
 *     await this.adding.add(course, (stored) => this.client.save({ ...stored, ...course }));
 */
export class AddOnce<Added extends object, Stored extends { id?: string }> {
  private readonly sendOnce = inject(SendOnce);
  private before: Promise<readonly Stored[]>;
  /** As it was sent last. */
  private tried: Added | null = null;

  constructor(
    private readonly kind: string,
    private readonly load: () => Promise<readonly Stored[]>,
  ) {
    this.before = this.read();
  }

  /**
   * `post` gets what an earlier try has left at the service. Where the list tells `record` alone, `content` is all that
   * tells it from others.
   */
  async add(
    record: Added,
    post: (stored: Stored | null) => Promise<unknown>,
    content: object = record,
  ): Promise<void> {
    const before = await this.before.catch(() => (this.before = this.read()));
    const wanted = this.tried ?? record;
    await this.sendOnce.send(
      { kind: this.kind, form: this, content },
      {
        mark: { count: before.length, ids: before.flatMap(({ id }) => id ?? []) },
        find: async ({ count, ids, storedId }) => {
          const now = await this.load();
          // Without ids only their number tells.
          const isNew = ({ id }: Stored) => (id ? !ids.includes(id) : now.length > count);
          const stored =
            now.find(({ id }) => !!id && id === storedId) ??
            now.findLast((one) => isNew(one) && holds(one, wanted));
          return stored ? { id: stored.id ?? '', stored } : null;
        },
        post: async (found) => {
          this.tried = record;
          await post(found?.stored ?? null);
          return { isSaved: true };
        },
      },
    );
  }

  private read(): Promise<readonly Stored[]> {
    const records = this.load();
    records.catch(() => undefined);
    return records;
  }
}
