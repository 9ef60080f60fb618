import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Whose record a form changes, where its title does not say so: `<record-name>{{ role.description }}</record-name>`. */
@Component({
  selector: 'record-name',
  template: '<ng-content />',
  styles: `
    :host {
      font-size: var(--text-large);
      font-weight: 650;
      overflow-wrap: anywhere;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RecordName {}
