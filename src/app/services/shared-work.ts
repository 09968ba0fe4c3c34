/** Whoever asks for what is under way already gets the same answer. */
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

  /** Not by `finally` of the promise: a failure that nobody catches would not be told to anybody then. */
  private async finish(key: string, work: () => Promise<T>): Promise<T> {
    try {
      return await work();
    } finally {
      this.underWay.delete(key);
    }
  }
}
