// `ng serve` takes the addresses of the backend from the development backend, like every other server of the app.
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
