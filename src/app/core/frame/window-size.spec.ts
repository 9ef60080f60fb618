import { TestBed } from '@angular/core/testing';
import { WindowSize } from './window-size';

it('stands upright also while a keyboard covers half of it, until it is turned', () => {
  const sides = { innerWidth: 768, innerHeight: 1024 };
  vi.spyOn(window, 'innerWidth', 'get').mockImplementation(() => sides.innerWidth);
  vi.spyOn(window, 'innerHeight', 'get').mockImplementation(() => sides.innerHeight);
  const size = TestBed.inject(WindowSize);
  const resized = (innerWidth: number, innerHeight: number) => {
    Object.assign(sides, { innerWidth, innerHeight });
    window.dispatchEvent(new Event('resize'));
    return [size.isPortrait(), size.width()];
  };
  expect(resized(768, 600)).toEqual([true, 768]);
  expect(resized(1024, 768)).toEqual([false, 1024]);
  expect(resized(768, 1024)).toEqual([true, 768]);
  vi.restoreAllMocks();
});
