/** Those who want to hear of something. */
export class Listeners<T = void> {
  private readonly listeners = new Set<{ hear(value: T): void }>();

  get none(): boolean {
    return this.listeners.size === 0;
  }

  /** Returns the way to stop listening. */
  add(hear: (value: T) => void): () => void {
    const listener = { hear };
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  }

  tell(value: T): void {
    for (const listener of [...this.listeners]) listener.hear(value);
  }
}
