import { computed, Directive, ElementRef, inject, Injectable, input, signal } from '@angular/core';

/** Which groups of the roster are open. They are so again on another day and in another week. */
@Injectable()
export class OpenGroups {
  private readonly names = signal<readonly string[]>([]);

  has(name: string): boolean {
    return this.names().includes(name);
  }

  set(name: string, isOpen: boolean): void {
    this.names.update((names) => [
      ...names.filter((other) => other !== name),
      ...(isOpen ? [name] : []),
    ]);
  }
}

@Directive({
  selector: 'details[group]',
  exportAs: 'group',
  host: { '[open]': 'isOpen()', '(toggle)': 'groups.set(group(), element.open)' },
})
export class Group {
  protected readonly groups = inject(OpenGroups);
  protected readonly element = inject<ElementRef<HTMLDetailsElement>>(ElementRef).nativeElement;

  /** Its name among all groups of the roster. */
  readonly group = input.required<string>();
  readonly isOpen = computed(() => this.groups.has(this.group()));
}
