// Configuration for `ng serve`: `settings.js` comes from the development backend and contains its URLs.
const port = process.env.BACKEND_PORT;

/** @param {import('node:http').IncomingMessage} request */
const backendHost = (request) => `${request.headers.host?.replace(/:\d+$/, '')}:${port}`;

export default {
  '/settings.js': {
    target: `http://127.0.0.1:${port}`,
    /** @param {import('node:events').EventEmitter} proxy */
    configure: (proxy) => proxy.on('proxyReq', (outgoing, request) => outgoing.setHeader('host', backendHost(request))),
  },
};
