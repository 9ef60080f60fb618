import { type SentRequest, status } from '../../../../../testing/fake-server';
import { StaffScreen } from '../../../../../testing/staff-screen';
import { AddTrainingCtrl } from './add-training.ctrl';

const ADD = 'POST HRMServicesManager/training/course/completed';
const LIST = 'GET HRMServicesManager/training/completed';

it('a course is stored once, though the answer was lost', async () => {
  const earlier = { courseId: 3, standardAchieved: 80, trainer: 'Marek', passed: true };
  const stored: object[] = [earlier];
  const screen = new StaffScreen({ id: '5' });
  screen.server
    .on(LIST, () => stored)
    .on('GET HRMServicesManager/training/courses', [{ id: 3, description: 'First Aid' }])
    .on(ADD, ({ body }: SentRequest) => {
      stored.push({ ...body, courseId: 3, trainerRemarks: null });
      return status(504);
    });
  const sent = () => screen.server.requests.filter(({ method }) => method === 'POST');
  await screen.open(AddTrainingCtrl);
  await screen.choose('Courses', '3');
  await screen.type('Date', '2027-03-02');
  await screen.type('Standard Achieved (%)', 'good');
  await screen.tap('Save');
  expect(sent()).toEqual([]);
  await screen.type('Standard Achieved (%)', '80,0');
  await screen.type('Trainer', 'Marek');
  await screen.tap('Save', 2);
  expect(screen.dialogs.shown.map(({ text }) => text)).toEqual(['POST(add) failed!']);
  const entry = {
    userId: '31',
    personId: '5',
    courseId: '3',
    dateCompleted: '2027-03-02',
    standardAchieved: 80,
    trainer: 'Marek',
  };
  expect(sent().map(({ body }) => body)).toEqual([entry]);

  await screen.tap('Save');
  expect(sent()).toHaveLength(1);
  expect(screen.goBack).toHaveBeenCalledOnce();
});

it('a course that did not arrive is sent again, though an earlier one is the same', async () => {
  const screen = new StaffScreen({ id: '5' });
  screen.server
    .on(LIST, [{ trainer: 'Marek', standardAchieved: 80 }])
    .on('GET HRMServicesManager/training/courses', [])
    .on(ADD, () => status(504));
  await screen.open(AddTrainingCtrl);
  await screen.type('Trainer', 'Marek');
  await screen.tap('Save');
  screen.server.on(ADD, null);
  await screen.tap('Save');
  expect(screen.server.calls.filter((call) => call === ADD)).toHaveLength(2);
  expect(screen.goBack).toHaveBeenCalledOnce();
});
