import { computed, inject, Injectable, Injector, signal, type Type } from '@angular/core';
import { injectLater } from '../async/inject-later';
import { POPUP } from './popup-token';

export interface PopupButton {
  text: string;
  /** The button that the popup recommends. */
  main?: boolean;
  /** Looks like what cannot be taken back. */
  destructive?: boolean;
  /** Runs at the tap; the popup stays open when it answers false. */
  tapped?: () => unknown;
}

export interface PopupOptions {
  /** Stands before the title. */
  icon?: 'alert';
  title?: string;
  subtitle?: string;
  /** Shown as text, with its line breaks. */
  text?: string;
  /**
   * For text with bold parts, and for markup from outside; sanitised before it is shown. Names go through
   * `nameAsMarkup`: `<b>${nameAsMarkup(printer.name)}</b>`.
   */
  markup?: string;
  /** A component below the text; it can inject `POPUP` to close it. */
  component?: Type<unknown>;
  /** Providers' injector for the component: the way to hand it live values. */
  injector?: Injector;
  /** One "OK" unless given; a popup without buttons closes only by code. */
  buttons?: PopupButton[];
  /** The buttons stand one below the other. */
  stacked?: boolean;
  /** It ends with the screen that it stands on, as by "Cancel": for what makes no sense on another one. */
  closesWithScreen?: boolean;
  /** It concerns everybody, and stays also when a shared tablet goes to the next person. */
  forEverybody?: boolean;
}

export interface Popup {
  readonly options: PopupOptions;
  /** Settles when the popup is gone. */
  readonly closed: Promise<void>;
  close(): void;
}

/** As what it shows knows it. */
export interface PopupAround extends Popup {
  /** It has been told to go: no tap and no late answer counts any more. */
  readonly isOver: boolean;
}

type LoadingText = string | (() => string);

/** Popups and the loading overlay: everything that covers the screen for a moment. */
@Injectable({ providedIn: 'root' })
export class Dialogs {
  private readonly popups = injectLater(() => import('./popup-modal').then((m) => m.PopupModal));
  private readonly injector = inject(Injector);
  /** One for each call that covers the screen. */
  private readonly loads = signal<readonly { text?: LoadingText; closesWithScreen?: boolean }[]>(
    [],
  );
  private readonly onTheirWay = signal(0);
  private readonly opened = new Set<Popup>();
  /** How often somebody has put the device down for the next person. */
  departures = 0;

  /** A popup is about to show: until then a second tap would open another one. */
  readonly opening = computed(() => this.onTheirWay() > 0);

  /** The loading overlay is up. */
  readonly loading = computed(() => this.loads().length > 0);

  /** Something covers the screen, or is about to: the second one of a double tap can come before that. */
  readonly busy = computed(() => this.loading() || this.opening());

  /** What it says: the latest text that somebody gave. */
  readonly loadingText = computed(() => {
    const text = this.loads().findLast((load) => load.text)?.text ?? 'Please wait';
    return typeof text === 'function' ? text() : text;
  });

  /** Fetches what popups need while there is a network: one may have to say that there is none. */
  prepare(): void {
    this.popups().catch(() => undefined);
  }

  open(options: PopupOptions): Popup {
    let settle!: () => void;
    const closed = new Promise<void>((resolve) => (settle = resolve));
    let isOver = false;
    const popup: PopupAround = {
      options,
      closed,
      get isOver() {
        return isOver;
      },
      close: () => {
        isOver = true;
        modal.then((m) => m.dismiss()).catch(() => undefined);
      },
    };
    const injector = Injector.create({
      parent: options.injector ?? this.injector,
      providers: [{ provide: POPUP, useValue: popup }],
    });
    const modal = this.popups().then((popups) => popups.create(injector));
    this.opened.add(popup);
    void closed.then(() => this.opened.delete(popup));
    this.show(modal)
      .catch(() => {
        // Its code could not be fetched; the message must be said all the same.
        const { title, subtitle, text, markup } = options;
        const parts = [title, subtitle, text, markup && withoutMarkup(markup)];
        window.alert(parts.filter(Boolean).join('\n\n'));
      })
      .finally(settle);
    return popup;
  }

  /** Closes what belongs to the screen that is left. None of its buttons runs. */
  screenLeft(): void {
    for (const popup of this.opened) if (popup.options.closesWithScreen) popup.close();
    this.loads.update((loads) => loads.filter((load) => !load.closesWithScreen));
  }

  /** The next person finds neither a question of the one before nor the wait for their answers. None of the buttons runs. */
  personLeft(): void {
    this.departures++;
    for (const popup of this.opened) if (!popup.options.forEverybody) popup.close();
    this.loads.set([]);
  }

  /** A popup waits for its answer, whatever screen is beneath it. */
  awaitsAnswer(): boolean {
    return [...this.opened].some(({ options }) => !options.closesWithScreen);
  }

  /** Settles when the popup is closed. */
  private async show(modal: Promise<HTMLIonModalElement>): Promise<void> {
    this.onTheirWay.update((n) => n + 1);
    try {
      await (await modal).present();
    } finally {
      this.onTheirWay.update((n) => n - 1);
    }
    focusWhereItMatters(await modal);
    await (await modal).onDidDismiss();
  }

  /** One message with one button; settles when it is closed. */
  alert(message: Omit<PopupOptions, 'buttons'>, button = 'OK'): Promise<void> {
    return this.open({ ...message, buttons: [{ text: button, main: true }] }).closed;
  }

  async confirm(
    question: Omit<PopupOptions, 'buttons'>,
    answers: { no: string; yes: string; destructive?: boolean },
  ): Promise<boolean> {
    let confirmed = false;
    await this.open({
      ...question,
      buttons: [
        { text: answers.no },
        {
          text: answers.yes,
          main: true,
          destructive: answers.destructive,
          tapped: () => void (confirmed = true),
        },
      ],
    }).closed;
    return confirmed;
  }

  /**
   * Covers the screen until the returned function is called; calling it twice does no harm.
   * The text can change meanwhile: then it is a signal, or a function that reads some.
   * Work that may take minutes also uncovers it for whoever leaves the screen: with `closesWithScreen`.
   */
  showLoading(text?: LoadingText, { closesWithScreen = false } = {}): () => void {
    const load = { text, closesWithScreen };
    this.loads.update((loads) => [...loads, load]);
    return () => this.loads.update((loads) => loads.filter((other) => other !== load));
  }
}

function withoutMarkup(markup: string): string {
  const { body } = new DOMParser().parseFromString(markup, 'text/html');
  for (const lineBreak of body.querySelectorAll('br')) lineBreak.replaceWith('\n');
  return body.textContent;
}

/** So that Enter answers, and a screen reader begins where it matters; a field with `autofocus` comes first. */
function focusWhereItMatters(modal: HTMLElement): void {
  const field = modal.querySelector<HTMLElement>('popup-view :is(input, textarea)[autofocus]');
  const button = modal.querySelector('popup-view .buttons ion-button:last-child');
  (field ?? button?.shadowRoot?.querySelector('button'))?.focus();
}
