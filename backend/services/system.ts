/*
 * Handles signing in and out, changes to accounts, and small general endpoints for information
 * entries, app versions, feedback and uploads. Password, SMS code and WeChat differ only in how
 * they find the user; each way ends in `signedIn`, which starts the session and builds the reply.
 * SMS codes take two requests: `sendCaptcha` returns a key, and a later request brings key and
 * code to `captchaError`. Handlers inside `open` get an `OpenCall` and find the user themselves,
 * while the others read `user` from the call.
 */
import { needs, open, paged, pick, type Call, type OpenCall, type Paging, type Reply, type Routes } from '../routes';
import type { Info } from '../site/content';
import type { User } from '../site/people';
import { projectFields } from './project';

/**
 * In milliseconds, to convert `tokenMinutes`.
 */
const minute = 60_000;
const userFields = 'id loginName socketId themeImgUrl userName phone headPortrait';
const infoFields = 'id parentId typeCode infoName title content keyword appVersion thumbnail';

function signedIn({ site, sessions }: OpenCall, user: User): Reply {
  // An account has the same ID as its user, and every user is expected to have one.
  const account = site.accounts.get(user.id)!;
  const tokens = sessions.signIn(user.id, account.tokenMinutes * minute);
  // The project set in the account comes first, then that of the user's first membership. With
  // neither, the reply has no project.
  const projectId = account.projectId ?? site.members.where({ userId: user.id })[0]?.projectId;
  const current = site.projects.get(projectId);
  return { object: { ...tokens, user: pick(user, userFields), project: current && pick(current, projectFields) } };
}

function sendCaptcha({ sessions, log, body: { phone } }: OpenCall<{ phone: string }>): Reply {
  // Accepts a 1 followed by exactly ten digits; a country code or spaces are refused.
  if (!/^1\d{10}$/.test(phone)) return { status: 500, msg: '手机号码不正确' };
  const { key, code } = sessions.sendCaptcha(phone);
  // The code goes to the log only. The reply holds just the key, which must come back together
  // with the code.
  log(`短信验证码 ${phone}: ${code}`);
  return { object: key };
}

type CaptchaForm = { phone: string; key?: string; captcha?: string };

/**
 * Keyed by the statuses other than 200 that `checkCaptcha` gives.
 */
const captchaMessages = { 105: '验证码不对', 107: '手机号码不一致' };

/** Returns an error reply if the SMS code is wrong. */
function captchaError({ sessions }: OpenCall, form: CaptchaForm): Reply | undefined {
  // Success becomes undefined, so callers can go on with `??` or a plain `if`.
  const status = sessions.checkCaptcha(form);
  return status === 200 ? undefined : { status, msg: captchaMessages[status] };
}

type InfoQuery = Paging & Partial<Info>;

