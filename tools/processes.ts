import { spawn, type ChildProcess, type StdioOptions } from 'node:child_process';
import { join } from 'node:path';

export const root = join(import.meta.dirname, '..');

const running = new Set<ChildProcess>();

/** Ends a process and its child processes, which are in the same process group. */
function end(child: ChildProcess) {
  try {
    if (child.pid) process.kill(-child.pid, 'SIGKILL');
  } catch {
    child.kill('SIGKILL');
  }
}

process.on('exit', () => running.forEach(end));
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) process.on(signal, () => process.exit(1));

/** Starts a program from `node_modules` or PATH. It is ended together with this process. */
export function start(command: string, args: string[], stdio: StdioOptions = 'inherit', env: NodeJS.ProcessEnv = {}, cwd = root) {
  const path = `${join(root, 'node_modules', '.bin')}:${process.env.PATH}`;
  const child = spawn(command, args, { cwd, detached: true, stdio, env: { ...process.env, PATH: path, ...env } });
  running.add(child);
  child.once('exit', () => running.delete(child));
  return child;
}

export interface Outcome {
  ok: boolean;
  output: string;
}

/** Runs a program and returns its output. */
export function run(command: string, args: string[], env?: NodeJS.ProcessEnv, cwd?: string): Promise<Outcome> {
  const child = start(command, args, ['ignore', 'pipe', 'pipe'], env, cwd);
  let output = '';
  const add = (text: Buffer) => (output += text.toString());
  child.stdout?.on('data', add);
  child.stderr?.on('data', add);
  return new Promise((resolve) => {
    child.once('error', (error) => resolve({ ok: false, output: error.message }));
    child.once('close', (code) => resolve({ ok: code === 0, output }));
  });
}
