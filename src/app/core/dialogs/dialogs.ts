import { computed, inject, Injectable, Injector, signal, type Type } from '@angular/core';
import { injectLater } from '../async/inject-later';
import { POPUP } from './popup-token';

export interface PopupButton {
  text: string;
  /** The button that the popup recommends. */
  main?: boolean;
  /** Runs at the tap; the popup stays open when it answers false. */
  tapped?: () => unknown;
}

export interface PopupOptions {
  title?: string;
  /** Shown as text, with its line breaks. */
  text?: string;
  /** Markup from outside, sanitised before it is shown. */
  markup?: string;
  /** A component below the text; it can inject `POPUP` to close it. */
  component?: Type<unknown>;
  /** Providers' injector for the component: the way to hand it live values. */
  injector?: Injector;
  /** One "OK" unless given; a popup without buttons closes only by code. */
  buttons?: PopupButton[];
}

export interface Popup {
  readonly options: PopupOptions;
  /** Settles when the popup is gone. */
  readonly closed: Promise<void>;
  close(): void;
}

/** Popups and the loading overlay: everything that covers the screen for a moment. */
@Injectable({ providedIn: 'root' })
export class Dialogs {
  private readonly popups = injectLater(() => import('./popup-modal').then((m) => m.PopupModal));
  private readonly injector = inject(Injector);
  private readonly loadingHolders = signal(0);
  private readonly onTheirWay = signal(0);

  /** A popup is about to show: until then a second tap would open another one. */
  readonly opening = computed(() => this.onTheirWay() > 0);

  /** The loading overlay is up. */
  readonly loading = computed(() => this.loadingHolders() > 0);

  /** Fetches what popups need while there is a network: one may have to say that there is none. */
  prepare(): void {
    this.popups().catch(() => undefined);
  }

  open(options: PopupOptions): Popup {
    let settle!: () => void;
    const closed = new Promise<void>((resolve) => (settle = resolve));
    const popup: Popup = {
      options,
      closed,
      close: () => void modal.then((m) => m.dismiss()),
    };
    const injector = Injector.create({
      parent: options.injector ?? this.injector,
      providers: [{ provide: POPUP, useValue: popup }],
    });
    const modal = this.popups().then((popups) => popups.create(injector));
    this.show(modal)
      .catch(() => {
        // Its code could not be fetched; the message must be said all the same.
        window.alert([options.title, options.text].filter(Boolean).join('\n\n'));
      })
      .finally(settle);
    return popup;
  }

  /** Settles when the popup is closed. */
  private async show(modal: Promise<HTMLIonModalElement>): Promise<void> {
    this.onTheirWay.update((n) => n + 1);
    try {
      await (await modal).present();
    } finally {
      this.onTheirWay.update((n) => n - 1);
    }
    focusMainButton(await modal);
    await (await modal).onDidDismiss();
  }

  /** One message with one button; settles when it is closed. */
  alert(message: Omit<PopupOptions, 'buttons'>, button = 'OK'): Promise<void> {
    return this.open({ ...message, buttons: [{ text: button, main: true }] }).closed;
  }

  async confirm(
    question: Omit<PopupOptions, 'buttons'>,
    answers: { no: string; yes: string },
  ): Promise<boolean> {
    let confirmed = false;
    await this.open({
      ...question,
      buttons: [
        { text: answers.no },
        { text: answers.yes, main: true, tapped: () => void (confirmed = true) },
      ],
    }).closed;
    return confirmed;
  }

  /** Covers the screen until the returned function is called; calling it twice does no harm. */
  showLoading(): () => void {
    let held = true;
    this.loadingHolders.update((n) => n + 1);
    return () => {
      if (held) this.loadingHolders.update((n) => n - 1);
      held = false;
    };
  }
}

/** So that Enter answers, and a screen reader begins where it matters. */
function focusMainButton(modal: HTMLElement): void {
  modal
    .querySelector('popup-view .buttons ion-button:last-child')
    ?.shadowRoot?.querySelector('button')
    ?.focus();
}
