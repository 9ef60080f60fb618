/*
 * Hands out an outlet's questionnaire, judges the answers and keeps each verdict. A client first
 * fetches the active check, then posts its id back with the answers. The verdict goes into the
 * shared wellness results, from which the status list picks today's for each person.
 */
import type { WellnessCheckItem } from '../../src/common/wellness/wellness-records';
import { dayStart } from '../sample/clocking';
import { Refusal, type Call, type Service } from '../service';
import { clockStatuses } from './clocking';

/** From which body temperature on somebody goes home. */
const FEVER = { CELSIUS: 38, FAHRENHEIT: 100.4 };

/** The questionnaire before work, and who has answered it today. */
export function wellnessRoutes(service: Service): void {
  service.get('hrm/clocking/companyClockWellnessStatus/today/:outletId', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    // The day begins where the outlet's settings put it, so results from before that moment drop
    // out of the list.
    const start = dayStart(call.world.settings[outlet.id]);
    const today = call.world.wellness.results.filter(({ time }) => time >= start);
    return {
      personClockStatus: clockStatuses(call, outlet).map((status) => ({
        ...status,
        wellnessCheckResultList: today
          .filter(({ personId }) => personId === status.person.id)
          .map(({ id, checkPassed, time }) => ({ id, checkPassed, time })),
      })),
    };
  });

  service.get('wellness/check/lastActive/company/:outletId', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    return questionnaireOf(call, outlet.id)?.check;
  });

  service.post('wellness/check/validate-answers', (call) => {
    const outlet = call.outlet(call.id('companyId'));
    const questionnaire = questionnaireOf(call, outlet.id);
    const { check } = questionnaire ?? {};
    // The id must still be that of the outlet's present check, so answers to a replaced
    // questionnaire are turned away before any is read.
    if (!questionnaire || call.body['id'] !== check?.['id']) {
      throw refusal('Questionnaire unknown', 'This outlet asks other questions now.');
    }
    const answers: WellnessCheckItem[] = call.body['wellnessCheckItems'] ?? [];
    // Goes through the questions rather than the answers, so one left out is noticed.
    const isWhole = check!.wellnessCheckItems.every((item) => {
      const answer = answers.find((other) => other['id'] === item['id']);
      return answer && isAnswered(answer);
    });
    if (!isWhole) throw refusal('Answers missing', 'Please answer every question.');

    const unit = call.world.settings[outlet.id]['TEMPERATURE_MEASUREMENT_UNIT'];
    // Both limits are the same temperature, 38 × 9 / 5 + 32 = 100.4. A missing or unknown unit
    // falls back to Celsius.
    const fever = FEVER[unit as keyof typeof FEVER] ?? FEVER.CELSIUS;
    const hasFever = answers.some(
      ({ fieldType, value }) => fieldType === 'temperature' && Number(value) >= fever,
    );
    // One ticked option from the questionnaire's refusing list is enough to fail, whatever the
    // other answers are.
    const isRefused = answers.some(({ itemOptionRequests }) =>
      itemOptionRequests?.some(
        ({ id, selected }) => selected === 'true' && questionnaire.refusing.includes(id),
      ),
    );
    const checkPassed = !hasFever && !isRefused;
    // A failed check is recorded as well as a passed one; only unknown or incomplete
    // questionnaires leave no result.
    call.world.wellness.results.push({
      id: call.world.newId(),
      companyId: outlet.id,
      personId: call.colleague(call.id('personId')).id,
      checkedByUser: call.text('checkedByUser'),
      checkPassed,
      time: Date.now(),
    });
    // With both a fever and a refusing option, the fever is the reason given.
    return {
      checkPassed,
      reason: checkPassed
        ? 'You are fit for work. Have a good shift.'
        : hasFever
          ? 'Your temperature is too high. Please go home and call your manager.'
          : 'Please speak to your manager before you start work.',
    };
  });
}

function questionnaireOf(call: Call, outletId: string) {
  return call.world.wellness.questionnaires.find(({ companyId }) => companyId === outletId);
}

function isAnswered({ fieldType, value, itemOptionRequests }: WellnessCheckItem): boolean {
  // Number turns null and '' into 0, which is finite, so both are ruled out first. Other questions
  // need exactly one option whose selected is the string 'true'; none or two count as unanswered.
  return fieldType === 'temperature'
    ? value !== null && value !== '' && Number.isFinite(Number(value))
    : itemOptionRequests?.filter(({ selected }) => selected === 'true').length === 1;
}

function refusal(errors: string, message: string): Refusal {
  return new Refusal(400, message, { errors });
}
