import { computed, inject, Injectable, signal } from '@angular/core';
import type {
  UiObject,
  UiObjectType,
} from '../../../../../../common/permissions/corporate-records';
import { SecurityManagerService } from '../../../../../../common/permissions/security-manager.service';
import { idAsReceived } from '../../../../../../common/record-json';
import { LoadedList } from '../../../../../core/async/loaded-list';
import { ScreenWork } from '../../../../../core/dialogs/screen-work';
import { type Candidate, EditedRole } from './permission-kind';

/** A list of objects on the way to those that a permission can concern. */
interface Step {
  title: string;
  /** The field by which people know an object. */
  text: keyof UiObject;
  /** Depends on no earlier choice: one read will do for the whole visit. */
  isFirst?: true;
  /** Gets the ids chosen in the steps before. */
  read(ids: readonly string[]): Promise<UiObject[]>;
}

/** The way to an object of the service's user interface: its type, and what it is a part of. It stays as it was left. */
@Injectable()
export class UiObjectSteps {
  private readonly client = inject(SecurityManagerService);
  private readonly work = inject(ScreenWork);
  private readonly role = inject(EditedRole);

  readonly types = signal<readonly UiObjectType[]>([]);
  readonly typeCode = signal<string | null>(null);
  /** In the steps before the last one. */
  private readonly chosen = signal<readonly string[]>([]);
  private readonly lists = [0, 1, 2].map(() => new LoadedList<UiObject>());
  private readonly known = new Map<Step, UiObject[]>();
  private readonly paths = this.pathsToObjects();

  private readonly type = computed(() =>
    this.types().find(({ code }) => String(code) === this.typeCode()),
  );
  readonly typeName = computed(() => this.type()?.name ?? '');
  private readonly path = computed(() => this.paths[Number(this.type()?.code)] ?? []);

  /** Those that lead to the objects, as far as somebody has come. */
  readonly shown = computed(() =>
    this.path()
      .slice(0, Math.min(this.path().length - 1, this.chosen().length + 1))
      .map(({ title, text }, depth) => ({
        title,
        text,
        list: this.lists[depth],
        value: this.chosen()[depth] ?? null,
      })),
  );

  /** The list of the objects themselves, once all before it is chosen. */
  readonly objects = computed(() => {
    const last = this.path().length - 1;
    return last >= 0 && this.chosen().length === last ? this.lists[last] : null;
  });

  readonly candidates = computed(() => {
    const text = this.path().at(-1)?.text;
    const objects = this.objects()?.entries();
    return text && objects?.map((object) => this.candidate(object, object[text] ?? ''));
  });

  async loadTypes(): Promise<void> {
    this.types.set(await this.client.getCorporateUiObjectTypes(this.role.corporateId));
  }

  chooseType(code: string): void {
    this.typeCode.set(code);
    this.chosen.set([]);
    void this.load(0);
  }

  choose(depth: number, id: string): void {
    this.chosen.update((ids) => [...ids.slice(0, depth), id]);
    void this.load(depth + 1);
  }

  async load(depth: number): Promise<void> {
    const step = this.path()[depth];
    if (!step) return;
    const ids = this.chosen().slice(0, depth);
    const known = this.known.get(step);
    const read = async () => {
      const objects = known ?? (await step.read(ids));
      if (step.isFirst) this.known.set(step, objects);
      return objects;
    };
    const load = () => this.lists[depth].load([step.title, ...ids].join(), read);
    await (known ? load() : this.work.cover(load));
  }

  private candidate(object: UiObject, title: string): Candidate {
    const type = this.type()!;
    return {
      id: object.id,
      title,
      bodyFor: (isAllowed) => ({
        uiObjectTypeID: type.code,
        objectId: idAsReceived(object, 'id'),
        roleId: this.role.roleId,
        isAllowed,
      }),
    };
  }

  /** By the code of the type; the last step has the objects themselves. */
  private pathsToObjects(): Partial<Record<number, readonly Step[]>> {
    const { client } = this;
    const { corporateId } = this.role;
    const objectView: Step = {
      title: 'Object view',
      text: 'description',
      isFirst: true,
      read: () => client.getCorporateUiViews(corporateId),
    };
    const listViewer: Step = {
      title: 'List viewer',
      text: 'title',
      isFirst: true,
      read: () => client.getCorporateListViewers(corporateId),
    };
    const viewPage: Step = {
      title: 'View page',
      text: 'name',
      read: ([viewId]) => client.getCorporateViewPages(corporateId, viewId),
    };
    const listPage: Step = {
      title: 'List page',
      text: 'title',
      read: ([viewerId]) => client.getCorporateListPages(corporateId, viewerId),
    };
    const displayElement: Step = {
      title: 'Display element',
      text: 'fieldName',
      read: ([viewId, pageId]) =>
        client.getCorporateViewPageDisplayElement(corporateId, viewId, pageId),
    };
    return {
      1: [objectView],
      2: [listViewer],
      3: [objectView, viewPage],
      4: [listViewer, listPage],
      5: [objectView, viewPage, displayElement],
    };
  }
}
