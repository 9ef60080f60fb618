/*
 * Turns nested samples of lists, their items and what has been done about them into flat records
 * that refer to each other by id. `sampleTasks` goes through the checklists and then the food
 * safety lists, and one counter numbers everything in the order it is added. The food safety lists
 * look up equipment and foods by name in the data passed in, so that has to be made first.
 * `businessDate` is a separate helper that turns a moment into an outlet's working day.
 */
import type { Dayjs } from 'dayjs';
import type {
  FilteredItem,
  SubTaskRecord,
  SubTaskResult,
  TaskFilter,
  TaskList,
  TaskRecord,
} from '../../src/common/checklists/checklist-records';
import { HARBOUR, PRAIRIE } from './corporates';
import type { Haccp } from './haccp';

export interface TaskOfList extends TaskRecord {
  type: TaskList;
  corporateId: string;
}

export interface Tasks {
  tasks: TaskOfList[];
  subTasks: (SubTaskRecord & { taskId: string })[];
  /** Two of the same sub-task and day if they were sent twice. */
  results: (SubTaskResult & { id: string })[];
  filters: TaskFilter[];
}

/**
 * Three letters for a day, Monday first, run together without a separator.
 */
export const EVERY_DAY = 'montuewedthufrisatsun';

/**
 * Only the name is required; `add` fills in defaults for the rest. The record's own `result` is
 * omitted so that a partial one can take its place.
 */
type Item = Omit<Partial<SubTaskRecord>, 'result'> & {
  name: string;
  /** What somebody has done about it today. */
  result?: Partial<SubTaskResult>;
  filters?: [type: string, value: string][];
};
interface ListSample {
  name: string;
  description: string;
  corporateId: string;
  /**
   * Null for a list that belongs to the whole corporate and not to one outlet.
   */
  companyId: string | null;
  lastDayOfMonth?: boolean;
  filters?: Item['filters'];
  items: Item[];
}

/** `businessDate` is today's at the outlets, whose day ends at night. */
export function sampleTasks(haccp: Haccp, businessDate: string, now: Dayjs): Tasks {
  const all: Tasks = { tasks: [], subTasks: [], results: [], filters: [] };
  // Raised before use, so the first id is 64001. Tasks, sub-tasks, filters and results share it,
  // so inserting an item shifts the ids that follow.
  let lastId = 64_000;
  const newId = () => String(++lastId);

  // An absent filter list counts as empty, so callers can pass it on unchecked.
  const addFilters = (type: FilteredItem, id: string, filters: Item['filters'] = []) => {
    for (const [filterType, filterValue] of filters) {
      all.filters.push({
        id: newId(),
        filterTaskType: type,
        filterTaskId: id,
        filterType,
        filterValue,
      });
    }
  };

  // Items and filters are taken out first so that the rest can be spread onto the task as it is.
  const add = (type: TaskList, { items, filters, ...list }: ListSample, rank: number) => {
    const taskId = newId();
    // `...list` comes after the defaults so that a sample can override them, as Month End does
    // with `lastDayOfMonth`.
    all.tasks.push({
      id: taskId,
      type,
      rank,
      validDays: EVERY_DAY,
      alertRecipients: '',
      lastDayOfMonth: false,
      ...list,
    });
    addFilters('WORKFLOW_TASK', taskId, filters);
    // The result and the filters are split off because they become records of their own; the
    // position serves as the rank.
    for (const [place, { result, filters: itemFilters, ...item }] of items.entries()) {
      const subTaskId = newId();
      all.subTasks.push({
        id: subTaskId,
        taskId,
        rank: place,
        validDays: EVERY_DAY,
        description: '',
        important: false,
        urgent: false,
        lastDayOfMonth: false,
        completeByTime: null,
        wizard: null,
        wizardArguments: null,
        wizardMarksComplete: false,
        ...item,
      });
      addFilters('WORKFLOW_SUBTASK', subTaskId, itemFilters);
      // Without a result nobody has touched the item. That differs from a result with `completed`
      // false, such as the one on the specials that carries only a note.
      if (!result) continue;
      // Later items were done later: place 0 is 20 minutes ago, place 2 is 18. Beyond place 20 the
      // time would lie in the future.
      const time = now.subtract(20 - place, 'minute');
      // A list of the whole corporate has no outlet to take, so its results count for quayside.
      // The sample's own fields come last and replace the defaults.
      all.results.push({
        id: newId(),
        subTaskId,
        companyId: list.companyId ?? HARBOUR.quayside,
        taskDate: businessDate,
        completedTime: time.format('hh:mm DD/MM/YYYY'),
        completedDateTime: time.format('YYYY-MM-DDTHH:mm:ss.SSSZZ'),
        completed: false,
        na: false,
        note: null,
        approvalRecordId: null,
        ...result,
      });
    }
  };

  // Ranks restart at 0 for each kind of list. `checklists` is declared further down, which works
  // because it is read only when this function is called, after the module has loaded.
  checklists.forEach((list, rank) => add('CHECK_LIST', list, rank));
  haccpTasks(haccp).forEach((list, rank) => add('HACCP_TASKS', list, rank));
  return all;
}

