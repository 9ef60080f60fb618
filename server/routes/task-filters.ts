/*
 * Decides for whom a task or subtask is meant and manages the filters that say so. A filter ties a
 * task, by its type and id, to one value: a person, role, job, department or roster section.
 * isMeantFor is the question other code asks; it collects the filters of the task and tests the
 * person against each until one fits. The routes edit the same list in call.world.tasks, so a
 * change counts from the next question on.
 */
import type { FilteredItem, TaskFilter } from '../../src/common/checklists/checklist-records';
import type { Person } from '../sample/people';
import type { StaffGroup } from '../sample/task-groups';
import type { World } from '../sample/world';
import { Refusal, type Service } from '../service';
import { readableCorporate, readableOutlet } from './administration/administered';
import { worksIn } from './staff-access';

/**
 * names has a branch for JOB, ROLE and PERSON and treats whatever is left as a group of staff, so
 * a new type needs a branch there too.
 */
const FILTER_TYPES = ['JOB', 'ROLE', 'DEPARTMENT', 'ROSTER_SECTION', 'PERSON'];

/** For whom tasks are meant, and the lists from which this is chosen. */
export function taskFilterRoutes(service: Service): void {
  service.get('checklists/filters/types', () => FILTER_TYPES);

  service.get('checklists/filters/:type/:id', (call) =>
    filtersOf(call.world, call.param('type') as FilteredItem, call.param('id')).map((filter) =>
      inWords(call.world, filter),
    ),
  );

  service.post('checklists/filters', (call) => {
    const filterType = call.text('filterType');
    if (!FILTER_TYPES.includes(filterType)) throw new Refusal(400, 'There is no such filter.');
    const filter: TaskFilter = {
      id: call.world.newId(),
      filterTaskType: call.text('filterTaskType') as FilteredItem,
      filterTaskId: call.id('filterTaskId'),
      filterType,
      filterValue: call.id('filterValue'),
    };
    call.world.tasks.filters.push(filter);
    return inWords(call.world, filter);
  });

  service.delete('checklists/filters/:id', (call) => {
    const { filters } = call.world.tasks;
    const place = filters.findIndex(({ id }) => id === call.param('id'));
    // Nothing in the answer says that nothing was deleted.
    return place < 0 ? undefined : { id: filters.splice(place, 1)[0].id };
  });

  service.get('hrm/jobs/:corporateId', (call) => {
    const { id } = readableCorporate(call, call.param('corporateId'));
    // The companyId of a job is the id of a corporate, while that of a department or roster
    // section is the id of an outlet.
    return call.world.jobs.filter(({ companyId }) => companyId === id);
  });
  service.get('hrm/departments/:outletId', (call) =>
    inOutlet(call.world.departments, readableOutlet(call, call.param('outletId')).id),
  );
  service.get('hrm/employees/:outletId/rosterSections', (call) =>
    inOutlet(call.world.rosterSections, readableOutlet(call, call.param('outletId')).id),
  );
}

/** Without filters a task is meant for everybody, else for those whom one of them names. */
export function isMeantFor(world: World, type: FilteredItem, id: string, person: Person): boolean {
  const filters = filtersOf(world, type, id);
  // Filters widen and don't narrow: with one for a role and one for a person, having the role is
  // enough.
  return !filters.length || filters.some((filter) => names(world, filter, person));
}

function names(world: World, { filterType, filterValue }: TaskFilter, person: Person): boolean {
  const { job } = person.employee;
  if (filterType === 'PERSON') return person.id === filterValue;
  if (filterType === 'ROLE') return person.roles.some(({ id }) => id === filterValue);
  if (filterType === 'JOB') {
    // The filter holds the id of a job but the employee holds its text, so the two meet through
    // the description.
    return world.jobs.find(({ id }) => id === filterValue)?.description === job;
  }
  // Departments and roster sections are tested alike: the person must work in the outlet of the
  // group and have one of its jobs. An id without a group names nobody, so a task with no other
  // filter is then hidden from everybody.
  const group = groupOf(world, filterValue);
  return !!group && worksIn(person, group.companyId) && group.jobs.includes(job);
}

function filtersOf(world: World, type: FilteredItem, id: string): TaskFilter[] {
  return world.tasks.filters.filter(
    ({ filterTaskType, filterTaskId }) => filterTaskType === type && filterTaskId === id,
  );
}

/** As it is listed: with the text of its value, and the outlet to which that belongs. */
function inWords(world: World, filter: TaskFilter): TaskFilter {
  const { filterValue: id } = filter;
  // The id is tried as a person first and as a group after that, whatever the filterType. If
  // neither knows it, both added fields are null.
  const employee = world.person(id)?.employee;
  const group = groupOf(world, id);
  return {
    ...filter,
    filterValueDisplay: employee?.displayName ?? group?.description ?? null,
    companyId: employee?.companyId ?? group?.companyId ?? null,
  };
}

function groupOf({ departments, rosterSections }: World, id: string): StaffGroup | undefined {
  // Departments come first, so the ids of both lists must differ for a roster section to be found.
  return [...departments, ...rosterSections].find((group) => group.id === id);
}

/**
 * Copies three fields only, so the jobs of a group stay out of the answer.
 */
function inOutlet(groups: StaffGroup[], outletId: string) {
  return groups
    .filter(({ companyId }) => companyId === outletId)
    .map(({ id, companyId, description }) => ({ id, companyId, description }));
}
