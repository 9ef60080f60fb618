import type { Message } from '../sample/messages';
import { Refusal, type Call, type Service } from '../service';

export function messageRoutes(service: Service): void {
  service.get('MessagingWebService/messages/person', (call) => {
    const person = call.myself(call.query('personId'));
    const letters = call.world.messages
      .filter((message) => message.personId === person.id)
      .filter((message) => !message.deleted || call.query('excludeDeleted') !== 'true')
      .sort((a, b) => b.sendTime - a.sendTime);
    const size = Number(call.query('pageSize')) || 30;
    const first = (Number(call.query('page')) || 0) * size;
    return {
      items: letters.slice(first, first + size),
      unreadItems: letters.filter((message) => !message.messageRead && !message.deleted).length,
    };
  });

  service.get('MessagingWebService/messages/message', (call) => myMessage(call));

  service.put('MessagingWebService/messages/message/markasread', (call) => {
    myMessage(call).messageRead = true;
    return { success: true };
  });

  service.delete('MessagingWebService/messages/message', (call) => {
    myMessage(call).deleted = true;
    return { success: true };
  });
}

function myMessage(call: Call): Message {
  const message = call.world.messages.find(
    ({ id, personId }) => id === call.query('messageId') && personId === call.person.id,
  );
  if (!message) throw new Refusal(404, 'There is no such message.');
  return message;
}