const harbour = { corporateId: HARBOUR.headOffice, companyId: null };
const quayside = { corporateId: HARBOUR.headOffice, companyId: HARBOUR.quayside };
const downtown = { corporateId: PRAIRIE.headOffice, companyId: PRAIRIE.downtown };
/**
 * Gives the id in the nested shape that a result has for its person.
 */
const ofPerson = (id: string) => ({ person: { id } });

/**
 * The times stay text and are not interpreted here, so "11", "11:30 am" and "23:45" stand side by
 * side. In Closing they run past midnight, so the order of the items counts and not that of the
 * times. Deep Clean has no items and yields a task without sub-tasks.
 */
const checklists: ListSample[] = [
  {
    ...harbour,
    name: 'Opening',
    description: 'Before the doors open. Start with the alarm and the fire exits.',
    items: [
      {
        name: 'Turn off the alarm and unlock the fire exits',
        important: true,
        completeByTime: '08:00',
        result: { ...ofPerson('3104'), completed: true },
      },
      {
        name: 'Count the fresh fish',
        description: 'Only what came in this morning.',
        completeByTime: '09:30',
        wizard: { id: '1', appLink: 'tab.inventoryCount' },
      },
      {
        name: 'Put out the terrace furniture',
        description: 'Not in wind above 30 mph.',
        completeByTime: '11',
        result: { ...ofPerson('3107'), na: true, note: 'Storm warning until tomorrow.' },
      },
      { name: 'Test the card terminals', completeByTime: '11:30 am', urgent: true },
      { name: 'Bring the training folder up to date', filters: [['PERSON', '3104']] },
    ],
  },
  {
    ...quayside,
    name: 'Evening Service',
    description: 'The dining room and the bar, before the first guests and while they are here.',
    items: [
      { name: 'Light the candles and dim the lights', completeByTime: '6:30 pm' },
      {
        name: 'Tell everybody about the specials and their allergens',
        important: true,
        urgent: true,
        completeByTime: '5:45 pm',
        result: { ...ofPerson('3105'), note: 'Mussels are off, crab instead.' },
      },
      { name: 'Check the washrooms every hour' },
    ],
  },
  {
    ...harbour,
    name: 'Closing',
    description: 'The last one out does it, also when that is tomorrow.',
    items: [
      { name: 'Cash up the bar till', completeByTime: '23:45', important: true },
      {
        name: 'Empty and clean the fryers',
        description: 'Let the oil cool down for an hour first.',
        completeByTime: '01:00',
      },
      { name: 'Take the bins out', completeByTime: '02:00' },
      {
        name: 'Upload the day’s food checks',
        wizard: { id: '2', appLink: 'tab.haccpFoodCheckList' },
        wizardMarksComplete: true,
      },
      { name: 'Set the alarm and lock up', completeByTime: '03:30', urgent: true },
    ],
  },
  { ...quayside, name: 'Deep Clean', description: '', items: [] },
  {
    ...harbour,
    name: 'Month End',
    description: 'Stock, safe and licences.',
    lastDayOfMonth: true,
    items: [{ name: 'Count the safe' }],
  },
  {
    ...quayside,
    name: 'Kitchen Rota',
    description: 'For the head chef.',
    filters: [['PERSON', '3104']],
    items: [{ name: 'Publish next week’s rota' }],
  },
  {
    ...downtown,
    name: 'Opening',
    description: 'Before the first guest.',
    items: [
      { name: 'Turn on the fryers', completeByTime: '10:00', important: true },
      { name: 'Check the drive-through speaker', completeByTime: '10:30 am' },
    ],
  },
];

