/*
 * Makes the questionnaires that staff answer about their fitness for work, and a few answers
 * already given at the bakery. Both outlets get the same questions under different ids, and each
 * questionnaire carries the option ids that bar somebody from work. The answers record only
 * whether the check was passed, not which options were chosen.
 */
import type { Dayjs } from 'dayjs';
import type { WellnessCheck } from '../../src/common/wellness/wellness-records';
import { HARBOUR, PRAIRIE } from './corporates';

interface Questionnaire {
  companyId: string;
  check: WellnessCheck;
  /** Choices with which nobody may work. */
  refusing: readonly string[];
}

interface WellnessResult {
  id: string;
  companyId: string;
  personId: string;
  checkedByUser: string;
  checkPassed: boolean;
  time: number;
}

/** The other outlets have no questionnaire. All answers are of the day that began at `dayStart`, however early it is. */
export function sampleWellness(now: Dayjs, dayStart: number) {
  // The bakery's ids start at 73001 and Downtown's at 73101. A questionnaire that used more than a
  // hundred ids would run into the next one's.
  const questionnaires: Questionnaire[] = [HARBOUR.bakery, PRAIRIE.downtown].map(
    (companyId, index) => questionnaire(companyId, 73_000 + index * 100),
  );
  // Soon after the day began, "four hours ago" would fall on the day before, so the time is held
  // at `dayStart`. Adding `index` keeps held times apart and in order: one hour into the day, the
  // failed check of 3304 is at `dayStart` + 1 ms and the repeated one at + 2 ms.
  const result = (personId: string, checkPassed: boolean, hoursAgo: number, index: number) => ({
    id: String(74_001 + index),
    companyId: HARBOUR.bakery,
    personId,
    checkedByUser: '3301',
    checkPassed,
    time: Math.max(now.subtract(hoursAgo, 'hour').valueOf(), dayStart + index),
  });
  const results: WellnessResult[] = [
    result('3303', true, 4, 0),
    // Measured again after a rest.
    result('3304', false, 5, 1),
    result('3304', true, 4, 2),
    // Before clocking in.
    result('3306', false, 1, 3),
  ];
  return { questionnaires, results };
}

/**
 * Ids are drawn in the order in which the parts are built. From 73000, the symptoms get 73001 with
 * options 73002 and 73003, the wounds 73004 with 73005 to 73007, the temperature 73008 and the
 * check itself 73009.
 */
function questionnaire(companyId: string, firstId: number): Questionnaire {
  let lastId = firstId;
  const newId = () => String(++lastId);
  const choice = (name: string, ...texts: string[]) => ({
    id: newId(),
    name,
    fieldType: 'radio',
    mandatory: true,
    itemOptionRequests: texts.map((optionText) => ({ id: newId(), optionText, selected: null })),
    value: null,
    notes: null,
  });
  const symptoms = choice(
    'Have you had a fever, vomiting or diarrhoea in the last 48 hours?',
    'Yes',
    'No',
  );
  const wounds = choice(
    'Do you have cuts or burns on your hands?',
    'None',
    'Covered with a blue plaster',
    'Not covered yet',
  );
  const temperature = {
    id: newId(),
    name: 'What is your body temperature?',
    fieldType: 'temperature',
    mandatory: true,
    itemOptionRequests: null,
    value: null,
    notes: null,
  };
  // `refusing` picks options by position, here "Yes" and "Not covered yet" (73002 and 73007 at the
  // bakery), so reordering the texts above changes who is refused.
  return {
    companyId,
    check: {
      id: newId(),
      name: 'Fit for work',
      version: 3,
      wellnessCheckItems: [symptoms, wounds, temperature],
    },
    refusing: [symptoms.itemOptionRequests[0].id, wounds.itemOptionRequests[2].id],
  };
}
