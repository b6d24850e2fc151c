import { executeCommand } from '~/app/host/hostBridge';

/** Opens the host's page of a security that a cited table names. */
export const openCitationCode = (zoltcode: string): void =>
  void executeCommand({
    operate: 'pagejump',
    data: { functionid: '802300070001', parameter: { zoltcode } },
  });
