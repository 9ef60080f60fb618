import type { MessageService } from '../../../../common/messages/message.service';
import { changeOrFind } from '../../../core/server/change-or-find';
import { ifThere } from '../../../core/server/stored-record';

/** Rejects when the message is still there: only the answer may have been lost. */
export function deleteMessage(client: MessageService, id: string): Promise<void> {
  return changeOrFind(client.deleteMessage(id), async () => {
    const message = await ifThere(client.getMessage(id));
    return !message || message.deleted === true;
  });
}
