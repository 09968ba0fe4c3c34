import { expect, type Page } from '@playwright/test';
import type { BackendControl } from './backend';

interface Reply<T> {
  status: number;
  msg?: string;
  object?: T;
  listObj?: T[];
}

interface SignIn {
  access_token: string;
  refresh_token: string;
  user: { loginName: string };
}

interface Project {
  id: number;
  projectName: string;
  isNfcCheck: number;
}

async function ask<T>(address: string, init?: RequestInit): Promise<Reply<T>> {
  const response = await fetch(address, init);
  return (await response.json()) as Reply<T>;
}

/** Contents of `localStorage` for a user who has signed in, accepted the agreement and seen the guide. */
async function storedState(backendUrl: string, loginName: string, password: string) {
  const body = new URLSearchParams({ json: JSON.stringify({ loginName, password, loginType: 1 }) });
  const { object, msg } = await ask<SignIn>(`${backendUrl}/system/login`, { method: 'POST', body });
  if (!object) throw new Error(`"${loginName}" cannot sign in: ${msg}`);
  const query = new URLSearchParams({ json: '{}', access_token: object.access_token });
  const projects = await ask<Project>(`${backendUrl}/project/project/findByPassProjectList?${query}`);
  const project = projects.listObj?.[0];
  return {
    agree: 'true',
    guide: '999',
    token: object.access_token,
    refresh_token: object.refresh_token,
    user: JSON.stringify(object.user),
    ...(project && {
      projectId: String(project.id),
      projectName: project.projectName,
      isNfcCheck: String(project.isNfcCheck),
    }),
  };
}

async function store(page: Page, appUrl: string, values: Record<string, string>) {
  await page.goto(`${appUrl}/settings.js`);
  await page.evaluate((entries) => entries.forEach(([key, value]) => localStorage.setItem(key, value)), Object.entries(values));
}

export interface Addresses {
  appUrl: string;
  backendUrl: string;
}

/** Signs a user in. The next page that is opened uses this session. */
export async function signIn(page: Page, { appUrl, backendUrl }: Addresses, loginName = 'manager', password = 'qorvane1') {
  await store(page, appUrl, await storedState(backendUrl, loginName, password));
}

/** Skips the agreement and the guide, for a page without a signed-in user. */
export async function beAnonymous(page: Page, appUrl: string) {
  await store(page, appUrl, { agree: 'true', guide: '999' });
}

/** Ends a user's session in the open app, like a login on another phone. */
export async function endSession(page: Page, backend: BackendControl, loginName: string) {
  const confirmButton = page.locator('ion-alert').getByRole('button', { name: '确定' });
  // Phones without a live connection are notified only by the response to their next request.
  await expect(async () => {
    await backend.signOut(loginName);
    await confirmButton.or(page.getByPlaceholder('请输入密码')).first().click({ timeout: 2000 });
  }).toPass();
}

/** Signs in with the login form of the open app. */
export async function signInAs(page: Page, loginName: string) {
  await expect(async () => {
    await page.getByPlaceholder('请输入手机号或用户名').fill(loginName);
    await page.getByPlaceholder('请输入密码').fill('qorvane1');
    await page.getByRole('button', { name: '登 录' }).click({ timeout: 1000 });
  }).toPass();
  await expect.poll(() => page.evaluate(() => localStorage.getItem('user'))).toContain(loginName);
}
