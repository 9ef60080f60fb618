/*
 * Reads and records completed courses in the staffRecords of the world. A record points to its
 * person and course by id, and whether the course was passed is decided once, when the record is
 * stored, so a pass mark changed later leaves it alone.
 */
import { Refusal, type Service } from '../../service';
import { knownId, sentDate, sentNote } from './sent-values';
import { managedStaff } from '../staff-access';

/** The courses that staff have completed. */
export function trainingRoutes(service: Service): void {
  // They have no ids.
  service.get('HRMServicesManager/training/completed', (call) => {
    call.requireAccount();
    const { id } = managedStaff(call, call.query('personId'));
    return call.world.staffRecords.training.filter(({ personId }) => personId === id);
  });

  // Also for the person themselves.
  service.get('HRMServicesManager/training/completed/:personId', (call) => {
    const { id } = call.staff(call.param('personId'));
    return call.world.staffRecords.training.filter(({ personId }) => personId === id);
  });

  service.get('HRMServicesManager/training/courses', (call) => {
    call.requireAccount();
    call.corporate(call.query('corporateId'));
    return call.world.staffRecords.courses.map(({ id, description }) => ({ id, description }));
  });

  // One that comes twice is stored twice.
  service.post('HRMServicesManager/training/course/completed', (call) => {
    call.requireAccount();
    const { courses, training } = call.world.staffRecords;
    // Taken out of the body with null as its default, so that a missing standard and a sent null
    // count alike as not assessed.
    const { standardAchieved = null, ...sent } = call.body;
    if (standardAchieved !== null && !(standardAchieved >= 0 && standardAchieved <= 100)) {
      throw new Refusal(400, 'A standard is a percentage.');
    }
    const courseId = knownId(sent['courseId'], courses, 'course');
    // A course without a pass mark counts as 0, so a standard of 0 passes it. With a pass mark of
    // 70, 69 fails and 70 passes; a standard of null does not pass.
    const passMark = courses.find(({ id }) => id === courseId)?.passMark ?? 0;
    training.push({
      personId: managedStaff(call, call.id('personId')).id,
      courseId,
      dateCompleted: sentDate(sent['dateCompleted']),
      standardAchieved,
      passed: standardAchieved !== null && standardAchieved >= passMark,
      trainer: sentNote(sent['trainer']),
      trainerRemarks: sentNote(sent['trainerRemarks']),
    });
  });
}
