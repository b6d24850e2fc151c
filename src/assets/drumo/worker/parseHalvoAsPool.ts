import type { Endpoints } from './HalvoClient';

const PATH = '/HQWS/WS';

/** Reads a list such as "gate1:8080/;wss://gate2". Undefined when it names no gateway. */
export function parseHalvoAsPool(pool = ''): Endpoints | undefined {
  const endpoints = pool
    .split(';')
    .map((item) => item.trim().replace(/\/+$/, ''))
    .filter(Boolean)
    .map((item) => (/^wss?:\/\//i.test(item) ? item : `WSS://${item}`))
    .map((item) => (item.toUpperCase().endsWith(PATH) ? item : item + PATH));
  const wsEndpoint = endpoints.shift();
  return wsEndpoint ? { wsEndpoint, backupWsEndpoints: endpoints } : undefined;
}

/** Where nothing else is said, the gateway answers on the worker's own host. */
export function defaultEndpoints(): Endpoints {
  const { protocol, host } = self.location;
  return { wsEndpoint: `${protocol === 'http:' ? 'ws' : 'WSS'}://${host}${PATH}`, backupWsEndpoints: [] };
}
