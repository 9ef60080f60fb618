import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';

/** A notification that the service holds for somebody. */
export interface MessageRecord {
  id: string;
  subject?: string | null;
  fromPersonName?: string | null;
  sendDate?: string | null;
  /** Grows with time. */
  sendTime?: number | string | null;
  messageRead?: boolean;
  urgent?: boolean;
  deleted?: boolean;
  /** Formatted text from outside. */
  message?: string | null;
  [field: string]: unknown;
}

export interface MessagePage {
  items?: MessageRecord[] | null;
  /** How many of all the person's messages are unread. */
  unreadItems?: number | null;
}

/** The messages that people find under "Notifications". */
@Injectable({ providedIn: 'root' })
export class MessageService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** Null when the answer is empty. The first page is 0. */
  async getPage(
    personId: string | null,
    page: { page?: number; pageSize: number },
  ): Promise<MessagePage | null> {
    const params = { personId, ...page, excludeDeleted: true };
    return (await this.http.get<MessagePage | null>(this.url('person'), { params })).data;
  }

  async getMessage(messageId: string): Promise<MessageRecord | null> {
    const params = { messageId };
    return (await this.http.get<MessageRecord | null>(this.url('message'), { params })).data;
  }

  async markAsRead(messageId: string): Promise<void> {
    await this.http.put(this.url('message/markasread'), undefined, { params: { messageId } });
  }

  async deleteMessage(messageId: string): Promise<void> {
    await this.http.delete(this.url('message'), { params: { messageId } });
  }

  private url(path: string): string {
    return this.api.getUrl(`MessagingWebService/messages/${path}`);
  }
}
