// The modules of the app's build by name: the bundle itself knows them only by number.
import { readFileSync } from 'node:fs';
import { SourceMap, type SourceMapping } from 'node:module';
import { androidScript } from '../../../scripts/lib/bundles.mjs';

interface BundledModule {
  /** Its path in the project. */
  name: string;
  /** The numbers of the modules that it imports, at once or later. */
  imports: number[];
}

const BEGIN = '__d(';
const END = /^\},\s*(\d+),\s*\[([\d,\s]*)\]\);$/;

export function bundledModules(): Map<number, BundledModule> {
  const script = androidScript();
  const map = new SourceMap(JSON.parse(readFileSync(`${script}.map`, 'utf8')));
  const modules = new Map<number, BundledModule>();
  let source: string | undefined;
  for (const [index, line] of readFileSync(script, 'utf8').split('\n').entries()) {
    if (line.startsWith(BEGIN)) source = undefined;
    const { generatedLine, originalSource } = map.findEntry(index, line.length) as Partial<SourceMapping>;
    if (generatedLine === index) source ??= originalSource;
    // One that only has types has no source.
    const [, number, imports = ''] = END.exec(line) ?? [];
    const [, name] = /^\/([^?]+)/.exec(source ?? '') ?? [];
    if (number && name) modules.set(Number(number), { name, imports: imports.split(',').map(Number) });
  }
  return modules;
}
