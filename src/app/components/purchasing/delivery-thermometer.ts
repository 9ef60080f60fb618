import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  Injectable,
  Injector,
  signal,
  untracked,
} from '@angular/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { TransactionLine } from '../../../common/transactions/transaction-records';
import { inTime } from '../../core/async/in-time';
import { underBriefOverlay } from '../../core/dialogs/brief-overlay';
import { Dialogs, type Popup, type PopupOptions } from '../../core/dialogs/dialogs';
import { isClientError } from '../../core/server/refusal';
import { NgEnter } from '../../core/widgets/enter-key.directive';
import { HaccpReference } from '../../domain/haccp/haccp-reference';
import { HACCPService } from '../../domain/haccp/haccp.service';
import { ProbeService } from '../../domain/probes/probe.service';
import { TemperatureField } from '../../domain/probes/temperature-field';
import { judgedTemperature, type JudgedTemperature, type LimitRecords } from './delivery-check';

type MeasuredLine = Pick<TransactionLine, 'lineItemDescription' | 'deliveryTemperatureLimitId'> & {
  localId: string;
};

/** Asks for the temperatures at which products arrive, takes them from the thermometer, and judges them. */
@Injectable()
export class DeliveryThermometer {
  private readonly injector = inject(Injector);
  private readonly storage = inject(LocalStorageService);
  private readonly dialogs = inject(Dialogs);
  private readonly probes = inject(ProbeService);
  private readonly store = inject(HACCPService);
  private readonly reference = inject(HaccpReference);

  private readonly measuredLast = signal<number | null>(null);
  /** In place of what is measured: an earlier temperature, what is typed, or a lost thermometer's last reading. */
  private readonly inPlace = signal<{ degrees: number | null } | null>(null);
  /** What the popup's field shows. */
  readonly temperature = computed(() => {
    const entry = this.inPlace();
    return entry ? entry.degrees : this.measuredLast();
  });
  /** Answers the popup as its "OK" does. */
  enter = (): void => undefined;
  private popup: Popup | null = null;
  /** The latest measurement of each line. */
  private readonly latest = new Map<string, object>();
  private fetching: Promise<unknown> = Promise.resolve();

  constructor() {
    effect(() => {
      if (this.probes.getSelectedDevice()) return;
      // What a thermometer has measured that is gone stays in its popup, and says nothing about the next product.
      this.inPlace.set({ degrees: untracked(this.temperature) });
      this.measuredLast.set(null);
    });
  }

  measured(degrees: number | null): void {
    this.inPlace.set(null);
    this.measuredLast.set(degrees);
  }

  typed(degrees: number | null): void {
    this.inPlace.set({ degrees });
  }

  /** Begins with the temperature that the product has. Null when that stays as it is. */
  async ask(
    { lineItemDescription }: Pick<TransactionLine, 'lineItemDescription'>,
    before: number | null = null,
  ): Promise<{ temperature: number | null } | null> {
    this.inPlace.set(before === null ? null : { degrees: before });
    let entered: { temperature: number | null } | null = null;
    const take = () => void (entered = { temperature: this.temperature() });
    const popup = this.dialogs.open({
      title: 'Temperature Check',
      text: `Please enter product temperature for ${lineItemDescription}:`,
      component: DeliveryTemperatureField,
      injector: this.injector,
      buttons: [{ text: 'Cancel' }, { text: 'OK', main: true, tapped: take }],
    });
    this.popup = popup;
    this.enter = () => {
      take();
      popup.close();
    };
    await popup.closed;
    return entered;
  }

  /** The thermometer's own button was pressed: its temperature counts, and nothing is asked any more. */
  capture(): number | null {
    const degrees = this.measuredLast() ?? this.temperature();
    if (degrees !== null) this.popup?.close();
    return degrees;
  }

