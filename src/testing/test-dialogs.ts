import { Injectable } from '@angular/core';
import { Dialogs, type Popup, type PopupOptions } from '../app/core/dialogs/dialogs';

/**
 * Popups that the test answers with the texts of buttons, by the popup's title:
 *
 *     providers: [{ provide: Dialogs, useClass: TestDialogs }]
 *     dialogs.answers['Remove New Local Count'] = ['Delete'];
 */
@Injectable()
export class TestDialogs extends Dialogs {
  readonly shown: PopupOptions[] = [];
  readonly answers: Record<string, string[]> = {};

  override open(options: PopupOptions): Popup {
    this.shown.push(options);
    const answer = this.answers[options.title ?? '']?.shift();
    const button = options.buttons?.find(({ text }) => text === answer);
    if (answer && !button) throw new Error(`"${options.title}" has no button "${answer}"`);
    const closed = Promise.resolve().then(() => void button?.tapped?.());
    return { options, closed, close: () => undefined };
  }
}
