/*
 * Serves everything the app talks to from one port: service calls, settings, uploaded files, map
 * tiles, a label page and the live channel, along with control commands for tests. Requests enter
 * through `handle`, which picks a branch by path. Calls of the app pass the simulated failures
 * first, then `serve` finds the route, `read` builds the call and `answer` checks the token and
 * runs the handler. They all work on one `Site`, which a reset replaces, so code should take it
 * from the backend for each request instead of keeping it.
 */
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { controls, Failures, isLocalRequest } from './control';
import { Files } from './files';
import { labelsPage } from './labels';
import { LiveChannel } from './live';
import { drawTile } from './pictures/street-map';
import { findRoute, type Call, type FoundRoute, type OpenCall, type Reply } from './routes';
import { services } from './services';
import { Sessions } from './sessions';
import { Site } from './site/site';
import { clockScript, setClock } from './site/time';
import { updateWorkOrders } from './site/work-orders';
import { answerStrictly } from './strictness';
import { decode, readText } from './wire';

/**
 * Only the exact value "1" turns strict mode on. It is read once and also applies after a reset.
 */
const startsStrict = process.env['BACKEND_STRICT'] === '1';

interface Options {
  /** 0 selects a free port. */
  port?: number;
  /**
   * The default accepts connections from the same machine only.
   */
  host?: string;
  log?: (line: string) => void;
  /** Initial time of the backend's clock, also after a reset; by default the current time. */
  clock?: string;
}

export async function startBackend({ port = 0, host = '127.0.0.1', log = console.log, clock }: Options = {}): Promise<{
  port: number;
  close(): Promise<void>;
}> {
  const backend = new Backend(log, clock);
  // Settles with whichever comes first. Without the error listener, a port in use would raise an
  // unhandled event instead of rejecting the promise.
  await new Promise<void>((resolve, reject) => {
    backend.http.once('error', reject);
    backend.http.listen(port, host, resolve);
  });
  // The address is only known once the server listens, and it holds the real port if 0 was
  // requested.
  return { port: (backend.http.address() as AddressInfo).port, close: () => backend.close() };
}

/**
 * Control commands receive this object and work on its public fields. `http` has to be declared
 * before `live`, which attaches to it, since fields are initialised in order.
 */
export class Backend {
  readonly http = createServer((request, response) => void this.handle(request, response));
  readonly live = new LiveChannel(this.http);
  readonly sessions = new Sessions();
  readonly failures = new Failures();
  site: Site;
  strict = startsStrict;
  private readonly files = new Files();

  constructor(
    private readonly log: (line: string) => void,
    private readonly clock?: string,
  ) {
    // The clock is set before the site is built, here and in `reset`, so that anything the site
    // dates on creation uses the chosen time.
    setClock(clock);
    this.site = new Site();
    // Otherwise, the server might close an idle connection just as a client sends its next request.
    this.http.keepAliveTimeout = 0;
  }

  /**
   * Discards the site's data, pending failures and live connections, and returns to the initial
   * strictness. Sessions and stored files stay as they are; the user of a token is looked up in
   * the new site from then on.
   */
  reset(clock = this.clock): void {
    setClock(clock);
    this.site = new Site();
    this.failures.clear();
    this.live.cut();
    this.strict = startsStrict;
  }

  /**
   * `http.close` only calls back once all connections have ended. `closeAllConnections` doesn't
   * cover those that were upgraded to WebSockets, so the live channel is closed separately.
   */
  close(): Promise<void> {
    this.live.close();
    this.http.closeAllConnections();
    return new Promise((resolve) => this.http.close(() => resolve()));
  }

