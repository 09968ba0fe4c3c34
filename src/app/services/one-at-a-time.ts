/** Runs only one action at a time: a second tap on a button does nothing while the first action is running. */
export class OneAtATime {
  busy = false;

  async run(work: () => Promise<unknown>): Promise<void> {
    if (this.busy) return;
    this.busy = true;
    try {
      await work();
    } finally {
      this.busy = false;
    }
  }
}
