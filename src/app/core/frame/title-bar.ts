import {
  computed,
  DestroyRef,
  Directive,
  inject,
  Injectable,
  type Signal,
  signal,
  TemplateRef,
  ViewContainerRef,
} from '@angular/core';
import { CURRENT_SCREEN } from '../navigation/current-screen';

type BarPlace = 'title' | 'start' | 'end';

interface BarPart {
  place: BarPlace;
  template: TemplateRef<unknown>;
  shown: Signal<boolean>;
}

/** What the screen on show has put into the frame's title bar. */
@Injectable()
export class TitleBar {
  private readonly parts = signal<readonly BarPart[]>([]);
  readonly title = this.at('title');
  readonly start = this.at('start');
  readonly end = this.at('end');

  /** Returns the way to take the part out again. */
  add(part: BarPart): () => void {
    this.parts.update((parts) => [...parts, part]);
    return () => this.parts.update((parts) => parts.filter((other) => other !== part));
  }

  private at(place: BarPlace): Signal<TemplateRef<unknown>[]> {
    return computed(() =>
      this.parts()
        .filter((part) => part.place === place && part.shown())
        .map((part) => part.template),
    );
  }
}

/** A screen's own title: `<ng-container *frameTitle>Recipes</ng-container>`. */
@Directive({ selector: '[frameTitle]' })
export class FrameTitle {
  constructor() {
    showInBar('title');
  }
}

/** Buttons on the left, in place of the menu or back button: `<ion-button *frameStart>`. */
@Directive({ selector: '[frameStart]' })
export class FrameStart {
  constructor() {
    showInBar('start');
  }
}

/** Buttons on the right: `<ion-button *frameEnd>`. */
@Directive({ selector: '[frameEnd]' })
export class FrameEnd {
  constructor() {
    showInBar('end');
  }
}

function showInBar(place: BarPlace): void {
  const template = inject<TemplateRef<unknown>>(TemplateRef);
  const bar = inject(TitleBar, { optional: true });
  const screen = inject(CURRENT_SCREEN, { optional: true });
  if (bar && screen) {
    inject(DestroyRef).onDestroy(bar.add({ place, template, shown: screen.shown }));
  } else {
    // Outside the frame, as in a test of the screen alone, the part stands where it is written.
    inject(ViewContainerRef).createEmbeddedView(template);
  }
}
