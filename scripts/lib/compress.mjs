// Compresses what browsers load of a build, once and beside it, so that whoever serves it doesn't have to.
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';

/** The page isn't among them: the service still writes into it. */
const COMPRESSIBLE = /\.(js|json|css|svg|ttf|wasm)$/;
/** The best takes ten times as long and saves two percent more. */
const BROTLI = { params: { [constants.BROTLI_PARAM_QUALITY]: 6 } };

export async function compressFiles(folder) {
  const names = readdirSync(folder, { recursive: true }).filter((name) => COMPRESSIBLE.test(name));
  await Promise.all(
    names.map(async (name) => {
      const path = join(folder, name);
      const bytes = readFileSync(path);
      writeFileSync(`${path}.br`, await promisify(brotliCompress)(bytes, BROTLI));
      writeFileSync(`${path}.gz`, await promisify(gzip)(bytes));
    }),
  );
}
