/*
 * Follows sample sales from CSV text to chart figures, and checks that each slide call dispatches
 * its own event.
 */
import { readSales, salesByCategory, salesByWeekday } from './sample-sales';
import { SlideCtrl } from './slide.ctrl';

it('adds up the sample sales by category and by weekday', () => {
  // 8 November 2014 is a Saturday, the 3rd and the 10th are Mondays, the 9th is a Sunday. The
  // empty amount counts as 0, so DRINK and Sunday still get a label.
  const rows = readSales(`"date","category","netTotal"
"2014-11-08","FOOD","0.1"
"2014-11-03","FOOD","0.2"
"2014-11-10","MODS, ""extra""","50"
"2014-11-09","DRINK",""
`);
  // 0.1 and 0.2 have to give 0.3 exactly, which plain addition of floating-point numbers does not.
  expect(salesByCategory(rows)).toMatchObject({
    labels: ['FOOD', 'MODS, "extra"', 'DRINK'],
    series: [{ values: [0.3, 50, 0] }],
  });
  expect(salesByWeekday(rows)).toMatchObject({
    labels: ['Sun', 'Mon', 'Sat'],
    series: [{ values: [0, 50.2, 0.1] }],
  });
  const broken = { date: '2014-11-08', category: 'FOOD', netTotal: '?' };
  // An amount that is not a number spoils the sum of its own category only.
  expect(salesByCategory([...rows, broken]).series[0].values).toEqual([NaN, 50, 0]);
});

it('announces the next and the previous slide', () => {
  const slides = new SlideCtrl();
  const heard: string[] = [];
  for (const name of ['slideBox.nextSlide', 'slideBox.previousSlide']) {
    slides.events.addEventListener(name, ({ type }) => heard.push(type));
  }
  slides.next();
  slides.previous();
  expect(heard).toEqual(['slideBox.nextSlide', 'slideBox.previousSlide']);
});
