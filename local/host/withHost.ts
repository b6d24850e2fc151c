import { fileURLToPath } from 'node:url';
import { build } from 'esbuild';
import { readPhone } from '../world';

let script: Promise<string> | undefined;

async function buildScript(): Promise<string> {
  const entryPoints = [fileURLToPath(new URL('./main.ts', import.meta.url))];
  const { outputFiles } = await build({
    entryPoints,
    bundle: true,
    write: false,
    format: 'iife',
    charset: 'utf8',
  });
  return outputFiles[0].text;
}

/** Puts the stand-in host, and the phone as it stands now, in front of everything else on the page. */
export async function withHost(html: string, query: URLSearchParams): Promise<string> {
  if (query.get('host') === 'none') return html;
  script ??= buildScript();
  const phone = JSON.stringify(readPhone()).replaceAll('<', '\\u003c');
  const element = `<script>window.__localPhone=${phone};\n${await script}</script>`;
  return html.replace(/<head[^>]*>/i, (head) => head + element);
}
