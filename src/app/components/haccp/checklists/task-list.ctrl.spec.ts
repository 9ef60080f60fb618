/*
 * Opens the task list against a fake server that fails each request for the tasks, resumes the app
 * twice, and checks what is requested again and what is shown.
 */
import { TestBed } from '@angular/core/testing';
import { status } from '../../../../testing/fake-server';
import { TestScreen } from '../../../../testing/test-screen';
import { EventBus } from '../../../core/event-bus';
import { HACCPTaskController } from './task-list.ctrl';

it('asks for no second answer while the tasks of a day cannot be read', async () => {
  const screen = new TestScreen();
  const TASKS = 'GET checklists/tasks';
  screen.server
    .on('GET companyDates/currentBusinessDate/7', '2027-03-05')
    .on(TASKS, () => status(500));
  await screen.open(HACCPTaskController);
  for (const _ of [1, 2]) {
    TestBed.inject(EventBus).emit('app-resume-event', 'resume');
    await screen.ready();
  }
  // One request comes from opening and one from each resume, but only the first leaves
  // `isAskedFor` at true and opens the popup.
  expect(screen.server.calls.filter((call) => call === TASKS)).toHaveLength(3);
  expect(screen.text).toContain('The tasks could not be loaded');
  expect(screen.dialogs.shown).toEqual([{ text: 'GET failed!', buttons: expect.anything() }]);
});
