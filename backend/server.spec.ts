/*
 * Tests the running server from outside, with ordinary calls, raw `fetch`, WebSockets and bare TCP
 * connections. It covers tokens and login, file transfer, the live channel, simulated failures,
 * strict mode, broken input and access to the control commands. Many tests use those commands to
 * bring about what a client can't, such as expired tokens or a look at the SMS code.
 */
import assert from 'node:assert/strict';
import { connect } from 'node:net';
import { text } from 'node:stream/consumers';
import { test } from 'node:test';
import { WebSocket } from 'ws';
import { TestBackend } from './testing';

const backend = new TestBackend();

test('an expired token is rejected and can be renewed, until the user signs out', async () => {
  const { access_token: old, refresh_token } = await backend.signIn();
  // Returns the HTTP status and the `status` in the body, which are separate: an expired token
  // gives 401 and 603.
  const readCodes = async (token: string) => {
    const { http, status } = await backend.call(
      '/project/project/orgUser/findByOrgUserProjectPermission',
      { projectId: 11 },
      token,
    );
    return [http, status];
  };
  assert.deepEqual(await readCodes(old), [200, 200]);
  assert.deepEqual(await readCodes('unknown'), [401, 603]);

  await backend.control('expire-tokens');
  assert.deepEqual(await readCodes(old), [401, 603]);
  // Called twice with the same refresh token. It outlives the expired access token, but not the
  // sign-out.
  const renew = () => backend.call<{ access_token: string }>('/system/accessRefresh', { accessToRefresh: refresh_token });
  const { access_token: renewed } = (await renew()).object;
  assert.deepEqual(await readCodes(renewed), [200, 200]);

  await backend.call('/system/userLogout', { loginName: 'manager' }, renewed);
  assert.deepEqual(await readCodes(renewed), [401, 603]);
  assert.notEqual((await renew()).status, 200);
});

test('login rejects a wrong password, a wrong or used SMS code and another phone number', async () => {
  const phone = '13800001002';
  assert.notEqual((await backend.call('/system/login', { loginName: 'manager', password: 'wrong' })).status, 200);

  const { object: key } = await backend.call('/system/loginSendCaptcha', { phone });
  const captcha = await backend.control<string>('captcha', { phone });
  // The order matters. Three failed attempts must not use up the code, since the fourth still
  // succeeds with it; the fifth repeats the fourth exactly and fails because the code has been
  // used.
  const attempts = [
    [{ phone, key, captcha: '000000' }, 105],
    [{ phone: '13800001001', key, captcha }, 107],
    [{ phone, key: 'unknown', captcha }, 105],
    [{ phone, key, captcha }, 200],
    [{ phone, key, captcha }, 105],
  ] as const;
  // The attempts run one after another, as each depends on what the previous ones did to the code.
  for (const [form, status] of attempts) assert.equal((await backend.call('/system/loginCaptcha', form)).status, status);
});

test('a new WeChat account has to be linked to a phone number before the first login', async () => {
  const authorise = () => backend.call<{ user: { loginName: string } }>('/system/we/chat/loginWeChatCallback', { code: 'new' });
  // Status 220 means that the account isn't linked yet, and `msg` then carries the ID needed for
  // linking it.
  const { status, msg: openid } = await authorise();
  assert.equal(status, 220);
  await backend.call('/system/we/chat/loginWeChatBindUser', { openid, phone: '13800001002' });
  assert.equal((await authorise()).object.user.loginName, 'inspector');
});

test('an uploaded file can be downloaded unchanged', async () => {
  const { access_token } = await backend.signIn();
  // Contains each byte value many times, so treating the upload as text anywhere would change it.
  // At 70,000 bytes it is also larger than 64 KiB and unlikely to arrive in one piece.
  const picture = Uint8Array.from({ length: 70_000 }, (_, index) => index % 256);
  const upload = (token: string) => {
    const form = new FormData();
    form.append('file', new Blob([picture], { type: 'image/jpeg' }), 'photo.jpeg');
    form.append('packageName', 'photo');
    form.append('access_token', token);
    return fetch(`${backend.origin}/system/uploadFtpFile`, { method: 'POST', body: form });
  };
  assert.equal((await upload('unknown')).status, 401);
  const { object: address } = (await (await upload(access_token)).json()) as { object: string };
  const served = await fetch(address);
  assert.equal(served.headers.get('content-type'), 'image/jpeg');
  assert.deepEqual(new Uint8Array(await served.arrayBuffer()), picture);
});

test('the live channel signs out only the given user', async () => {
  const register = async (loginName: string) => {
    const socket = new WebSocket(backend.origin.replace('http', 'ws'));
    const texts: string[] = [];
    // Attached before the connection opens, so that no message is missed.
    socket.on('message', (text) => texts.push(String(text)));
    await new Promise((resolve) => socket.once('open', resolve));
    socket.send(`reg_LOGIN_${loginName}_APP_s1`);
    // The answer shows that the registration has been handled; a sign-out sent earlier might not
    // find the user.
    await new Promise((resolve) => socket.once('message', resolve));
    return { socket, texts };
  };
  const [manager, inspector] = [await register('manager'), await register('inspector')];
  // Has to listen before the command is sent. The message could otherwise arrive first, and the
  // test would wait forever.
  const notified = new Promise((resolve) => manager.socket.once('message', resolve));
  assert.equal(await backend.control('sign-out', { loginName: 'manager' }), 1);
  await notified;
  assert.equal(manager.texts.at(-1), '240');
  assert.ok(!inspector.texts.includes('240'));
});

