import { DestroyRef, inject, Injectable } from '@angular/core';
import type { SubTaskResult } from '../../common/checklists/checklist-records';
import { CURRENT_SCREEN } from './navigation/current-screen';

/** Every app-wide event with what it carries. */
export interface AppEventMap {
  'app-resume-event': 'resume';
  onNavigationReady: void;
  /** The frame's outlet selector changed the outlet (its id). */
  companyChanged: string;
  /** A screen with an outlet selector of its own changed the outlet (its id). */
  companyChangedChild: string;
  /** Work in progress on the device has been saved by the service, and is none any more. */
  workSent: void;
  /** A download of what the food-safety checks of an outlet (its id) need has ended, perhaps halfway. */
  haccpDataStored: string;
  /** A sub-task (its id) has the temperature that it asks for. Without a result it could not be completed any more. */
  subTaskMeasured: { id: string; companyId: string; date: string; result: SubTaskResult | null };
  /** Somebody has cleared the device's tables, perhaps its settings too: what was read from them counts no more. */
  deviceCleared: void;
  'notifications-update': void;
  'add-new-notification': void;
  'bottom-modal-closed': true;
  'offlineCheck-showBanner': void;
  'offlineCheck-hideBanner': void;
  'offlineCheck-refreshRecordsCount': void;
}

type Listener = (payload: never) => void;

@Injectable({ providedIn: 'root' })
export class EventBus {
  private readonly listeners = new Map<keyof AppEventMap, Set<Listener>>();

  emit<E extends keyof AppEventMap>(
    event: E,
    ...payload: AppEventMap[E] extends void ? [] : [AppEventMap[E]]
  ): void {
    for (const listener of [...(this.listeners.get(event) ?? [])]) listener(payload[0] as never);
  }

  /** Stays until the returned function is called. Screens use `listen`. */
  on<E extends keyof AppEventMap>(
    event: E,
    listener: (payload: AppEventMap[E]) => void,
  ): () => void {
    const known = this.listeners.get(event) ?? new Set<Listener>();
    this.listeners.set(event, known.add(listener as Listener));
    return () => known.delete(listener as Listener);
  }
}

/**
 * Listens for as long as the component or service that calls it lives.
 * A screen that is kept but not shown hears nothing. Call it where `inject` works.
 */
export function listen<E extends keyof AppEventMap>(
  event: E,
  listener: (payload: AppEventMap[E]) => void,
): void {
  const screen = inject(CURRENT_SCREEN, { optional: true });
  const stop = inject(EventBus).on(event, (payload) => {
    if (!screen || screen.shown()) listener(payload);
  });
  inject(DestroyRef).onDestroy(stop);
}
