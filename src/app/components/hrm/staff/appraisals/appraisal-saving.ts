/*
 * Saves an appraisal in a way that allows another try after a lost answer. A new one goes through
 * `AddOnce`, which can look through the person's appraisals; an existing one goes through
 * `SendOnce` under its id. Both paths fill in ids that the service already holds before they post,
 * so that a repeated save changes records instead of adding them.
 */
import { inject } from '@angular/core';
import type {
  Appraisal,
  LoadedAppraisal,
  NewAppraisal,
  SavedAppraisal,
} from '../../../../../common/employees/appraisal-records';
import { AppraisalService } from '../../../../../common/employees/appraisal.service';
import { SendOnce } from '../../../../core/server/send-once';
import { AddOnce } from '../../../../core/server/add-once';
import { holds } from '../../../../core/server/stored-record';

/**
 * Saves one appraisal, new or edited, so that neither it nor its new objectives are stored twice. Create it where
 * `inject` works.
 */
export class AppraisalSaving {
  private readonly client = inject(AppraisalService);
  private readonly sendOnce = inject(SendOnce);
  /**
   * Set only for a new appraisal; `save` chooses its path by it.
   */
  private readonly adding?: AddOnce<NewAppraisal, Appraisal>;

  constructor(
    personId: string,
    /** Empty for a new one. */
    private readonly appraisalId: string,
  ) {
    if (appraisalId) return;
    const load = () => this.client.getAllByEmployeeId(personId);
    this.adding = new AddOnce(`appraisal of ${personId}`, load);
  }

  async save(saved: SavedAppraisal): Promise<void> {
    if (this.adding) {
      const post = async (appraisal: Appraisal | null) => {
        // Null means that no earlier try has left anything, so it is posted as it is.
        if (!appraisal) return this.client.postAppraisal(saved);
        // The list entry is only the appraisal itself. The ids of its assessments and objectives
        // come from the full record.
        const stored = await this.client.getAppraisalById(appraisal.id);
        return this.client.postAppraisal(withStoredIds(saved, { ...stored, appraisal }));
      };
      return this.adding.add(saved.appraisal, post, saved);
    }
    const id = this.appraisalId;
    await this.sendOnce.send(`appraisal ${id}`, {
      mark: {},
      find: async () => ({ id, stored: await this.client.getAppraisalById(id) }),
      post: async (found) => {
        // With nothing found, the empty record adds no ids and the input goes out unchanged.
        await this.client.postAppraisal(withStoredIds(saved, found?.stored ?? {}));
        return { isSaved: true };
      },
    });
  }
}

/** What an earlier try has left at the service is changed, not stored again. */
export function withStoredIds(saved: SavedAppraisal, stored: LoadedAppraisal): SavedAppraisal {
  const { appraisal, appraisalAssessmentsExtended, apprisalObjectives } = stored;
  return {
    appraisal: { ...appraisal, ...saved.appraisal },
    appraisalAssessments: withIds(
      saved.appraisalAssessments,
      appraisalAssessmentsExtended,
      (one, other) => one.appraisalItemId === other.appraisalItemId,
    ),
    apprisalObjectives: withIds(saved.apprisalObjectives, apprisalObjectives, holds),
  };
}

/**
 * Gives saved entries without an id the id of a matching stored one; the order of the saved
 * entries stays.
 */
function withIds<T extends { id?: string }>(
  saved: readonly T[],
  stored: readonly T[] | null | undefined,
  isSame: (stored: T, saved: T) => boolean,
): T[] {
  // Stored entries that a saved one already names are taken. With 1 and 2 stored and 1 saved by
  // id, only 2 is left to match.
  const left = (stored ?? []).filter(({ id }) => !saved.some((one) => one.id === id));
  return saved.map((one) => {
    const place = one.id ? -1 : left.findIndex((other) => isSame(other, one));
    if (place < 0) return one;
    // Removed once matched, so two equal new entries get two different ids.
    const [known] = left.splice(place, 1);
    // The id comes last, because an undefined id in `one` would overwrite the known one. Otherwise
    // the saved values win.
    return { ...known, ...one, id: known.id };
  });
}
