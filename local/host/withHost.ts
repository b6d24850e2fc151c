import { readPhone } from '../world';
import { buildScript } from './buildScript';

/** Puts the stand-in host, and the phone as it stands now, in front of everything else on the page. */
export async function withHost(html: string, query: URLSearchParams, name: string): Promise<string> {
  if (query.get('host') === 'none') return html;
  const script = await buildScript(name);
  const phone = JSON.stringify(readPhone()).replaceAll('<', '\\u003c');
  const element = `<script>window.__localPhone=${phone};\n${script}</script>`;
  return html.replace(/<head[^>]*>/i, (head) => head + element);
}
