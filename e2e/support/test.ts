import { test as base, type Page } from '@playwright/test';
import { startTrial } from '../../tools/servers';
import { BackendControl } from './backend';
import { beAnonymous, signIn, type Addresses } from './session';

interface Fixtures {
  /** The backend, reset to its initial data. */
  backend: BackendControl;
  /** Signs a user in. The next page that is opened uses this session. */
  signIn: (page: Page, loginName?: string) => Promise<void>;
  consoleErrors: string[];
}

/** Keeps toasts visible for two more seconds, so that tests on a busy machine don't miss them. */
function keepToasts() {
  const keep = (node: Node) => {
    if (node.nodeName !== 'ION-TOAST') return;
    const toast = node as HTMLElement & { dismiss: () => Promise<boolean> };
    const dismiss = toast.dismiss.bind(toast);
    toast.dismiss = () => new Promise((resolve) => setTimeout(() => resolve(dismiss()), 2000));
  };
  const observer = new MutationObserver((changes) => changes.forEach(({ addedNodes }) => addedNodes.forEach(keep)));
  observer.observe(document, { childList: true, subtree: true });
}

/** Each worker has its own backend and server, so that parallel tests don't affect each other. */
export const test = base.extend<Fixtures, { addresses: Addresses }>({
  addresses: [
    async ({}, use) => {
      const trial = await startTrial('production', () => undefined);
      await use(trial);
      await trial.close();
    },
    // The first worker may have to build the app.
    { scope: 'worker', timeout: 180_000 },
  ],
  baseURL: ({ addresses }, use) => use(addresses.appUrl),
  backend: [
    async ({ addresses }, use) => {
      const backend = new BackendControl(addresses.backendUrl);
      await backend.reset();
      await use(backend);
    },
    { auto: true },
  ],
  context: async ({ context }, use) => {
    // Turns off Ionic's animations.
    await context.addInitScript(() => sessionStorage.setItem('ionic-persist-config', '{"animated":false}'));
    await context.addInitScript(keepToasts);
    await use(context);
  },
  page: async ({ page, addresses }, use) => {
    await beAnonymous(page, addresses.appUrl);
    await use(page);
  },
  signIn: ({ addresses }, use) => use((page, loginName) => signIn(page, addresses, loginName)),
  consoleErrors: async ({ page }, use) => {
    const errors: string[] = [];
    page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
    page.on('pageerror', (error) => errors.push(error.message));
    await use(errors);
  },
});

export { expect } from '@playwright/test';
