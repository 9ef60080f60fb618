import type {
  AppraisalAssessment,
  AppraisalItem,
} from '../../../../../common/employees/appraisal-records';
import { idAs } from '../../../../../common/record-json';

/**
 * An assessment for every item, in the order of the items: the one that there is, or a blank one. Those whose item is no
 * longer asked follow as they are.
 */
export function assessmentsFor(
  items: readonly AppraisalItem[],
  known: readonly AppraisalAssessment[],
): AppraisalAssessment[] {
  const asked = items.map(
    (item): AppraisalAssessment =>
      known.find(({ appraisalItemId }) => appraisalItemId === item.id) ?? {
        ...idAs('appraisalItemId', item),
        appraisalLevel: null,
        note: '',
      },
  );
  return [...asked, ...known.filter((assessment) => !asked.includes(assessment))];
}