function haccpTasks({ equipment, foods }: Haccp): ListSample[] {
  // One object shared by the tasks below, so changing it through one of them would change it for
  // the others.
  const wizard = { id: '3', appLink: 'tab.haccpTaskList-items' };
  // Equipment is found by outlet and exact name. If there is none, reading `id` throws, so the
  // names used below must match those in the data.
  const fridge = (companyId: string, name: string, complianceRequired = false) => ({
    name,
    wizard,
    wizardArguments: {
      tempType: 'EQUIP',
      itemId: equipment.find((item) => item.companyId === companyId && item.name === name)!.id,
      processId: null,
      complianceRequired,
    },
  });
  // Returns no name, so the caller gives one, such as "Fish pie, cooked" for the food "Fish pie".
  // A food also carries a process id, which is null for equipment.
  const food = (companyId: string, name: string, processId: string) => ({
    wizard,
    wizardArguments: {
      tempType: 'FOOD',
      itemId: foods.find((item) => item.companyId === companyId && item.name === name)!.id,
      processId,
      complianceRequired: false,
    },
  });
  return [
    {
      ...quayside,
      name: 'Fridges and Freezers',
      description: 'Measure the warmest place, behind the door.',
      items: [
        fridge(HARBOUR.quayside, 'Fish fridge'),
        fridge(HARBOUR.quayside, 'Meat fridge'),
        {
          ...fridge(HARBOUR.quayside, 'Walk-in fridge'),
          result: { ...ofPerson('3104'), completed: true, approvalRecordId: '68001' },
        },
        fridge(HARBOUR.quayside, 'Upright freezer', true),
        fridge(HARBOUR.quayside, 'Pastry fridge'),
      ],
    },
    {
      ...quayside,
      name: 'Hot Food',
      description: 'In the thickest part.',
      items: [
        { name: 'Fish pie, cooked', ...food(HARBOUR.quayside, 'Fish pie', '12000001') },
        {
          name: 'Vegetable curry, on the pass',
          ...food(HARBOUR.quayside, 'Vegetable curry', '12000004'),
          wizardMarksComplete: true,
        },
      ],
    },
    {
      ...harbour,
      name: 'Kitchen Hygiene',
      description: 'Once a shift.',
      items: [
        { name: 'Disinfect the boards and knives', completeByTime: '15:00' },
        { name: 'Fill up the hand soap and paper towels' },
        {
          name: 'Check the use-by dates',
          result: { ...ofPerson('3105'), completed: true, note: 'Two creams thrown away.' },
        },
        { name: 'Sign the training record', filters: [['PERSON', '3106']] },
      ],
    },
    {
      ...downtown,
      name: 'Line Check',
      description: 'Before opening.',
      items: [
        fridge(PRAIRIE.downtown, 'Walk-in cooler'),
        fridge(PRAIRIE.downtown, 'Reach-in cooler'),
        { name: 'Wipe down the line' },
      ],
    },
  ];
}

/** The day to which an outlet's work belongs, "yyyy-MM-dd": until the cut-off it is still yesterday's. */
export function businessDate(settings: Record<string, string> | undefined, now: Dayjs): string {
  // Without the setting the cut-off is midnight, and no time sorts before "00:00", so the calendar
  // day stands.
  const cutOff = settings?.['DAY_CUT_OFF_TIME'] ?? '00:00';
  // Compared as text, which works only while both are 24-hour times with two-digit hours. With a
  // cut-off of "03:00", 02:59 still belongs to yesterday and 03:00 to today.
  const day = now.format('HH:mm') < cutOff ? now.subtract(1, 'day') : now;
  return day.format('YYYY-MM-DD');
}
