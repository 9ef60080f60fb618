import type {
  AppraisalAssessment,
  AppraisalItem,
} from '../../../../../common/employees/appraisal-records';

/**
 * An assessment for every item, in the order of the items: the one that there is, or a blank one. Those whose item is no
 * longer asked follow as they are.
 */
export function assessmentsFor(
  items: readonly AppraisalItem[],
  known: readonly AppraisalAssessment[],
): AppraisalAssessment[] {
  const asked = items.map(
    ({ id }): AppraisalAssessment =>
      known.find(({ appraisalItemId }) => appraisalItemId === id) ?? {
        appraisalItemId: id,
        appraisalLevel: null,
        note: '',
      },
  );
  return [...asked, ...known.filter((assessment) => !asked.includes(assessment))];
}
