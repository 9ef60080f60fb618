/*
 * Turns up to two boolean models into the choices of one filter button. A tap flips the parent's
 * two-way bound signal, which makes the choices compute anew.
 */
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  input,
  model,
  type ModelSignal,
} from '@angular/core';
import { type FilterChoice, FilterButton } from '../../core/widgets/filter-button/filter-button';

/** Says which tasks a list shows. */
@Component({
  selector: 'filter-menu',
  imports: [FilterButton],
  template: `<filter-button [choices]="choices()" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterMenu {
  readonly isAllowedEdit = input(false, { transform: booleanAttribute });
  readonly hideCompletedOption = input(false, { transform: booleanAttribute });
  readonly showFilteredOut = model.required<boolean>();
  readonly showAll = model(true);

  /**
   * With `isAllowedEdit` off and `hideCompletedOption` on, the button gets an empty list.
   */
  protected readonly choices = computed(() => [
    ...(this.isAllowedEdit() ? [choice('Show filtered out tasks', this.showFilteredOut)] : []),
    ...(this.hideCompletedOption() ? [] : [choice('Show completed tasks', this.showAll)]),
  ]);
}

/**
 * Must run inside `choices`: reading `shown()` there is what makes the computed follow the model.
 */
function choice(text: string, shown: ModelSignal<boolean>): FilterChoice {
  return { text, isChosen: shown(), tapped: () => shown.update((isOn) => !isOn) };
}
