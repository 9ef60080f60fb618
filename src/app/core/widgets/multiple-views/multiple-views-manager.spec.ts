import { TestBed } from '@angular/core/testing';
import { StateService } from '@uirouter/core';
import { MultipleViewsManager } from './multiple-views-manager';

describe('messages between views side by side', () => {
  const screen = () => Promise.reject(new Error('not shown here'));
  const sideBySide = { name: 'both', areas: { 'message-list': screen, 'view-message': screen } };

  function manager(current: object): MultipleViewsManager {
    TestBed.configureTestingModule({
      providers: [{ provide: StateService, useValue: { current } }],
    });
    return TestBed.inject(MultipleViewsManager);
  }

  it('keeps messages until their view registers, and delivers one at a registration', () => {
    const views = manager(sideBySide);
    const heard: number[] = [];
    const hear = ({ messageId }: { messageId: number }) => heard.push(messageId);
    for (const messageId of [1, 2]) views.updateView('view-message', { messageId });
    views.updated('message-list', hear);
    views.updated('view-message', hear);
    expect(heard).toEqual([1]);
    views.updateView('view-message', { messageId: 3 });
    views.updated('view-message', hear);
    expect(heard).toEqual([1, 3, 2]);
  });

  it('refuses messages where one screen stands alone', () => {
    const views = manager({ name: 'alone' });
    expect(() => views.updateView('view-message', {})).toThrow('single view layout');
  });
});
