import {
  ChangeDetectionStrategy,
  Component,
  inject,
  input,
  type OnInit,
  signal,
} from '@angular/core';
import { EmployeesService } from '../../../../../common/employees/employees.service';
import { fullName } from '../../../../core/format/full-name';
import { RecordName } from '../../../../core/widgets/record-name';
import { PersonHandOver } from './person-hand-over';

/** Names the person whose record a form changes. It is read where nobody was handed over, such as after a reload. */
@Component({
  selector: 'whose-record',
  imports: [RecordName],
  template: `
    @if (name(); as name) {
      <record-name>{{ name }}</record-name>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WhoseRecord implements OnInit {
  private readonly handOver = inject(PersonHandOver);
  private readonly client = inject(EmployeesService);

  readonly personId = input.required<string>();
  protected readonly name = signal('');

  async ngOnInit(): Promise<void> {
    const known = this.handOver.stored;
    const id = this.personId();
    // Without an answer the form does its work all the same.
    const person = known?.id === id ? known : await this.client.getPerson(id).catch(() => null);
    if (person) this.name.set(fullName(person));
  }
}
