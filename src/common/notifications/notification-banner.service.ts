import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type Reply, ServerHttp } from '../http/server-http';

export interface NotificationBanner {
  id: string;
  /** "info", "warning" or "important", in any case. */
  type: string;
  title: string;
  /** Rich text from the service: to be sanitised before it is shown. */
  body: string;
}

@Injectable({ providedIn: 'root' })
export class NotificationBannerService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** The person's active banners for an application; the whole reply. */
  getUserNotificationBanner(
    personId: string,
    applicationKey: string,
  ): Promise<Reply<NotificationBanner[]>> {
    return this.http.get(this.api.getUrl('notifications/banners'), {
      params: { personId, applicationKey },
    });
  }
}
