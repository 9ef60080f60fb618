/*
 * Sends a label through the app's own printing services and then shows what the simulated printer
 * received. The outlet's printers are loaded whenever the screen is shown; connecting to one makes
 * it `chosen`. Printing uses the printer that PrinterService holds, whereas the result is looked
 * up in `simulatedPhone` by the identifier of the chosen one, so both must stand for the same
 * device.
 */
import {
  ChangeDetectionStrategy,
  Component,
  effect,
  inject,
  signal,
  untracked,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonNote } from '@ionic/angular/ion-note';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import type { LabelPrinter } from '../../../../common/printing/label-printer';
import { PrintingService } from '../../../../common/printing/printing.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { DeviceFacts } from '../../../../platform/ports';
import { LatestRun } from '../../../core/async/latest-run';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { PrinterService } from '../../../domain/printing/printer.service';

/** Connects one of the outlet's label printers, prints on it and shows what has arrived there. */
@Component({
  selector: 'printer-trial',
  imports: [IonButton, IonItem, IonLabel, IonList, IonNote, IonTextarea],
  templateUrl: './printer-trial.view.html',
  styleUrl: './device-lab.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PrinterTrial {
  private readonly storage = inject(LocalStorageService);
  private readonly facts = inject(DeviceFacts);
  private readonly printing = inject(PrintingService);
  private readonly handles = inject(PrinterService);
  private readonly dialogs = inject(Dialogs);
  /**
   * Tells the latest attempt to connect from earlier ones that are still waiting.
   */
  private readonly connects = new LatestRun();

  protected readonly printers = signal<readonly LabelPrinter[]>([]);
  protected readonly chosen = signal<LabelPrinter | null>(null);
  protected readonly link = signal<'Connecting …' | 'Connected' | 'No connection'>('No connection');
  protected readonly command = signal('^XA^FO30,40^A0N,48,48^FDSoup of the day^FS^XZ');
  protected readonly arrived = signal<{ number: number; text: string; picture: string } | null>(
    null,
  );

  constructor() {
    const { shown } = inject(CURRENT_SCREEN);
    // The outlet may have changed meanwhile.
    effect(() => {
      // Only `shown` is meant to trigger the effect. Without untracked, a signal read while the
      // load starts would become a trigger too.
      if (shown()) untracked(() => void this.loadPrinters());
    });
  }

  protected async connect(printer: LabelPrinter): Promise<void> {
    const handle = this.handles.init(printer);
    // Without a handle the earlier choice and its link text stay as they are.
    if (!handle) return;
    const isLatest = this.connects.start();
    this.chosen.set(printer);
    this.link.set('Connecting …');
    // Set before connecting, so that the handler is already in place while the attempt runs.
    handle.setOnDisconnect(() => this.link.set('No connection'));
    try {
      await handle.connect();
      if (isLatest()) this.link.set('Connected');
    } catch {
      // An attempt that was overtaken ends silently. If printer A is tapped and then B, a late
      // failure of A neither changes the link text of B nor raises an alert.
      if (!isLatest()) return;
      this.link.set('No connection');
      void this.dialogs.alert({ title: 'Printer Error', text: 'The printer does not answer.' });
    }
  }

  protected async print(): Promise<void> {
    try {
      // With no current printer nothing is sent, no error arises, and the code goes on to
      // showLatest.
      await this.handles.printer()?.print(this.command());
    } catch {
      void this.dialogs.alert({ title: 'Printer Error', text: 'The label was not printed.' });
      // Stops here, so that an older label is not shown as the result of this attempt.
      return;
    }
    await this.showLatest();
  }

  private async loadPrinters(): Promise<void> {
    const companyId = this.storage.get('currentCompanyId') ?? '';
    try {
      const { platform } = this.facts;
      const { data } = await this.printing.getAllPrintersByCompany({ companyId }, platform);
      // An answer without data empties the list, whereas a failed call leaves the last list
      // standing.
      this.printers.set(data ?? []);
    } catch {
      void this.dialogs.alert({ title: 'Error', text: 'The printers could not be loaded.' });
    }
  }

  private async showLatest(): Promise<void> {
    const printer = Object.values(simulatedPhone.labelPrinters).find(
      ({ id }) => id === this.chosen()?.identifier,
    );
    // The last label is the one shown: with three labels, at(-1) is the third and `number` becomes
    // 3.
    const text = printer?.labels.at(-1);
    // An unknown printer, or one without a label, clears the result of an earlier print.
    if (!printer || !text) return this.arrived.set(null);
    // What is no proper label can still be read.
    const picture = await printer.draw(text).catch(() => '');
    this.arrived.set({ number: printer.labels.length, text, picture });
  }
}
