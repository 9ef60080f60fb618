import type { ServiceRecord } from '../../common/resources';

/** A photo that belongs to an object of the service. */
export interface Attachment extends ServiceRecord {
  /** Empty until the service has told it. */
  id: string;
  objectId: string;
  objectTypeId: number;
  name: string;
  description: string;
  /** The picture itself, as a "data:" address. */
  base64Thumbnail: string;
  /** The service fills these. */
  fileSize: number;
  uploadTime: number;
  uploadDate: string;
}

export function newAttachment(objectId: string, base64Thumbnail: string): Attachment {
  return {
    id: '',
    objectId,
    objectTypeId: 2,
    name: '',
    description: '',
    base64Thumbnail,
    fileSize: 0,
    uploadTime: 0,
    uploadDate: '',
  };
}

export function pictureAddress(photo: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(photo);
  });
}