export const system: Routes = {
  '/login': open(
    needs('loginName password loginType', (call: OpenCall<{ loginName: string; password: string }>) => {
      const { loginName, password } = call.body;
      // The field `loginName` may hold either the login name or the phone number.
      const user = call.site.users.all.find((known) => known.loginName === loginName || known.phone === loginName);
      // An unknown user and a wrong password get the same reply.
      if (!user || call.site.accounts.get(user.id)!.password !== password) return { status: 500, msg: '用户名或密码错误' };
      return signedIn(call, user);
    }),
  ),

  '/loginSendCaptcha': open((call: OpenCall<{ phone: string }>) => {
    // Only registered numbers get a code for signing in. `modifyUserSendCaptcha` skips this test,
    // because a number that a user wants to change to is not registered yet.
    if (!call.site.users.all.some(({ phone }) => phone === call.body.phone)) return { status: 500, msg: '该手机号未注册' };
    return sendCaptcha(call);
  }),

  '/loginCaptcha': open((call: OpenCall<CaptchaForm>) => {
    // The code is checked first; the user is looked up only if `refused` is undefined.
    const refused = captchaError(call, call.body);
    return (
      refused ??
      signedIn(
        call,
        call.site.users.all.find(({ phone }) => phone === call.body.phone)!,
      )
    );
  }),

  // The code identifies the WeChat account. Real codes are different each time.
  '/we/chat/loginWeChatCallback': open((call: OpenCall<{ code: string }>) => {
    const openid = `openid-${call.body.code}`;
    const account = call.site.accounts.all.find((known) => known.openid === openid);
    // If no account has this openid, it is returned as the message, since `loginWeChatBindUser`
    // needs it along with a phone number.
    return account ? signedIn(call, call.site.users.get(account.id)!) : { status: 220, msg: openid };
  }),

  '/we/chat/loginWeChatBindUser': open((call: OpenCall<{ openid: string; phone: string }>) => {
    const { openid, phone } = call.body;
    const user = call.site.users.all.find((known) => known.phone === phone);
    if (!user || !openid) return { status: 500, msg: '该手机号未注册' };
    // Stored with the account, so the next callback with this openid signs in without binding.
    call.site.accounts.change(user.id, { openid });
    return signedIn(call, user);
  }),

  '/loginUpQrCodeLoginInfo': ({ user, log }) => {
    log(`${user.userName} 在电脑端登录`);
    return {};
  },

  '/accessRefresh': open(({ sessions, body }: OpenCall<{ accessToRefresh: string }>) => {
    const access_token = sessions.renew(body.accessToRefresh);
    return access_token ? { object: { access_token } } : { status: 600, msg: '登录已失效，请重新登录' };
  }),

  '/userLogout': needs('loginName', ({ sessions, token }) => {
    sessions.signOut(token);
    return {};
  }),

  '/cloud/init/findCloudInitList': open(({ site, body }: OpenCall<InfoQuery>) => {
    const { id, typeCode, infoName, parentId } = body;
    const found = site.infos.where({ id, typeCode, infoName, parentId });
    return paged(found, body, (info) => pick(info, infoFields));
  }),

  '/cloud/init/findCloudInitChildList': open(({ site, body }: OpenCall<InfoQuery>) => {
    const parents = site.infos.where({ typeCode: body.typeCode }).map(({ id }) => id);
    // A list as a condition matches any of its values, so this finds the children of all parents
    // at once. Without parents the answer is an empty list and no search is made.
    const children = parents.length ? site.infos.where({ parentId: parents }) : [];
    return { listObj: children.map((info) => pick(info, infoFields)) };
  }),

  '/version/findVersionList': open(({ site }) => ({
    listObj: site.versions.all
      .sort((one, other) => other.createTime.localeCompare(one.createTime))
      .map((version) => pick(version, 'type versionNum updateContent')),
  })),

  '/user/getUser': ({ site, body: { loginName, phone } }: Call<Partial<User>>) => {
    // With neither value there would be no condition left, and the first user in the table would
    // be returned; hence the test before the search.
    const obj = loginName || phone ? site.users.where({ loginName, phone })[0] : undefined;
    return obj ? { obj: pick(obj, userFields) } : { status: 500, msg: '用户不存在' };
  },

  '/user/modifyUser': needs(
    (body) => ('themeImgUrl' in body ? 'id' : 'id userName'),
    ({ site, user, body }: Call<Partial<User>>) => {
      // Fields left out of the body keep their current values. The user to change is the signed-in
      // one, not the `id` of the body.
      const { userName = user.userName, headPortrait = user.headPortrait, themeImgUrl = user.themeImgUrl } = body;
      return { obj: site.users.change(user.id, { userName, headPortrait, themeImgUrl }) };
    },
  ),

  '/user/modifyUserSendCaptcha': open(sendCaptcha),

  '/user/modifyUserPhone': needs('id phone captcha', (call: Call<CaptchaForm>) => {
    const { site, user, body } = call;
    // Checked against `body.phone`, the new number, so the code must have been sent there and not
    // to the old one.
    const refused = captchaError(call, body);
    if (refused) return refused;
    if (site.users.where({ phone: body.phone }).length) return { status: 500, msg: '该手机号已被使用' };
    site.users.change(user.id, { phone: body.phone });
    return {};
  }),

  '/user/modifyUserPassword': open(
    needs('password captcha', (call: OpenCall<{ id?: number; phone?: string; password: string; captcha: string }>) => {
      const { site, body } = call;
      // An ID takes precedence over a phone number.
      const user = body.id ? site.users.get(body.id) : site.users.all.find(({ phone }) => phone === body.phone);
      if (!user) return { status: 500, msg: '用户不存在' };
      // The phone of the user found replaces the one in the body, so the code must belong to that
      // user's own number.
      const refused = captchaError(call, { ...body, phone: user.phone });
      if (refused) return refused;
      site.accounts.change(user.id, { password: body.password });
      return {};
    }),
  ),

  '/feedback/saveFeedback': needs('content', ({ site, user, body }: Call<{ content: string }>) => {
    // `userId` stands after the spread, so a value in the body cannot replace it.
    site.feedback.add({ ...body, userId: user.id });
    return {};
  }),

  '/uploadFtpFile': ({ upload, storeFile }) => {
    // `?? {}` lets the destructuring work without an upload. A missing package name, a missing
    // file and an empty file are all refused alike.
    const { packageName } = upload?.fields ?? {};
    if (!packageName || !upload?.file?.data.length) return { status: 500, msg: '没有收到文件' };
    return { object: storeFile(packageName, upload.file) };
  },
};
