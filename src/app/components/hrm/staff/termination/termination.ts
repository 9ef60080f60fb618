import { inject, Injectable } from '@angular/core';
import type { TerminationRequest } from '../../../../../common/employees/employee-records';
import { EmployeesService } from '../../../../../common/employees/employees.service';
import { employeeService } from '../../../../../common/resources';
import { isRefusal } from '../../../../core/server/refusal';
import { ifThere, plain } from '../../../../core/server/stored-record';
import { UnfinishedTerminations } from './unfinished-terminations';

/**
 * Ends somebody's employment: stores when and why, then removes the record. After a failure the next try, also at a later
 * visit, asks the service what is done, and sends only the rest.
 */
@Injectable()
export class Termination {
  private readonly client = inject(EmployeesService);
  private readonly records = inject(employeeService);
  private readonly unfinished = inject(UnfinishedTerminations);

  /** Where it is, or has failed. */
  step: 'question' | 'termination' | 'removal' = 'termination';

  async run(request: TerminationRequest): Promise<void> {
    const { employeeId: id } = request;
    this.step = 'question';
    const done = this.unfinished.has(id) ? await this.whatIsDone(request) : 'nothing';
    if (done !== 'all') await this.finish(request, done);
    this.unfinished.remove(id);
  }

  private async finish(request: TerminationRequest, done: 'nothing' | 'termination') {
    const { employeeId: id } = request;
    this.step = 'termination';
    if (done === 'nothing') await this.begin(request);
    this.step = 'removal';
    try {
      await this.records.delete({ id });
    } catch (failure) {
      console.warn('DELETE failed');
      throw failure;
    }
  }

  private async begin(request: TerminationRequest): Promise<void> {
    const { employeeId: id } = request;
    const wasBegun = this.unfinished.has(id);
    this.unfinished.add(id, request);
    try {
      await this.client.terminateEmployee(id, request);
    } catch (failure) {
      // Of what the service has refused, there is nothing to finish.
      if (!wasBegun && isRefusal(failure)) this.unfinished.remove(id);
      throw failure;
    }
  }

  private async whatIsDone(
    request: TerminationRequest,
  ): Promise<'nothing' | 'termination' | 'all'> {
    const { employeeId, ...interview } = request;
    const person = await ifThere(this.client.getPerson(employeeId));
    if (!person) return 'all';
    const isStored = Object.entries(interview).every(
      ([field, value]) => plain(person[field]) === plain(value),
    );
    return isStored ? 'termination' : 'nothing';
  }
}
