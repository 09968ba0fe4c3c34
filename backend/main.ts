/*
 * Starts the backend with port and host from the environment, then prints the port it returned and
 * the accounts for signing in.
 */
import { startBackend } from './server';
import { accounts, firstPassword } from './site/people';

const { port } = await startBackend({ port: Number(process.env['PORT'] ?? 8100), host: process.env['HOST'] ?? '127.0.0.1' });

console.log(`Backend: http://localhost:${port}\n\n密码均为 ${firstPassword}；短信验证码发送时显示在这里。`);
for (const { loginName, phone, note } of accounts) console.log(`  ${loginName.padEnd(10)} ${phone}  ${note}`);
