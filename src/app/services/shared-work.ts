/** Runs a task once for all callers with the same key: calls while it is running get the same promise. */
export class SharedWork<T> {
  private readonly underWay = new Map<string, Promise<T>>();

  get(key: string): Promise<T> | undefined {
    return this.underWay.get(key);
  }

  run(key: string, work: () => Promise<T>): Promise<T> {
    const running = this.underWay.get(key) ?? this.finish(key, work);
    this.underWay.set(key, running);
    return running;
  }

  /** `Promise.finally` would create a second promise, whose rejection nobody handles. */
  private async finish(key: string, work: () => Promise<T>): Promise<T> {
    try {
      return await work();
    } finally {
      this.underWay.delete(key);
    }
  }
}
