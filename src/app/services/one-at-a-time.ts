/** Lets one piece of work run at a time: a second tap on a button while the first still works does nothing. */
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
