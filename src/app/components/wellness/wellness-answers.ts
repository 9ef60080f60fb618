import type {
  WellnessCheck,
  WellnessCheckItem,
  WellnessOption,
} from '../../../common/wellness/wellness-records';

/** As the questionnaire opens: typed temperatures and notes stay, choices are made anew. */
export function withoutChoices(check: WellnessCheck): WellnessCheck {
  return {
    ...check,
    wellnessCheckItems: check.wellnessCheckItems.map((item) => ({
      ...withChoice(item, null),
      notes: item.notes ?? null,
    })),
  };
}

/** Of the choices of a question one counts, or none. */
export function withChoice(item: WellnessCheckItem, optionId: string | null): WellnessCheckItem {
  const itemOptionRequests = item.itemOptionRequests?.map((option) => ({
    ...option,
    selected: option.id === optionId && ('true' as const),
  }));
  return itemOptionRequests ? { ...item, itemOptionRequests } : item;
}

export function degreesOf({ value }: WellnessCheckItem): number | null {
  return (value ?? '') === '' ? null : Number(value);
}

/** The app has no answer to a question of an unknown type. */
export function isAnswered(item: WellnessCheckItem): boolean {
  if (item.fieldType === 'temperature') return degreesOf(item) !== null;
  return item.fieldType === 'radio' && chosenOf(item) !== undefined;
}

export function chosenOf(item: WellnessCheckItem): WellnessOption | undefined {
  return item.itemOptionRequests?.find(({ selected }) => selected === 'true');
}
