import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ZunLoading } from './zun-loading';

@Component({
  imports: [ZunLoading],
  template: `<div [zunLoading]="loading()">{{ sales() }}</div>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Panel {
  readonly loading = signal<unknown>(true);
  readonly sales = signal('old');
}

it('shows the loading image for nothing but true, then the content as it is by now', async () => {
  const fixture = TestBed.createComponent(Panel);
  const { loading, sales } = fixture.componentInstance;
  const element = fixture.nativeElement as HTMLElement;
  const shown = async (value: unknown) => {
    loading.set(value);
    await fixture.whenStable();
    return element.querySelector('loading-image') ? 'image' : element.textContent;
  };
  expect(await shown(true)).toBe('image');
  sales.set('new');
  expect(await shown(false)).toBe('new');
  expect(await shown('true')).toBe('new');
});