  private async handle(request: IncomingMessage, response: ServerResponse): Promise<void> {
    // Set before any branch, so error replies carry it too and web pages can read them.
    response.setHeader('Access-Control-Allow-Origin', '*');
    const target = [request.url ?? '/', `http://${request.headers.host ?? 'backend'}`] as const;
    // `new URL` would throw on such input, and this part lies outside the `try` block.
    if (!URL.canParse(...target)) return sendReply(response, 400, { status: 400 });
    const address = new URL(...target);
    const { pathname } = address;
    try {
      // Failures are consulted last and only for calls of the app, so a test can still send
      // control commands while they are active. `failures.answer` returns true if it has dealt
      // with the request itself.
      if (request.method === 'OPTIONS') this.answerPreflight(request, response);
      else if (pathname === '/settings.js') send(response, 200, 'text/javascript', clockScript() + settings(request));
      else if (pathname === '/labels') send(response, 200, 'text/html', labelsPage(this.site, address));
      else if (pathname.startsWith('/files/')) this.sendFile(response, pathname.slice('/files/'.length));
      else if (pathname.startsWith('/tiles/')) this.sendTile(response, pathname.slice('/tiles/'.length).replace('.svg', ''));
      else if (pathname.startsWith('/control/')) await this.control(request, response, pathname.slice('/control/'.length));
      else if (!(await this.failures.answer(pathname, response))) await this.serve(request, response, pathname);
    } catch (error) {
      this.log(`${pathname}: ${error instanceof Error ? error.stack : error}`);
      // `JSON.parse` throws a `SyntaxError` for a malformed body, which is the client's mistake;
      // other errors count as the server's.
      const status = error instanceof SyntaxError ? 400 : 500;
      // A reply that has already begun can't get a second status and header, so the error is only
      // logged.
      if (!response.headersSent)
        sendReply(response, status, { status, msg: status === 400 ? '请求格式不正确' : '服务器内部错误' });
    }
  }

  private answerPreflight(request: IncomingMessage, response: ServerResponse): void {
    // Allows whatever headers the browser asks for and lets it remember the answer for 600
    // seconds.
    response.writeHead(204, {
      'Access-Control-Allow-Methods': 'GET, POST',
      'Access-Control-Allow-Headers': request.headers['access-control-request-headers'] ?? '',
      'Access-Control-Max-Age': '600',
    });
    response.end();
  }

  private sendFile(response: ServerResponse, path: string): void {
    const file = this.files.read(path);
    if (file) send(response, 200, file.type, file.data);
    else sendReply(response, 404, { status: 404 });
  }

  private sendTile(response: ServerResponse, name: string): void {
    const tile = drawTile(this.site, name);
    if (tile) send(response, 200, 'image/svg+xml', tile);
    else sendReply(response, 404, { status: 404 });
  }

  private async control(request: IncomingMessage, response: ServerResponse, order: string): Promise<void> {
    // Checked before the command is looked up or the body is read, so a refused request has no
    // effect.
    if (!isLocalRequest(request)) return sendReply(response, 403, { status: 403 });
    // `hasOwn` ignores inherited names: "/control/toString" gives 404 instead of calling a method
    // of `Object`.
    const run = Object.hasOwn(controls, order) ? controls[order] : undefined;
    if (!run) return sendReply(response, 404, { status: 404 });
    // Commands without arguments can be sent with an empty body.
    const result = run(this, JSON.parse((await readText(request)) || '{}'));
    sendReply(response, 200, { status: 200, object: result });
  }

  /** Handles a request of the app: finds the route, checks the token and sends the reply. */
  private async serve(request: IncomingMessage, response: ServerResponse, pathname: string): Promise<void> {
    // Splits "/task/task/findMyTaskList/11" into the service "task" and the path
    // "/task/findMyTaskList/11". If nothing matches, both stay undefined and the request ends with
    // 404.
    const [, service, path] = /^\/(\w+)(\/.*)$/.exec(pathname) ?? [];
    const found = Object.hasOwn(services, service ?? '') ? findRoute(services[service], request.method ?? '', path) : undefined;
    if (!found) {
      this.log(`No route for ${request.method} ${pathname}`);
      return sendReply(response, 404, { status: 404, msg: `没有这个接口：${pathname}` });
    }
    // Work orders depend on the clock, and no timer here updates them. Doing it before the handler
    // runs lets it see the state for the current time.
    updateWorkOrders(this.site);
    // File URLs are built with the host that the client used, so they also work for a phone that
    // reaches the backend by another name.
    const origin = `http://${request.headers.host}`;
    const call = await this.read(request, found, origin);
    const reply = await this.answer(found, call);
    // Errors reported by a handler still have HTTP status 200; its own `status` replaces the 200
    // in the body. Only a call without a valid token gets 401, in strict mode with no body.
    if (reply) sendReply(response, 200, { status: 200, ...reply }, origin);
    else if (this.strict) response.writeHead(401).end();
    else sendReply(response, 401, { status: 603, msg: '登录已过期' });
  }

