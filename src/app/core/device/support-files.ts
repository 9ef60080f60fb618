import { inject, Injectable } from '@angular/core';
import type { MobileDevice } from '../../../common/devices/mobile-device.service';
import { DatabaseCopies, DeviceFiles } from '../../../platform/ports';
import { SqliteService } from '../database/sqlite.service';
import { createStatement } from '../database/tables';
import { DocumentTransfer } from '../server/document-transfer';

const DATABASE = 'db_test.db';

/** Not even the hashes of the password and of the staff's PINs leave the device. */
const WITHOUT_SECRETS = `
  ${createStatement('kiosk_mode')};
  UPDATE kiosk_mode SET kioskModePassword = '';
  ${createStatement('clock_in_employee')};
  UPDATE clock_in_employee SET pin = NULL`;

/** Kinds of documents that belong to a device record. */
const DATABASE_TYPE = 922;
const LOG_TYPE = 923;

export interface UploadResult {
  responseCode: number;
  response: string;
  bytesSent: number;
}

/** Sends what support needs to see of the device. */
@Injectable({ providedIn: 'root' })
export class SupportFiles {
  private readonly sqlite = inject(SqliteService);
  private readonly copies = inject(DatabaseCopies);
  private readonly files = inject(DeviceFiles);
  private readonly transfer = inject(DocumentTransfer);

  /** The name of the device database; null when it cannot be opened. */
  databaseFile(): Promise<string | null> {
    return this.sqlite.executeSql('SELECT 1').then(
      () => DATABASE,
      () => null,
    );
  }

  async uploadDatabase(device: MobileDevice): Promise<UploadResult> {
    const file = await this.sqlite.exportFile();
    const copy = await this.copies.change(file, WITHOUT_SECRETS);
    return this.upload(device, DATABASE_TYPE, copy, DATABASE);
  }

  async uploadLog(device: MobileDevice, file: string): Promise<UploadResult> {
    return this.upload(device, LOG_TYPE, await this.files.read(file), file.split('/').at(-1)!);
  }

  private async upload(
    device: MobileDevice,
    type: number,
    content: BlobPart,
    name: string,
  ): Promise<UploadResult> {
    const file = new File([content], name, { type: 'application/octet-stream' });
    const answer = await this.transfer.upload([device.companyId!, type, device.id!], file);
    return {
      responseCode: answer.status,
      response: await answer.text(),
      bytesSent: file.size,
    };
  }
}
