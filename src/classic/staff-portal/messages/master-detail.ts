import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ScreenArea } from '../../../app/core/navigation/screen-area';

/** The messages with the one that is read: side by side, on a phone one above the other. */
@Component({
  selector: 'master-detail',
  imports: [ScreenArea],
  template: `
    <div class="list"><screen-area name="message-list" /></div>
    <div class="message"><screen-area name="view-message" /></div>
  `,
  styles: `
    :host {
      flex-direction: row;
    }
    div {
      position: relative;
    }
    .list {
      flex: 3;
      border-inline-end: 1px solid var(--line);
    }
    .message {
      flex: 7;
    }
    @media (max-width: 600px) {
      :host {
        flex-direction: column;
      }
      .list {
        flex: 5;
        border-bottom: 1px solid var(--line);
        border-inline-end: 0;
      }
      .message {
        flex: 6;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MasterDetail {}
