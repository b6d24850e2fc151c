/*
 * Finds the service modules in a folder, turns their route keys into patterns, and hands back two
 * lookups, one for requests and one for sockets. Paths are compiled once; afterwards a lookup goes
 * through the routes from exact to loose and takes the first that fits, or undefined.
 */
import { readdir } from 'node:fs/promises';
import type { Handler, Service } from './service';

interface Route<Target> {
  method: string;
  pattern: RegExp;
  target: Target;
  /** How many parts of the path may be anything; the most exact route answers. */
  looseness: number;
}

export interface Match<Target> {
  target: Target;
  params: Record<string, string>;
}

function compile<Target>(method: string, path: string, target: Target): Route<Target> {
  // "/a/:id/b" becomes `^/a/(?<id>[^/]+)/b$`. Names become regex groups, so a path can't use one
  // twice, and "*" stands for a whole part called `rest`.
  const source = path
    .split('/')
    .map((part) => {
      if (part === '*') return '(?<rest>.*)';
      return part.startsWith(':') ? `(?<${part.slice(1)}>[^/]+)` : part.replace(/[.+()]/g, '\\$&');
    })
    .join('/');
  // Each ":" counts 1 and a final "*" 100, so a catch-all comes after routes that merely have
  // parameters.
  const looseness = (path.match(/:/g)?.length ?? 0) + (path.endsWith('*') ? 100 : 0);
  return { method, pattern: new RegExp(`^${source}$`), target, looseness };
}

function decode(text: string): string {
  try {
    // Throws on a broken escape such as "%E0"; the raw text is then used.
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

function finder<Target>(routes: Route<Target>[]) {
  routes.sort((a, b) => a.looseness - b.looseness);
  return (method: string, path: string): Match<Target> | undefined => {
    for (const route of routes) {
      const found = route.method === method ? route.pattern.exec(path) : null;
      if (!found) continue;
      const params = Object.entries(found.groups ?? {}).map(([name, value]) => [name, decode(value)]);
      return { target: route.target, params: Object.fromEntries(params) };
    }
    return undefined;
  };
}

/** Every file below services/ is a service of its own; nobody has to be told of a new one. */
export async function loadServices(): Promise<Service[]> {
  const folder = new URL('./services/', import.meta.url);
  // Names with a second dot, like "a.test.ts", are passed over. Sorting fixes the order among
  // equally loose routes, because the later sort is stable.
  const files = (await readdir(folder, { recursive: true }))
    .filter((name) => /^[^.]+\.ts$/.test(name))
    .sort();
  const modules = await Promise.all(
    files.map((name) => import(new URL(name, folder).href) as Promise<{ service?: Service }>),
  );
  return modules.flatMap(({ service }) => service ?? []);
}

export function routeServices(services: Service[]) {
  const handlers = services.flatMap(({ routes }) =>
    Object.entries(routes).map(([key, handler]) => {
      const [method, path] = key.split(' ');
      return compile<Handler>(method, path, handler);
    }),
  );
  // A socket opens with a GET request, hence the method.
  const sockets = services.flatMap((service) =>
    Object.entries(service.sockets ?? {}).map(([path, open]) => compile('GET', path, open)),
  );
  return { findHandler: finder(handlers), findSocket: finder(sockets) };
}
