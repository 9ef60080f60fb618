import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { ChoiceField } from '../../../../../core/widgets/fields/choice-field';
import { LoadState } from '../../../../../core/widgets/loading/load-state';
import { stagedFrom } from '../kinds/permission-kind';
import { UiObjectSteps } from '../kinds/ui-object-steps';
import { RolePermissions } from '../role-permissions';
import { CandidateList, type Choice } from './candidate-list';

/** Leads to an object of the service's user interface. It can be chosen again: allowed, and then denied. */
@Component({
  selector: 'choose-ui-object',
  imports: [CandidateList, ChoiceField, LoadState],
  template: `
    <choice-field
      label="Ui object type"
      placeholder="Select Ui object type"
      text="name"
      key="code"
      [options]="steps.types()"
      [value]="steps.typeCode()"
      (chosen)="steps.chooseType($event)"
    />
    @for (step of steps.shown(); track $index) {
      <load-state onlyFailure what="The choices" [of]="step.list" (again)="steps.load($index)" />
      <choice-field
        [label]="step.title"
        [placeholder]="'Select ' + step.title"
        [text]="step.text"
        [options]="step.list.entries()"
        [value]="step.value"
        (chosen)="steps.choose($index, $event)"
      />
    }
    @if (steps.objects(); as objects) {
      <load-state
        onlyFailure
        what="The objects"
        [of]="objects"
        (again)="steps.load(steps.shown().length)"
      />
    }
    @if (steps.candidates(); as candidates) {
      <candidate-list
        canDeny
        [scroller]="scroller()"
        [candidates]="candidates"
        [searchText]="searchText()"
        (chosen)="take($event)"
      />
    }
  `,
  styleUrl: '../../within-column.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChooseUiObject {
  readonly scroller = input.required<HTMLElement>();
  readonly searchText = input.required<string>();
  private readonly permissions = inject(RolePermissions);
  protected readonly steps = inject(UiObjectSteps);

  protected take({ candidate, allowed }: Choice): void {
    const { title, body } = stagedFrom(candidate, allowed);
    this.permissions.stage({ title: `${this.steps.typeName()} - ${title}`, body });
  }
}
