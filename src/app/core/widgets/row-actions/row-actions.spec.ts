import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { ActionsButton } from './actions-button';
import { RowAction } from './row-action';

@Component({
  imports: [ActionsButton, IonItem, IonItemOptions, IonItemSliding, RowAction],
  template: `
    <ion-item-sliding>
      <ion-item>Fish <actions-button /></ion-item>
      <ion-item-options side="end">
        <row-action label="Delete" (chosen)="deletions = deletions + 1" />
      </ion-item-options>
    </ion-item-sliding>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Row {
  deletions = 0;
}

afterEach(() => void vi.useRealTimers());

it('an action gives the focus to the button of its row, unless a finger took it', async () => {
  const fixture = TestBed.createComponent(Row);
  const page = fixture.nativeElement as HTMLElement;
  document.body.append(page);
  await fixture.whenStable();
  const opener = page.querySelector('ion-button')!;
  await vi.waitUntil(() => opener.shadowRoot?.querySelector('button'));
  const action = page.querySelector('ion-item-option')!;
  for (const taps of [1, 0]) {
    action.dispatchEvent(new MouseEvent('click', { detail: taps }));
    expect(document.activeElement === opener).toBe(!taps);
  }
  expect(fixture.componentInstance.deletions).toBe(2);
  page.remove();
});

it('an action takes no tap for half a second once the button has opened its row', async () => {
  const fixture = TestBed.createComponent(Row);
  const page = fixture.nativeElement as HTMLElement;
  document.body.append(page);
  await fixture.whenStable();
  /** As a finger does it. */
  const tap = (selector: string) => {
    const target = page.querySelector<HTMLElement>(selector)!;
    if (getComputedStyle(target).pointerEvents !== 'none') target.click();
  };

  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  tap('ion-button');
  await vi.advanceTimersByTimeAsync(450);
  tap('ion-item-option');
  expect(fixture.componentInstance.deletions).toBe(0);
  await vi.advanceTimersByTimeAsync(100);
  tap('ion-item-option');
  expect(fixture.componentInstance.deletions).toBe(1);
});
