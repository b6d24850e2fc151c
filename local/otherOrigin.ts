import type { Call } from './service';

/** Another origin than the page's: the same machine by its other name. */
export function otherOrigin({ headers: { host = '' } }: Call): string {
  const [name, port] = host.split(':');
  return `http://${name === 'localhost' ? '127.0.0.1' : 'localhost'}:${port}`;
}
