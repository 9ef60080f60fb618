/*
 * Lists a person's messages page by page, and reads, marks or deletes a single one. The
 * single-message routes all go through ownMessage, which hands out the stored record itself, so
 * setting a field on it is the whole change.
 */
import type { Message } from '../sample/messages';
import { Refusal, type Call, type Service } from '../service';

/** A person's own, and on a shared tablet those of the staff who have used it. */
export function messageRoutes(service: Service): void {
  service.get('MessagingWebService/messages/person', (call) => {
    const person = call.staff(call.query('personId'));
    const letters = call.world.messages
      .filter((message) => message.personId === person.id)
      .filter((message) => !message.deleted || call.query('excludeDeleted') !== 'true')
      .sort((a, b) => b.sendTime - a.sendTime);
    // Pages count from 0, so page 2 of size 30 starts at item 60. A size that is missing, zero or
    // no number becomes 30.
    const size = Number(call.query('pageSize')) || 30;
    const first = (Number(call.query('page')) || 0) * size;
    return {
      items: letters.slice(first, first + size),
      unreadItems: letters.filter((message) => !message.messageRead && !message.deleted).length,
    };
  });

  service.get('MessagingWebService/messages/message', (call) => ownMessage(call));

  service.put('MessagingWebService/messages/message/markasread', (call) => {
    ownMessage(call).messageRead = true;
    return { success: true };
  });

  service.delete('MessagingWebService/messages/message', (call) => {
    ownMessage(call).deleted = true;
    return { success: true };
  });
}

function ownMessage(call: Call): Message {
  const message = call.world.messages.find(({ id }) => id === call.query('messageId'));
  if (!message) throw new Refusal(404, 'There is no such message.');
  // The owner is known only once the message is found, so this check comes second and goes by the
  // message's person, not by the signed-in one.
  call.staff(message.personId);
  return message;
}
