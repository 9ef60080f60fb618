/*
 * Describes the list of production plans and the editor of one plan, each with its code behind a
 * dynamic import.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';
import { RECIPE_METHOD, ProductionDataService } from './production-data.service';

export const productionPlanStates: ScreenState[] = [
  {
    name: 'tab.productionPlanningList',
    url: '/production/list',
    title: 'Production Planning',
    root: true,
    screen: () => import('./list/planning-list.ctrl').then((m) => m.PlanningListController),
  },
  {
    name: 'tab.productionPlanning',
    url: '/production/planning',
    title: 'Production Planning',
    keep: false,
    // The chosen plan lives in memory alone, so without one the way leads to the list. Changes in
    // work outlast only a look at the recipe method.
    redirectTo: (transition) => {
      const data = transition.injector().get<ProductionDataService>(ProductionDataService);
      if (transition.from().name !== RECIPE_METHOD) data.planInWork = null;
      return data.getPlan() ? undefined : 'tab.productionPlanningList';
    },
    screen: () => import('./editor/planning.ctrl').then((m) => m.PlanningController),
  },
];
