/*
 * Runs the project's checks and tests, either the one step named on the command line or all of
 * them. Each step yields an Outcome; runStep prints its result, reads the numbers of tests from
 * its output and adds them to the shared total. The summary follows when the steps are done, and
 * the exit code is 0 only if they succeeded.
 */
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { stripVTControlCharacters } from 'node:util';
import { build } from './build';
import { root, run, type Outcome } from './processes';
import { initialDownload, limit } from './size';

/**
 * Joins the outputs in the order of the arguments, whichever program ends first.
 */
const all = (...runs: Promise<Outcome>[]) =>
  Promise.all(runs).then((outcomes) => ({
    ok: outcomes.every(({ ok }) => ok),
    output: outcomes.map(({ output }) => output).join(''),
  }));

async function buildWithinLimit(): Promise<Outcome> {
  try {
    const size = initialDownload(await build('production'));
    // The size is already rounded to whole kB, so 235,499 bytes still pass and 235,500 fail.
    return { ok: size <= limit, output: `The initial download is ${size} kB compressed; the limit is ${limit} kB.` };
  } catch (error) {
    return { ok: false, output: String(error) };
  }
}

/** Runs the tests of the backend and the tools. */
async function testBackend(part = ''): Promise<Outcome> {
  const files = ['backend', 'tools'].flatMap((folder) =>
    readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' }).map((file) => join(folder, file)),
  );
  // The part is compared with the path including its folder, so "tools/" selects the tests of the
  // tools.
  const specs = files.filter((file) => file.endsWith('.spec.ts') && file.includes(part));
  // Without file names, node --test would search for test files itself.
  if (!specs.length) return { ok: false, output: `No test files match "${part}"` };
  return run('node', ['--import', 'tsx', '--test', '--test-reporter', 'spec', ...specs]);
}

interface Step {
  run: (part?: string) => Promise<Outcome>;
  passed?: RegExp;
  failed?: RegExp;
  /** Matches the names of tests that passed only on the second attempt. */
  repeated?: RegExp;
}

/**
 * The patterns are applied to the whole output, and the first group of passed and failed is the
 * count. Steps without patterns add nothing to the total. For e2e, repeated takes the lines
 * indented by four spaces that follow a line such as "  2 flaky".
 */
const steps: Record<string, Step> = {
  lint: { run: () => run('eslint', ['--cache', '--cache-location', '.angular/eslint', '--max-warnings', '0', '.']) },
  format: { run: () => run('prettier', ['--check', '--log-level', 'warn', '.']) },
  types: {
    run: () => all(run('tsc', ['--noEmit', '-p', 'tsconfig.spec.json']), run('tsc', ['--noEmit', '-p', 'tsconfig.node.json'])),
  },
  build: { run: buildWithinLimit },
  unit: {
    run: (part) => run('ng', ['test', '--no-watch', ...(part ? ['--include', `src/**/*${part}*.spec.ts`] : [])]),
    passed: /^ *Tests .*?(\d+) passed/m,
    failed: /^ *Tests .*?(\d+) failed/m,
  },
  backend: { run: testBackend, passed: /^ℹ pass (\d+)/m, failed: /^ℹ fail (\d+)/m },
  e2e: {
    run: (part) => run('playwright', ['test', ...(part ? [`e2e/[^/]*${part}`] : [])]),
    passed: /^ +(\d+) passed/m,
    failed: /^ +(\d+) failed/m,
    repeated: /(?<=^ +\d+ flaky\n)(?: {4}.*\n)+/m,
  },
};

const [chosen, part] = process.argv.slice(3);
// With hasOwn, inherited names such as "toString" don't count as steps.
if (chosen && !Object.hasOwn(steps, chosen)) {
  console.error(`npm test -- [${Object.keys(steps).join(' | ')}] [part of a file's name]`);
  process.exit(1);
}

const total = { passed: 0, failed: 0, repeated: '' };

async function runStep(name: string): Promise<boolean> {
  const started = Date.now();
  const { run, passed, failed, repeated } = steps[name];
  const { ok, output } = await run(part);
  // Colour codes could stand where the patterns expect spaces or digits. The printed output keeps
  // them.
  const text = stripVTControlCharacters(output);
  console.log(`${ok ? '✓' : '✗'} ${name} (${((Date.now() - started) / 1000).toFixed(1)} s)`);
  // In a full run, only failed steps show their output.
  if (!ok || chosen) console.log(output);
  total.passed += Number(passed?.exec(text)?.[1] ?? 0);
  total.failed += Number(failed?.exec(text)?.[1] ?? 0);
  total.repeated += repeated?.exec(text)?.[0] ?? '';
  return ok;
}

/** Browser tests need the build. Everything else runs at the same time. */
async function runAllSteps(): Promise<boolean> {
  const { build: _build, e2e: _e2e, ...others } = steps;
  // If the build fails, the browser tests are skipped and the result is false.
  const builtAndTried = runStep('build').then(async (built) => built && (await runStep('e2e')));
  const results = await Promise.all([builtAndTried, ...Object.keys(others).map(runStep)]);
  return results.every(Boolean);
}

const ok = await (chosen ? runStep(chosen) : runAllSteps());
console.log(`\n${total.passed} passed, ${total.failed} failed`);
if (total.repeated) console.log(`\nPassed only on the second attempt:\n${total.repeated}`);
// Waits until the output has been written, which takes a moment if it goes to a pipe.
process.stdout.write('', () => process.exit(ok ? 0 : 1));
