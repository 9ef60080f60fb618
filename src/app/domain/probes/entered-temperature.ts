import { computed, signal } from '@angular/core';

/** What a form has in its temperature field, typed or from a thermometer. */
export class EnteredTemperature {
  readonly degrees = signal<number | null>(null);
  private readonly measured = signal<number | null>(null);
  /** Null while the field shows what the thermometer last did: nobody would lose it. */
  readonly typed = computed(() => (this.degrees() === this.measured() ? null : this.degrees()));

  measure(degrees: number | null): void {
    this.measured.set(degrees);
    this.degrees.set(degrees);
  }
}
