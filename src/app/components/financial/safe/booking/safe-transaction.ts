/*
 * Turns the entries of one action into the record that is posted. The fields common to all actions
 * come first, then ownPart adds those of the chosen action, reading no other action's entries. Ids
 * are text while people work with them, so idAsReceived looks up the received form on the record
 * itself; that is why chosen ids are first matched to records of the configuration. SafePosts
 * builds the record anew to compare entries, so equal entries should give equal content.
 */
import type {
  DenominationCount,
  SafeConfig,
  SafeTransaction,
} from '../../../../../common/cash/safe-records';
import { idAsReceived } from '../../../../../common/record-json';
import { type MoneyCount, moneyTotal, piecesOf } from '../../counted-money';
import type { BookedAction, SafeEntries } from '../safe-entries';
import type { SafeWork } from '../safe-step';

/** An action as the service takes it. */
export function safeTransaction(action: BookedAction, work: SafeWork): SafeTransaction {
  const { config, session, entries } = work;
  const entry = entries[action];
  // A float that nobody has touched counts as not in the safe, so it is left out.
  const floats = config.allFloats.filter((float) => entry.floatCheck(float).isInSafe);
  return {
    type: action,
    safeId: idAsReceived(session.safe, 'id'),
    userId: idAsReceived(session.user, 'id'),
    businessDate: null,
    ...(config.doCountFloatBalance
      ? {
          countedFloatsInSafe: floats.map((float) => ({
            floatId: idAsReceived(float, 'id'),
            balance: entry.floatCheck(float).balance,
          })),
        }
      : { floatsInSafe: idsOf(floats) }),
    ...(entry.witness && { witnessId: idAsReceived(entry.witness, 'id') }),
    ...ownPart(action, config, entries),
  };
}

function ownPart(
  action: BookedAction,
  config: SafeConfig,
  entries: SafeEntries,
): Partial<SafeTransaction> {
  // Switching on the action also narrows entries[action] to the entry class of that case.
  switch (action) {
    case 'SAFE_COUNT': {
      const entry = entries[action];
      const equivalentCounted = entry.equivalentCounted();
      const found = config.lodgementsInSafe.filter(({ id }) =>
        entry.lodgementsInSafe().includes(id),
      );
      // With no prepared deposits in the configuration the key is left out, while an empty list
      // says that there were some and none was found. An equivalent of null, 0 or NaN is left out
      // as well, in line with total(), which adds nothing for it.
      return {
        denominationCounts: denominationCounts(config, entry.money()),
        counted: entry.total(config),
        varianceNote: entry.varianceNote,
        ...(config.lodgementsInSafe.length && { lodgementsInSafe: found }),
        ...(equivalentCounted && { equivalentCounted }),
      };
    }
    case 'RECEIVE_CHANGE': {
      const { money, reasonId } = entries[action];
      return {
        denominationCounts: denominationCounts(config, money()),
        changeReceived: moneyTotal(config.currency?.denominations ?? [], money()),
        changeReceivedSource: idIn(config.changeReceivedSources, reasonId()),
      };
    }
    case 'SAFE_PAYOUT': {
      const { money, reasonId } = entries[action];
      // Unlike received change, a payout carries only its total and no counts per denomination.
      return {
        payout: moneyTotal(config.currency?.denominations ?? [], money()),
        payoutCategoryId: idIn(config.payoutCategories, reasonId()),
      };
    }
    case 'SAFE_LODGEMENT': {
      const { amount, depositNumber, bagNumber, note } = entries[action];
      // Trimming matters beyond tidiness: SafePosts compares these numbers with the trimmed ones
      // of deposits in the safe to recognise the same deposit.
      return {
        deposit: {
          amount: amount() ?? 0,
          depositNumber: depositNumber().trim(),
          bagNumber: bagNumber().trim(),
          note: note().trim(),
          straightToBank: false,
          type: 'CASH',
        },
      };
    }
    case 'SAFE_LODGEMENT_REMOVAL': {
      const removed = entries[action].removed();
      // Filtering the configuration keeps its order, whatever order the boxes were ticked in, so
      // the same choice gives the same list when SafePosts compares two posts.
      const lodgements = config.lodgementsInSafe.filter(({ id }) => removed.includes(id));
      return { lodgementsRemoved: idsOf(lodgements) };
    }
  }
}

/**
 * Lists each denomination of the currency, also those without an entry, which go with counts of 0.
 */
function denominationCounts(config: SafeConfig, money: MoneyCount): DenominationCount[] {
  return (config.currency?.denominations ?? []).map((denomination) => ({
    id: idAsReceived(denomination, 'id'),
    value: denomination.value,
    bagValue: denomination.bagValue,
    note: denomination.note,
    ...piecesOf(denomination, money),
  }));
}

function idsOf(records: readonly { id: string }[]): unknown[] {
  return records.map((record) => idAsReceived(record, 'id'));
}

/**
 * Undefined when nothing is chosen, when the list is missing, or when the chosen id isn't in it.
 */
function idIn(records: readonly { id: string }[] | null | undefined, chosen: string | null) {
  const record = records?.find(({ id }) => id === chosen);
  return record && idAsReceived(record, 'id');
}
