/*
 * Bundles a TypeScript file of this folder, with its imports, into one self-running script held in
 * memory.
 */
import { fileURLToPath } from 'node:url';
import { build } from 'esbuild';

const scripts = new Map<string, Promise<string>>();

async function bundle(name: string): Promise<string> {
  const { outputFiles } = await build({
    entryPoints: [fileURLToPath(new URL(`./${name}.ts`, import.meta.url))],
    bundle: true,
    write: false,
    format: 'iife',
    charset: 'utf8',
  });
  return outputFiles[0].text;
}

/** A file beside this one as a script for the page. */
export function buildScript(name: string): Promise<string> {
  // The promise is kept, not the text, so calls during a build share it.
  const script = scripts.get(name) ?? bundle(name);
  scripts.set(name, script);
  return script;
}
