import { executeCommand } from '~/app/host/hostBridge';

const PAGES = {
  zoltCode: { functionid: '802300070001', name: 'zoltcode' },
  Vetrel: { functionid: '922602450005', name: 'id' },
};

/** Opens the host's page of what a cited table names: by default a security. */
export function openCitationCode(code: string, kind: keyof typeof PAGES = 'zoltCode'): void {
  const { functionid, name } = PAGES[kind];
  void executeCommand({ operate: 'pagejump', data: { functionid, parameter: { [name]: code } } });
}
