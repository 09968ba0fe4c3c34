import assert from 'node:assert/strict';
import { after, before, beforeEach, test } from 'node:test';
import { WebSocket } from 'ws';
import { startBackend } from './server';

type Reply = Record<string, never> & { status: number };

let origin: string;
let backend: Awaited<ReturnType<typeof startBackend>>;

before(async () => {
  backend = await startBackend({ log: () => undefined });
  origin = `http://127.0.0.1:${backend.port}`;
});

after(() => backend.close());

beforeEach(() => control('reset'));

async function control(order: string, body: object = {}): Promise<never> {
  const response = await fetch(`${origin}/control/${order}`, { method: 'POST', body: JSON.stringify(body) });
  return ((await response.json()) as { object: never }).object;
}

async function call(path: string, body: object, token = ''): Promise<{ http: number; reply: Reply }> {
  const response = await fetch(`${origin}${path}?access_token=${token}`, {
    method: 'POST',
    body: new URLSearchParams({ json: JSON.stringify(body) }),
  });
  return { http: response.status, reply: (await response.json()) as Reply };
}

async function signIn(loginName = 'manager', password = 'qorvane1'): Promise<{ access_token: string; refresh_token: string }> {
  const { reply } = await call('/system/login', { loginName, password, loginType: 1 });
  return reply['object'];
}

test('a token is refused once it ran out, renewed by its refresh token, and gone after signing out', async () => {
  const { access_token: old, refresh_token } = await signIn();
  const permission = (token: string) => call('/project/project/orgUser/findByOrgUserProjectPermission', { projectId: 11 }, token);
  assert.equal((await permission(old)).reply.status, 200);

  await control('expire-tokens');
  assert.deepEqual(await permission(old).then(({ http, reply }) => [http, reply.status]), [401, 603]);
  assert.deepEqual((await permission('unknown')).http, 401);

  const renewed = (await call('/system/accessRefresh', { accessToRefresh: refresh_token })).reply['object'][
    'access_token'
  ] as string;
  assert.equal((await permission(renewed)).reply.status, 200);

  await call('/system/userLogout', { loginName: 'manager' }, renewed);
  assert.equal((await permission(renewed)).http, 401);
  assert.notEqual((await call('/system/accessRefresh', { accessToRefresh: refresh_token })).reply.status, 200);
});

test('sign-in refuses a wrong password, a wrong or used SMS code and another phone', async () => {
  const phone = '13800001002';
  assert.equal(await signIn('manager', 'wrong'), undefined);

  const key = (await call('/system/loginSendCaptcha', { phone })).reply['object'];
  const captcha = await control('captcha', { phone });
  const attempts = [
    [{ phone, key, captcha: '000000' }, 105],
    [{ phone: '13800001001', key, captcha }, 107],
    [{ phone, key: 'unknown', captcha }, 105],
    [{ phone, key, captcha }, 200],
    [{ phone, key, captcha }, 105],
  ] as const;
  for (const [form, status] of attempts) assert.equal((await call('/system/loginCaptcha', form)).reply.status, status);
});

test('a WeChat account that nobody uses asks for a phone, and signs in by itself from then on', async () => {
  const first = await call('/system/we/chat/loginWeChatCallback', { code: 'new' });
  assert.equal(first.reply.status, 220);
  await call('/system/we/chat/loginWeChatBindUser', { openid: first.reply['msg'], phone: '13800001002' });
  const second = await call('/system/we/chat/loginWeChatCallback', { code: 'new' });
  assert.equal(second.reply['object']['user']['loginName'], 'inspector');
});

test('an upload is served again, byte for byte', async () => {
  const { access_token } = await signIn();
  const picture = Uint8Array.from({ length: 70_000 }, (_, index) => index % 256);
  const upload = async (token: string) => {
    const form = new FormData();
    form.append('file', new Blob([picture], { type: 'image/jpeg' }), 'photo.jpeg');
    form.append('packageName', 'photo');
    form.append('access_token', token);
    return fetch(`${origin}/system/uploadFtpFile`, { method: 'POST', body: form });
  };
  assert.equal((await upload('unknown')).status, 401);
  const { object: address } = (await (await upload(access_token)).json()) as { object: string };
  const served = await fetch(address);
  assert.equal(served.headers.get('content-type'), 'image/jpeg');
  assert.deepEqual(new Uint8Array(await served.arrayBuffer()), picture);
});

test('the live channel signs out only the user who is meant', async () => {
  const register = async (loginName: string) => {
    const socket = new WebSocket(origin.replace('http', 'ws'));
    const texts: string[] = [];
    socket.on('message', (text) => texts.push(String(text)));
    await new Promise((resolve) => socket.once('open', resolve));
    socket.send(`reg_LOGIN_${loginName}_APP_s1`);
    await new Promise((resolve) => socket.once('message', resolve));
    return { socket, texts };
  };
  const [manager, inspector] = [await register('manager'), await register('inspector')];
  const told = new Promise((resolve) => manager.socket.once('message', resolve));
  assert.equal(await control('sign-out', { loginName: 'manager' }), 1);
  await told;
  assert.equal(manager.texts.at(-1), '240');
  assert.ok(!inspector.texts.includes('240'));
});

test('asked failures come as often as asked, then the backend answers again', async () => {
  await control('fail', { path: '/version/', status: 500, reply: 'no json', times: 1 });
  await control('fail', { path: '/version/', broken: true, times: 1 });
  const ask = () => fetch(`${origin}/system/version/findVersionList`, { method: 'POST' });
  assert.equal(await (await ask()).text(), 'no json');
  await assert.rejects(ask());
  assert.equal((await ask()).status, 200);
  assert.equal((await call('/system/no/such/path', {})).http, 404);
});
