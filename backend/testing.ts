import { after, before, beforeEach } from 'node:test';
import { startBackend } from './server';
import { testTime } from './site/time';

/** A reply body. The data is in `object`, `obj` or `listObj`, depending on the route. */
interface TestReply<T> {
  http: number;
  status: number;
  msg: string;
  object: T;
  obj: T;
  listObj: T;
  totalCount: number;
}

/** Starts a backend for the tests of a file and resets it before each test. */
export class TestBackend {
  origin = '';
  private token = '';

  constructor() {
    let close: () => Promise<void>;
    before(async () => {
      const backend = await startBackend({ log: () => undefined, clock: testTime });
      this.origin = `http://127.0.0.1:${backend.port}`;
      close = backend.close;
    });
    beforeEach(() => this.control('reset'));
    after(() => close());
  }

  async control<T>(order: string, body: object = {}): Promise<T> {
    const response = await fetch(`${this.origin}/control/${order}`, { method: 'POST', body: JSON.stringify(body) });
    return ((await response.json()) as { object: T }).object;
  }

  /** Sends a POST request, by default with the token of the last sign-in. */
  async call<T>(path: string, body: object = {}, token = this.token): Promise<TestReply<T>> {
    const form = new URLSearchParams({ json: JSON.stringify(body) });
    const response = await fetch(`${this.origin}${path}?access_token=${token}`, { method: 'POST', body: form });
    return { ...((await response.json()) as TestReply<T>), http: response.status };
  }

  async signIn(loginName = 'manager'): Promise<{ access_token: string; refresh_token: string }> {
    const credentials = { loginName, password: 'qorvane1', loginType: 1 };
    const { object } = await this.call<{ access_token: string; refresh_token: string }>('/system/login', credentials);
    this.token = object.access_token;
    return object;
  }
}
