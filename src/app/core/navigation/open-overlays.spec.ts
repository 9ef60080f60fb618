import { closeTopOverlay } from './open-overlays';

it('closes what lies over a screen, but nothing beneath a popup', () => {
  const closed: string[] = [];
  const open = (name: string, classes = '') => {
    const overlay = document.createElement('ion-modal');
    overlay.className = classes;
    Object.assign(overlay, { dismiss: () => closed.push(name) });
    document.body.append(overlay);
    return overlay;
  };
  expect(closeTopOverlay(false)).toBe(false);
  const chooser = open('chooser');
  open('closed before', 'overlay-hidden');
  const popup = open('popup', 'popup');
  expect([closeTopOverlay(false), ...closed]).toEqual([true]);
  const list = open('list in the popup');
  expect([closeTopOverlay(false), closed.pop()]).toEqual([true, 'list in the popup']);
  list.remove();
  popup.remove();
  expect([closeTopOverlay(true), ...closed]).toEqual([true]);
  expect([closeTopOverlay(false), ...closed]).toEqual([true, 'chooser']);
  chooser.remove();
  document.querySelector('ion-modal')?.remove();
});
