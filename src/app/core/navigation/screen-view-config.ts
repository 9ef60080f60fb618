import type { Type } from '@angular/core';
import {
  type PathNode,
  type StateObject,
  type UIRouter,
  type ViewConfig,
  ViewService,
} from '@uirouter/core';
import type { ScreenLoader, ScreenState } from './screen-state';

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

  constructor(
    readonly path: PathNode[],
    readonly viewDecl: ScreenViewDeclaration,
  ) {}

  async load(): Promise<ViewConfig> {
    this.component ??= await this.viewDecl.loader();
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

/** Teaches the router the areas of `ScreenState`. */
export function installScreenViews(router: UIRouter): void {
  router.viewService._pluginapi._viewConfigFactory(
    'screen',
    (path, decl) => new ScreenViewConfig(path as PathNode[], decl as ScreenViewDeclaration),
  );
  router.stateRegistry.decorator('views', (state) => {
    const { screen, area = 'content', areas } = state.self as ScreenState;
    const loaders = areas ?? (screen ? { [area]: screen } : {});
    const views: Record<string, ScreenViewDeclaration> = {};
    for (const [name, loader] of Object.entries(loaders)) {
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
