import { inject, Injectable } from '@angular/core';
import { DeviceFiles } from '../../../platform/ports';
import { DocumentTransfer } from '../server/document-transfer';

export interface UploadParameters {
  /** The picture's file on the device. */
  file: string;
  /** The outlet that the document is stored under. */
  companyId: string | null | undefined;
  /** The kind of object that it belongs to, the object, and the kind of document. */
  typeId: number;
  objectId: string | null | undefined;
  subTypeId?: number | null;
}

/** Puts photos that the camera saved on the device into the service's document store. */
@Injectable({ providedIn: 'root' })
export class ZunUploadService {
  private readonly files = inject(DeviceFiles);
  private readonly transfer = inject(DocumentTransfer);

  /** Rejects with a text when a parameter is missing, else with the transfer's failure. */
  async uploadImage(parameters: UploadParameters): Promise<void> {
    const missing = missingParameter(parameters);
    if (missing) throw missing;
    const { file, companyId, typeId, objectId, subTypeId } = parameters;

    const place = [companyId, typeId, objectId, subTypeId].filter(
      (id) => id !== null && id !== undefined,
    );
    const picture = new File([await this.files.read(file)], file.split('/').at(-1)!, {
      type: 'image/jpeg',
    });
    await this.transfer.upload(place, picture);
  }
}

function missingParameter(parameters: UploadParameters | null | undefined): string | null {
  if (!parameters?.file) return 'Not all parameters are defined!';
  const { companyId, typeId, objectId } = parameters;
  if (companyId === null || companyId === undefined) return 'CompanyId is not defined!';
  if (typeId === null || typeId === undefined) return 'TypeId is not defined!';
  if (objectId === null || objectId === undefined) return 'ObjectId is not defined!';
  return null;
}
