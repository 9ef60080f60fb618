import { ChangeDetectionStrategy, Component, inject, InjectionToken } from '@angular/core';
import type { MessageTexts } from './push-message-texts';

export const MESSAGE_TEXTS = new InjectionToken<MessageTexts>('message texts');

/** Stands in the popup that announces a push message. */
@Component({
  selector: 'push-message-question',
  changeDetection: ChangeDetectionStrategy.OnPush,
  styles: `
    h3 {
      margin: 0 0 var(--space-2);
      font-size: inherit;
    }
    h3:empty {
      display: none;
    }
    p + p {
      margin-top: var(--space-3);
    }
  `,
  template: `
    <h3>{{ texts.title }}</h3>
    <p class="text">
      <strong>{{ texts.body }}</strong>
    </p>
    <p class="text">Do you want to open message?</p>
  `,
})
export class PushMessageQuestion {
  protected readonly texts = inject(MESSAGE_TEXTS);
}
