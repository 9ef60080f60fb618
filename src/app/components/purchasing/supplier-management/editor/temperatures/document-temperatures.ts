import { computed, effect, inject, Injectable, signal, untracked } from '@angular/core';
import type { DeliveryTemperatureCheck } from '../../../../../../common/transactions/transaction-records';
import { LatestRun } from '../../../../../core/async/latest-run';
import { Clock } from '../../../../../core/clock';
import { isTrue, numberIn } from '../../../../../core/database/rows';
import { Dialogs } from '../../../../../core/dialogs/dialogs';
import { CompanySettings } from '../../../../../core/server/company-settings.service';
import { enterValidTemperature } from '../../../delivery-check';
import { DeliveryThermometer } from '../../../delivery-thermometer';
import { DocumentDraft } from '../document-draft';
import { DocumentInHand } from '../document-in-hand';
import { DocumentLines, type DocumentRow } from '../document-lines';
import { temperatureMark } from './temperature-mark';

/** Takes the temperatures at which the goods of a delivery arrive, from the thermometer or by hand. */
@Injectable()
export class DocumentTemperatures {
  private readonly clock = inject(Clock);
  private readonly dialogs = inject(Dialogs);
  private readonly settings = inject(CompanySettings);
  private readonly thermometer = inject(DeliveryThermometer);
  private readonly draft = inject(DocumentDraft);
  private readonly inHand = inject(DocumentInHand);
  private readonly lines = inject(DocumentLines);
  private readonly reads = new LatestRun();

  /** The outlet measures what is delivered. */
  private readonly isWanted = signal(false);
  readonly areTaken = computed(() => !!this.inHand.type?.takesTemperatures && this.isWanted());
  /** Stays for the life of the screen. */
  readonly thermometerShown = signal(false);

  /** The line that the thermometer's own button measures. */
  private current: DocumentRow | null = null;
  private readonly rated = new WeakSet<DocumentRow>();

  constructor() {
    effect(() => {
      const rows = this.lines.rows().filter((row) => !this.rated.has(row));
      for (const row of rows) this.rated.add(row);
      untracked(() => this.rate(rows)).catch(console.error);
    });
  }

  async allowTemperatureChecks(outletId: string): Promise<void> {
    const isLatest = this.reads.start();
    this.isWanted.set(false);
    const read = () =>
      this.settings.getSettingPromise(outletId, 'DELIVERY_ALLOW_ENTER_TEMPERATURE_CHECKS');
    // One lost answer would let goods in whose temperature nobody can enter.
    const setting = await read()
      .catch(read)
      .catch(() => null);
    if (!isLatest() || !isTrue(setting?.value)) return;
    this.isWanted.set(true);
    if (!this.areTaken()) return;
    this.thermometerShown.set(true);
    this.thermometer.prepare();
  }

  mark({ line }: DocumentRow) {
    return temperatureMark(line(), this.areTaken() && this.inHand.isEditable());
  }

  async haccpEnterCheck(row: DocumentRow): Promise<void> {
    this.current = row;
    const before = temperatureOf(row);
    const entered = await this.thermometer.ask(row.line(), before);
    if (!entered) return;
    const { temperature } = entered;
    if (temperature !== null) await this.accept(row, temperature, this.clock.now());
    else if (before === null) await this.keep(row, 'undefined');
    else await this.dialogs.alert(enterValidTemperature(row.line()));
  }

  /** Measures the line whose popup was opened last, also once that is closed. */
  async onTemperatureCapture(): Promise<void> {
    const row = this.lines.rows().find((its) => its === this.current);
    const temperature = row ? this.thermometer.capture() : null;
    if (temperature !== null) await this.accept(row!, temperature, this.clock.now());
  }

  /** After a change of the line in its editor: its temperature is judged again, but not measured anew. */
  async haccpTempCheck(row: DocumentRow): Promise<void> {
    const temperature = temperatureOf(row);
    const { deliveryTemperatureLimitId, haccpTemperatureCheck } = row.line();
    if (!deliveryTemperatureLimitId || temperature === null) return this.keep(row, 'undefined');
    const takenAt = haccpTemperatureCheck?.check_Time_Date ?? this.clock.now();
    if (this.areTaken()) await this.accept(row, temperature, takenAt);
  }

  private async accept(row: DocumentRow, temperature: number, takenAt: number): Promise<void> {
    const judged = await this.thermometer.judge(row.line(), temperature, takenAt);
    if (!judged) return;
    // Nothing new is known of the temperature that the line has: an earlier judgement stands.
    if (judged.isOpen && temperature === temperatureOf(row)) return;
    const { compliant, ...check } = judged.check;
    await this.keep(row, judged.isOpen ? 'open' : String(compliant), {
      // An earlier judgement says nothing of this temperature.
      tempLimit_ID: undefined,
      correctiveAction_ID: undefined,
      company_ID: this.inHand.header()?.outletId,
      check_Time_Date: takenAt,
      ...check,
    });
    if (judged.message) await this.dialogs.open(judged.message).closed;
  }

  /** Shows the temperature of a line, and stores it at once. */
  private async keep(
    row: DocumentRow,
    tempCompliant: string,
    taken?: DeliveryTemperatureCheck,
  ): Promise<void> {
    const { transactionId, haccpTemperatureCheck: before } = row.line();
    const haccpTemperatureCheck = taken && {
      ...before,
      ...taken,
      transactionID: transactionId,
      food_Record_ID: null,
      transactionLineId: row.id,
    };
    const changes = { tempCompliant, ...(haccpTemperatureCheck && { haccpTemperatureCheck }) };
    row.line.update((line) => ({ ...line, ...changes }));
    this.inHand.isChanged.set(true);
    try {
      await this.draft.storeLine(row.id, changes);
    } catch (error) {
      console.error(error);
      row.error.set('The temperature is not saved on this device, please enter it again');
    }
  }

  /** The service does not tell whether the temperatures that it has were right, and limits change. */
  private async rate(rows: readonly DocumentRow[]): Promise<void> {
    const measured = rows.filter(({ line }) => line().haccpTemperatureCheck?.tempLimit_ID);
    if (!measured.length) return;
    const { limits } = await this.thermometer.records();
    for (const { line } of measured) {
      const { tempLimit_ID, correctiveAction_ID } = line().haccpTemperatureCheck ?? {};
      const limit = limits.find(({ id }) => id === tempLimit_ID);
      if (!limit) continue;
      const tempCompliant = String(correctiveAction_ID === limit.compliance_action);
      line.update((its) => ({ ...its, tempCompliant }));
    }
  }
}

function temperatureOf({ line }: DocumentRow): number | null {
  return numberIn(line().haccpTemperatureCheck?.temperature);
}
