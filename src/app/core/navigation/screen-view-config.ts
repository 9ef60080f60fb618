import type { Injector, Type } from '@angular/core';
import {
  type PathNode,
  type StateObject,
  type UIRouter,
  type ViewConfig,
  ViewService,
} from '@uirouter/core';
import { PATIENCE } from '../../../common/http/server-http';
import { leavesScreenInPlace, pagesOf, type ScreenLoader, type ScreenState } from './screen-state';

interface ScreenViewDeclaration {
  $type: 'screen';
  $context: StateObject;
  $name: string;
  $uiViewName: string;
  $uiViewContextAnchor: string;
  loader: ScreenLoader;
}

let nextId = 0;

/** One filled area. The router loads it before a change of state succeeds, so a page that fails refuses the change. */
export class ScreenViewConfig implements ViewConfig {
  readonly $id = nextId++;
  loaded = false;
  component?: Type<unknown>;
  /** What the state's `load` has read. */
  values?: unknown;

  constructor(
    readonly path: PathNode[],
    readonly viewDecl: ScreenViewDeclaration,
    private readonly injector: Injector,
  ) {}

  async load(): Promise<ViewConfig> {
    [this.component, this.values] = await inTime(
      Promise.all([this.viewDecl.loader(), this.state.load?.(this.injector)]),
    );
    this.loaded = true;
    return this;
  }

  get state(): ScreenState {
    return this.viewDecl.$context.self as ScreenState;
  }

  /** Parameters of the state and its parents. */
  get params(): Record<string, unknown> {
    return Object.assign({}, ...this.path.map((node) => node.paramValues));
  }
}

/** A request without an answer must not hold the change of state, and cover the screen, for ever. */
function inTime<T>(loading: Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    const late = setTimeout(() => reject(new Error('The screen took too long to load')), PATIENCE);
    loading.then(resolve, reject).finally(() => clearTimeout(late));
  });
}

/** Teaches the router the areas of `ScreenState`. */
export function installScreenViews(router: UIRouter, injector: Injector): void {
  router.viewService._pluginapi._viewConfigFactory(
    'screen',
    (path, decl) =>
      new ScreenViewConfig(path as PathNode[], decl as ScreenViewDeclaration, injector),
  );
  router.stateRegistry.decorator('views', (state) => {
    const self = state.self as ScreenState;
    const views: Record<string, ScreenViewDeclaration> = {};
    // What would not show need not load, nor refuse the change of state when it cannot.
    const pages = leavesScreenInPlace(self) ? {} : pagesOf(self);
    for (const [name, loader] of Object.entries(pages)) {
      const target = ViewService.normalizeUIViewTarget(state, name);
      views[name] = {
        $type: 'screen',
        $context: state,
        $name: name,
        $uiViewName: target.uiViewName,
        $uiViewContextAnchor: target.uiViewContextAnchor,
        loader,
      };
    }
    return views;
  });
}
