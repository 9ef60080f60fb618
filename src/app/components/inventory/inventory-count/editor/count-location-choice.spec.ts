import { locationChoice, OVERALL_TOTALS } from './count-location-choice';

it('lists the locations by name as people count, between all of them and the totals', () => {
  const locations = ['Room 10', 'OVERALL TOTALS', 'room 2', 'Bar'].map((locationName) => ({
    id: locationName === 'OVERALL TOTALS' ? OVERALL_TOTALS : locationName,
    locationName,
    totalItems: 2,
    countedItems: 1,
  }));
  expect(locationChoice(locations).map(({ locationName }) => locationName)).toEqual([
    'All Locations',
    'Bar',
    'room 2',
    'Room 10',
    'OVERALL TOTALS',
  ]);
});
