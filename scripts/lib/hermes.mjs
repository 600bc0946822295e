// Compiles a script for Hermes, the phone's own JavaScript engine, and so proves that it can be.
import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';
import { capture } from './tasks.mjs';

const COMPILERS = {
  darwin: 'osx-bin/hermesc',
  linux: 'linux64-bin/hermesc',
  win32: 'win64-bin/hermesc.exe',
};

export const compiledName = (script) => `${script}.hbc`;

/** Errors will name lines. A release build is optimized more, which takes five times as long. */
export function compileForHermes(script) {
  const folder = dirname(createRequire(import.meta.url).resolve('hermes-compiler/package.json'));
  const compiler = join(folder, 'hermesc', COMPILERS[process.platform] ?? COMPILERS.linux);
  const options = ['-emit-binary', '-Og', '-g', '-w', '-Xes6-block-scoping'];
  return capture(compiler, [...options, '-out', compiledName(script), script]);
}