test('simulated failures end after the given number of requests', async () => {
  // The two failures apply in turn, one request each: first a reply that isn't JSON, then a broken
  // connection, which makes `fetch` reject. The third request is served normally.
  await backend.control('fail', { path: '/version/', status: 500, reply: 'no json', times: 1 });
  await backend.control('fail', { path: '/version/', broken: true, times: 1 });
  const ask = () => fetch(`${backend.origin}/system/version/findVersionList`, { method: 'POST' });
  assert.equal(await (await ask()).text(), 'no json');
  await assert.rejects(ask());
  assert.equal((await ask()).status, 200);
  assert.equal((await backend.call('/system/no/such/path')).http, 404);
});

test('strict mode limits the page size, repeats the last page and sends no error messages', async () => {
  await backend.signIn();
  const read = async (query: object) => {
    const { status, object } = await backend.call<{ list: unknown[]; totalCount: number } | undefined>(
      '/message/message/findMessageList',
      query,
    );
    return { status, rows: object?.list.length, total: object?.totalCount };
  };
  const { total = 0 } = await read({ pageSize: 0 });
  // With more than 40 messages, a page of 45 would exceed the limit of 20 noticeably, and page 99
  // has a last page to fall back on.
  assert.ok(total > 40);
  await backend.control('strict');
  assert.equal((await read({ pageIndex: 1, pageSize: 45 })).rows, 20);
  // The last page holds the remainder: 7 rows for 47 messages, but 20 for 60, where the remainder
  // is 0.
  assert.deepEqual(await read({ pageIndex: 99, pageSize: 20 }), { status: 200, rows: total % 20 || 20, total });
  assert.equal((await read({ pageSize: 0 })).rows, total);
  // A search without results is answered with 220 instead of an empty list.
  assert.equal((await read({ pageIndex: 1, pageSize: 15, content: 'nothing of this kind' })).status, 220);
  await backend.control('expire-tokens');
  const refused = await fetch(`${backend.origin}/message/message/findMessageList`, { method: 'POST' });
  assert.deepEqual([refused.status, await refused.text()], [401, '']);
});

test('malformed requests get an error response and do not crash the backend', async () => {
  const { port } = new URL(backend.origin);
  // The declared length of 90 bytes ends inside the file: the part's header takes 66 bytes, which
  // leaves 24 of its content and no closing boundary.
  const upload =
    'Content-Type: multipart/form-data; boundary=x\r\nContent-Length: 90\r\n\r\n--x\r\nContent-Disposition: form-data';
  // Written by hand because `fetch` wouldn't send most of them. The first two have no usable
  // address: "//" lacks a host, and "a b" isn't a valid one.
  const requests = [
    'GET // HTTP/1.1\r\nHost: x\r\n\r\n',
    'GET / HTTP/1.1\r\nHost: a b\r\n\r\n',
    'GET /files/%ff/%ff.svg HTTP/1.1\r\nHost: x\r\n\r\n',
    `GET /files/floor/${'a'.repeat(256)}.svg HTTP/1.1\r\nHost: x\r\n\r\n`,
    'POST /control/raise HTTP/1.1\r\nHost: x\r\nContent-Length: 4\r\n\r\nnull',
    'POST /system/uploadFtpFile HTTP/1.1\r\nHost: x\r\nContent-Type: multipart/form-data\r\nContent-Length: 0\r\n\r\n',
    `POST /system/uploadFtpFile HTTP/1.1\r\nHost: x\r\n${upload}; name="file"; filename="a"\r\n\r\n${'a'.repeat(90)}`,
    'GET / HTTP/1.1\r\nHost: x\r\nConnection: Upgrade\r\nUpgrade: websocket\r\nSec-WebSocket-Key: x\r\n\r\n',
    'no request\r\n\r\n',
  ];
  for (const request of requests) {
    const socket = connect(Number(port), '127.0.0.1');
    socket.end(request);
    // Reads until the server closes the connection, so a request that is left hanging would stall
    // the test here.
    assert.match(await text(socket), /^HTTP\/1.1 [45]/, request);
  }
  assert.equal((await backend.call('/system/version/findVersionList')).status, 200);
});

test('web pages cannot use the control commands', async () => {
  const reset = (init: RequestInit) => fetch(`${backend.origin}/control/reset`, init).then(({ status }) => status);
  // Even the backend's own origin is refused: what counts is that a browser sent the header at
  // all.
  const origins = ['https://example.com', 'null', backend.origin];
  const asked = origins.map((origin) => reset({ method: 'POST', headers: { origin } }));
  // Without an `Origin` header, GET is still refused; only the plain POST gets through.
  assert.deepEqual(await Promise.all([...asked, reset({}), reset({ method: 'POST' })]), [403, 403, 403, 403, 200]);
});
