import { effect, inject, Injectable, untracked } from '@angular/core';
import { Clock } from '../../../../../core/clock';
import { numberIn } from '../../../../../core/database/rows';
import { Dialogs } from '../../../../../core/dialogs/dialogs';
import { enterValidTemperature } from '../../../delivery-check';
import { DeliveryThermometer } from '../../../delivery-thermometer';
import { OrderInHand } from '../order-in-hand';
import { type OrderRow, OrderSheet } from '../order-sheet';

/** Takes the temperatures at which ordered goods arrive, from the thermometer or by hand. */
@Injectable()
export class DeliveryTemperatures {
  private readonly clock = inject(Clock);
  private readonly dialogs = inject(Dialogs);
  private readonly thermometer = inject(DeliveryThermometer);
  private readonly inHand = inject(OrderInHand);
  private readonly sheet = inject(OrderSheet);

  /** The line that the thermometer's own button measures. */
  private current: OrderRow | null = null;

  constructor() {
    effect(() => {
      if (this.inHand.mode() === 'receive') untracked(() => this.thermometer.prepare());
    });
  }

  /** From now on the thermometer's own button measures this line, also once its popup is closed. */
  choose(row: OrderRow): void {
    this.current = row;
  }

  async haccpCheck(row: OrderRow): Promise<void> {
    this.choose(row);
    const { haccpTemperatureCheck: check, tempCompliant } = row.line();
    const unjudged = check ? null : numberIn(tempCompliant);
    const entered = await this.thermometer.ask(row.listed, unjudged);
    if (entered) await this.accept(row, entered.temperature);
  }

  async onTemperatureCapture(): Promise<void> {
    const temperature = this.current && this.thermometer.capture();
    if (temperature !== null) await this.accept(this.current!, temperature);
  }

  private async accept(row: OrderRow, temperature: number | null): Promise<void> {
    if (temperature === null) {
      await this.dialogs.alert(enterValidTemperature(row.line()));
      return;
    }
    const judged = await this.thermometer.judge(row.line(), temperature, this.clock.now());
    if (!judged) return;
    await this.sheet.change(this.sheet.row(row.id) ?? row, {
      // Without a check the temperature stays with the line, and the line is not received.
      haccpTemperatureCheck: judged.isOpen ? null : judged.check,
      tempCompliant: String(temperature),
    });
    if (judged.message) await this.dialogs.open(judged.message).closed;
  }
}
