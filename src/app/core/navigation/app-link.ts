import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/core';
import { withTextIds } from '../../../common/record-json';
import { Dialogs } from '../dialogs/dialogs';

export interface AppLink {
  name: string;
  params: Record<string, unknown>;
}

const LINK = /^\s*([\w.-]+)\s*(?:\(\s*\{(.*)\}\s*\))?\s*$/s;
const PAIR =
  /\s*(?:'([^']*)'|"([^"]*)"|([\w$]+))\s*:\s*(?:'([^']*)'|"([^"]*)"|(-?\d+(?:\.\d+)?)|(true|false|null|undefined))\s*(?:,|$)/y;

/** Reads a link of the service such as `tab.orders` or `tab.orders({typeId: '16'})`, as data alone. */
export function parseAppLink(link: string): AppLink | null {
  const [, name, inner = ''] = LINK.exec(link) ?? [];
  if (!name) return null;
  const params: Record<string, unknown> = {};
  const body = inner.trim();
  PAIR.lastIndex = 0;
  while (PAIR.lastIndex < body.length) {
    const pair = PAIR.exec(body);
    if (!pair) return null;
    const [, single, double, bare, text, text2, number, word] = pair;
    params[single ?? double ?? bare] =
      text ?? text2 ?? (number === undefined ? WORDS[word] : Number(number));
  }
  return { name, params: withTextIds(params) };
}

const WORDS: Record<string, unknown> = { true: true, false: false, null: null };

/** The registered screen that a link names; null when there is none. */
export function linkedScreen(link: string, states: StateService): AppLink | null {
  const target = parseAppLink(link);
  const state = target && states.get(target.name);
  return state && !state.abstract ? target : null;
}

/** What to say in place of opening a screen that is not registered. */
export const SCREEN_UNKNOWN = {
  text: 'This page is not available in this version of the app.',
};

/** Opens the screens that the service names in menus, tiles and messages. */
@Injectable({ providedIn: 'root' })
export class AppLinks {
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);

  /**
   * Opens a link that names a registered state; any other opens nothing, and says so.
   * The parameters can also come apart from it, as the service sends them with a task.
   */
  open(link: string | null | undefined, params?: Record<string, unknown> | null): void {
    if (!link) return;
    const target = linkedScreen(link, this.states);
    if (target) {
      void this.states
        .go(target.name, { ...target.params, ...params }, { inherit: false })
        .catch(() => undefined);
    } else {
      void this.dialogs.alert(SCREEN_UNKNOWN);
    }
  }
}
