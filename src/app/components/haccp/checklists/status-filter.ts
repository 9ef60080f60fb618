import { ChangeDetectionStrategy, Component, computed, model } from '@angular/core';
import { FilterButton } from '../../../core/widgets/filter-button/filter-button';

/** Says whether a list also shows what is done. */
@Component({
  selector: 'status-filter',
  imports: [FilterButton],
  template: `<filter-button [choices]="choices()" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StatusFilter {
  readonly showAll = model.required<boolean>();

  protected readonly choices = computed(() => [
    this.choice('Show All Tasks', true),
    this.choice('Show Incomplete Tasks', false),
  ]);

  private choice(text: string, showAll: boolean) {
    return {
      text,
      isChosen: this.showAll() === showAll,
      tapped: () => this.showAll.set(showAll),
    };
  }
}
