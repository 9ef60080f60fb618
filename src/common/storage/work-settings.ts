/**
 * Settings that no change of the person touches: work that the service lacks, and the marks by which none is sent twice
 * or to another server, and nobody is judged by another corporate's limits. Their owners keep them under these names.
 */
export const workSettings = [
  'unsentPhotos',
  'photoFiles',
  'unsavedReadings',
  'ownBodyChecks',
  'uploadAnswers',
  'unansweredPosts',
  'unfinishedTerminations',
  'savedCounts',
  'sentOrders',
  'sentDocuments',
  'sentClockEvents',
  'unsavedQuantities',
  'changedCountLines',
  'unsavedOrderLines',
  'unsavedHeaders',
  'haccpCorporateId',
  'clockEventServers',
  'takenClockEvents',
] as const;

export type WorkSetting = (typeof workSettings)[number];