  /**
   * Asks the service first for a limit or an action that the device lacks, until it answers or the person has enough.
   * Null when the device cannot read them, and the person knows; also when the line has been measured again meanwhile.
   */
  async judge(
    line: MeasuredLine,
    temperature: number,
    takenAt: number,
  ): Promise<JudgedTemperature | null> {
    const measurement = {};
    this.latest.set(line.localId, measurement);
    const judged = await this.judgement(line, temperature, takenAt);
    return this.latest.get(line.localId) === measurement ? judged : null;
  }

  private async judgement(
    line: MeasuredLine,
    temperature: number,
    takenAt: number,
  ): Promise<JudgedTemperature | null> {
    const taken = {
      company_ID: this.storage.get('currentCompanyId') ?? '',
      check_Time_Date: takenAt,
    };
    const judge = async () => judgedTemperature(line, temperature, await this.records(), taken);
    try {
      const known = await judge();
      if (!known.message || known.check.compliant !== undefined) return known;
      const isAnswered = await underBriefOverlay(this.dialogs, inTime(this.fetchAll()));
      const judged = await judge();
      if (isAnswered || judged.check.compliant !== undefined) return judged;
      const answers = { no: 'Cancel', yes: 'Try Again' };
      return (await this.dialogs.confirm(notLoaded(line, temperature), answers))
        ? await this.judgement(line, temperature, takenAt)
        : { check: { temperature }, message: null, isOpen: true };
    } catch (error) {
      console.error(error);
      await this.dialogs.alert(NOT_JUDGED);
      return null;
    }
  }

  async records(): Promise<LimitRecords> {
    await this.fetching;
    return this.limitRecords();
  }

  /** Where no other temperatures are taken, the device has never asked for the limits. */
  prepare(): void {
    this.fetching = inTime(this.fetchLimits());
  }

  private async fetchLimits(): Promise<void> {
    try {
      const { limits, actions } = await this.limitRecords();
      if (!limits.length) await this.reference.downloadTempLimits();
      if (!actions.length) await this.reference.downloadComplianceActions();
    } catch (error) {
      console.error(error);
    }
  }

  /** Whether the service has answered, be it with a refusal. */
  private async fetchAll(): Promise<boolean> {
    const fetches = [
      this.reference.downloadTempLimits({ keepWhenEmpty: true }),
      this.reference.downloadComplianceActions({ keepWhenEmpty: true }),
    ];
    const outcomes = await Promise.allSettled(fetches);
    return outcomes.every((its) => its.status === 'fulfilled' || isClientError(its.reason));
  }

  private async limitRecords(): Promise<LimitRecords> {
    // "Clear Local Data" removes the tables while the app runs.
    await this.store.createTempLimitsTable();
    await this.store.createComplianceActionTable();
    const [limits, actions] = await Promise.all([
      this.store.getAllTempLimits(),
      this.store.getAllComplianceActions(),
    ]);
    return { limits, actions };
  }
}

function notLoaded({ lineItemDescription }: MeasuredLine, temperature: number): PopupOptions {
  return {
    icon: 'alert',
    title: 'Temperature Not Checked',
    text: `The temperature limits could not be loaded, so ${temperature}° for ${lineItemDescription} has not been checked yet.`,
    closesWithScreen: true,
  };
}

const NOT_JUDGED: PopupOptions = {
  icon: 'alert',
  title: 'Error',
  text: 'Error validating temperature. Please try again later.',
};

@Component({
  selector: 'delivery-temperature-field',
  imports: [NgEnter, TemperatureField],
  template: `
    <temperature-field
      label="Temperature"
      autofocus
      [temperature]="thermometer.temperature()"
      (temperatureChange)="thermometer.typed($event)"
      (ngEnter)="thermometer.enter()"
    />
  `,
  styles: `
    :host {
      display: block;
      margin-top: var(--space-4);
      /* For what the field says beneath. */
      padding-bottom: var(--space-1);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class DeliveryTemperatureField {
  protected readonly thermometer = inject(DeliveryThermometer);
}
