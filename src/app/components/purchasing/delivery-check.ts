import type {
  DeliveryTemperatureCheck,
  TransactionLine,
} from '../../../common/transactions/transaction-records';
import type { PopupOptions } from '../../core/dialogs/dialogs';
import { nameAsMarkup } from '../../core/dialogs/name-as-markup';
import type { ComplianceAction, TempLimit } from '../../domain/haccp/haccp-tables';
import { limitDecision } from '../../domain/haccp/limit-decision';

/** What a delivery temperature is judged by. */
export interface LimitRecords {
  limits: readonly TempLimit[];
  actions: readonly Pick<ComplianceAction, 'id' | 'description'>[];
}

export interface JudgedTemperature {
  /** Without a judgement it holds the temperature alone. */
  check: DeliveryTemperatureCheck;
  /** What the person has to know about it. */
  message: PopupOptions | null;
  /** The limits could not be had: it is still to be judged. */
  isOpen?: true;
}

/** Judges the temperature at which the goods of a line have arrived, in the unit of the outlet's limits. */
export function judgedTemperature(
  line: Pick<TransactionLine, 'lineItemDescription' | 'deliveryTemperatureLimitId'>,
  temperature: number,
  { limits, actions }: LimitRecords,
  taken: { company_ID: string; check_Time_Date: number },
): JudgedTemperature {
  const { lineItemDescription: name, deliveryTemperatureLimitId: limitId } = line;
  const unjudged = { temperature };
  if (!limitId) return { check: unjudged, message: null };
  const limit = limits.find(({ id }) => id === limitId);
  if (!limit) return { check: unjudged, message: withoutLimit(name) };
  const { band, actionId } = limitDecision(temperature, limit);
  const action = actions.find(({ id }) => id === actionId);
  if (!action?.description) return { check: unjudged, message: WITHOUT_ACTION };
  return {
    check: {
      company_ID: taken.company_ID,
      tempLimit_ID: limit.id,
      correctiveAction_ID: action.id,
      check_Time_Date: taken.check_Time_Date,
      temperature,
      compliant: !band,
    },
    message: band && {
      icon: 'alert',
      title: 'Action Required',
      text: `${name} temperature non-compliant.\n\n${action.description}`,
    },
  };
}

export function enterValidTemperature({
  lineItemDescription,
}: Pick<TransactionLine, 'lineItemDescription'>): PopupOptions {
  return {
    icon: 'alert',
    title: 'Enter Valid Temp',
    markup: `Please enter valid temperature<br>(e.g: 12 or 1.2 ) for <b>${nameAsMarkup(lineItemDescription)}</b>`,
  };
}

function withoutLimit(name: string): PopupOptions {
  return {
    title: 'Warning',
    markup: `Product <b>${nameAsMarkup(name)}</b> does not have defined temperature limit!`,
    buttons: [{ text: 'Cancel', main: true }],
  };
}

const WITHOUT_ACTION: PopupOptions = {
  icon: 'alert',
  title: 'Error',
  text: 'Corrective action is not defined for temperature limit! Please update limit settings.',
};
