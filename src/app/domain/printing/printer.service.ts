/*
 * Chooses the handle that drives a printer record and keeps two maps in local storage, from outlet
 * id to printer id: one for default printers, one for auto-connect. `init` replaces the shared
 * current handle, which `printer()` then gives to callers such as the auto-connect service. Reads
 * and writes of both maps settle the outlet in the same way, so an id is found again under the key
 * it was saved with.
 */
import { inject, Injectable } from '@angular/core';
import type { LabelPrinter } from '../../../common/printing/label-printer';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { TrackService } from '../../core/log/track.service';
import { DummyPrinter } from './dummy-printer';
import type { PrinterHandle } from './printer-handle';
import { ZebraPrinter } from './zebra-printer';

type SavedPrinters = 'defaultPrinters' | 'autoConnectPrinters';
type PrinterId = string | null;

/** Turns label-printer records into handles and remembers each outlet's printers on this device. */
@Injectable({ providedIn: 'root' })
export class PrinterService {
  private readonly storage = inject(LocalStorageService);
  private readonly track = inject(TrackService);
  private readonly zebra = inject(ZebraPrinter);
  private readonly dummy = inject(DummyPrinter);
  /**
   * Two records of the same type share one handle object, so printers are told apart by
   * `getConfig()`, not by comparing handles.
   */
  private current: PrinterHandle | null = null;

  /** The handle for the printer; null when the record cannot be used, and the current handle then stays. */
  init(printer: LabelPrinter | null | undefined): PrinterHandle | null {
    const type = printer?.printerType ?? null;
    // A null identifier passes: `isSamePrinter` tells such printers apart by address.
    if (!printer || printer.identifier === undefined || printer.identifier === '') return null;
    if (type === null) return null;
    // Any type but Zebra, in whatever case, gets the dummy, whose jobs all reject. A handle is
    // therefore no promise that the printer can print.
    this.current = type.toLowerCase() === 'zebra' ? this.zebra : this.dummy;
    this.current.init(printer);
    return this.current;
  }

  /** The handle that `init` gave last. */
  printer(): PrinterHandle | null {
    return this.current;
  }

  getDefaultPrinterId(companyId: string | null): PrinterId {
    const id = this.getSavedPrinter(companyId, 'defaultPrinters');
    this.traceId('getDefaultPrinterId', companyId, id);
    return id;
  }

  getAutoConnectPrinterId(companyId: string | null): PrinterId {
    const id = this.getSavedPrinter(companyId, 'autoConnectPrinters');
    this.traceId('getAutoConnectPrinterId', companyId, id);
    return id;
  }

  setDefaultPrinter(printerId: PrinterId, companyId: string | null): void {
    this.setSavedPrinter(printerId, companyId, 'defaultPrinters');
  }

  setAutoConnectPrinterId(printerId: PrinterId, companyId: string | null): void {
    this.setSavedPrinter(printerId, companyId, 'autoConnectPrinters');
  }

  /** Without an outlet that of the current one. */
  getSavedPrinter(companyId: string | null, key: SavedPrinters): PrinterId {
    const id = this.savedPrinters(key)[this.outlet(companyId)];
    return id ? String(id) : null; // earlier versions saved numbers
  }

  setSavedPrinter(printerId: PrinterId, companyId: string | null, key: SavedPrinters): void {
    // The whole map is written back, so the other outlets keep their printers; a null id stays as
    // an entry.
    const printers = { ...this.savedPrinters(key), [this.outlet(companyId)]: printerId };
    this.storage.set(key, printers);
  }

  private savedPrinters(key: SavedPrinters): Record<string, PrinterId> {
    const saved = this.storage.getObject<Record<string, PrinterId> | null>(key);
    return saved && typeof saved === 'object' ? saved : {};
  }

  private outlet(companyId: string | null): string {
    // An empty id falls back too, not just null. With no current outlet either, the key is the
    // empty string.
    return companyId || this.storage.get('currentCompanyId') || '';
  }

  private traceId(operation: string, companyId: string | null, id: PrinterId): void {
    const description = `${operation} for company: ${companyId ?? ''}`;
    this.track.debug('PrinterService', description, '', id ?? undefined);
  }
}