  private async read(request: IncomingMessage, { tail }: FoundRoute, origin: string): Promise<OpenCall> {
    const { searchParams } = new URL(request.url ?? '/', origin);
    const decoded = await decode(request, searchParams);
    const { projectId } = decoded.body as { projectId?: unknown };
    // The end of the path takes precedence for `projectId`: "11" gives 11, while a scanned code
    // that isn't a number falls back to the body and then to 0.
    return {
      ...decoded,
      tail,
      projectId: Number(tail) || Number(projectId) || 0,
      site: this.site,
      sessions: this.sessions,
      live: this.live,
      log: this.log,
      storeFile: (folder, file) => `${origin}/files/${this.files.store(folder, file)}`,
    };
  }

  /**
   * Returns undefined if the route needs a user and the token doesn't lead to one; `serve` turns
   * that into 401.
   */
  private async answer({ route }: FoundRoute, call: OpenCall): Promise<Reply | undefined> {
    const user = this.site.users.get(this.sessions.userOf(call.token));
    if (!user && !('open' in route)) return undefined;
    // Takes the body as a parameter so that strict mode can run the handler with a different one
    // from what was sent.
    const ask = async (body: unknown) =>
      'open' in route ? route.open({ ...call, body } as OpenCall<never>) : route({ ...call, user, body } as Call<never>);
    return this.strict ? answerStrictly(call.body, ask) : ask(call.body);
  }
}

/** Generates `settings.js` with this backend's URLs, using the host name from the request. */
function settings(request: IncomingMessage): string {
  const { host } = request.headers;
  // The names equal the first path segment that `serve` expects, so 3 becomes `baseUrl3` with the
  // address of "/device". Renaming a service means changing it here as well.
  const keys = {
    1: 'system',
    2: 'project',
    3: 'device',
    4: 'task',
    5: 'fault',
    6: 'iot',
    7: 'report',
    8: 'message',
    99: 'other',
  };
  const urls = Object.entries(keys).map(([number, service]) => [`baseUrl${number}`, `http://${host}/${service}`]);
  const others = {
    baseUrl7100: `ws://${host}`,
    mapTiles: `http://${host}/tiles/{z}/{x}/{y}.svg`,
    weatherUrl: `http://${host}/report/weather`,
  };
  return `window.qorvane = ${JSON.stringify({ ...Object.fromEntries(urls), ...others }, null, 2)};\n`;
}

/** File URLs are stored as "{files}/…" and completed here. */
function sendReply(response: ServerResponse, status: number, reply: Reply, origin = ''): void {
  // Replaced in the finished JSON, which reaches URLs at any depth of the reply. Without an origin
  // they become paths that start with "/files".
  send(response, status, 'application/json', JSON.stringify(reply).replaceAll('{files}', `${origin}/files`));
}

function send(response: ServerResponse, status: number, type: string, content: string | Buffer): void {
  const charset = typeof content === 'string' ? '; charset=utf-8' : '';
  // The length counts bytes: a character such as "晴" takes three in UTF-8, and counting characters
  // would cut the reply short.
  response.writeHead(status, { 'Content-Type': type + charset, 'Content-Length': Buffer.byteLength(content) });
  response.end(content);
}
