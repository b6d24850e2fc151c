import { FUNCTION_ID_MAP } from '~/app/base/links/functionIds';
import { toSafeHttpUrl } from '~/app/base/links/newsLink';
import type { NativeCommand } from '~/app/host/HostAdapter';

/** Such as "!Command(24115,ZoltCode=600519.SH)"; the terminal also writes other brackets. */
const COMMAND = /!command(?:param)?[([|](.+)[)\]|]/i;

type Fields = Record<string, string | undefined>;

const jump = (functionid: string, data: object = {}): NativeCommand => ({
  operate: 'pagejump',
  data: { functionid, ...data },
});
const jumpToNew = (functionid: string, data: object = {}): NativeCommand => ({
  operate: 'pagejumpnew',
  data: { functionid, ...data },
});

/** Pages of the terminal's tree (jump id 8520), by their node. */
const NODE_PAGES: Record<string, NativeCommand | undefined> = {
  N11001: jump('800000017', { mobJump: '直播' }),
  N100314: jump('802300020003'),
  N800301: jump('802300030001'),
  N800308: jump('802300020011'),
  N800310: jump('802300020008'),
  N801901: jump('802300020009'),
  N800313: jumpToNew('802300020012'),
};

const openAddress = (url: string): NativeCommand | undefined =>
  toSafeHttpUrl(url)
    ? {
        operate: 'openurl',
        data: {
          url,
          iswkwebview: 1,
          hassafebottom: false,
          isminiprogram: 'NO',
          functionid: '',
          backgroundcolor: '#FFFFFF',
        },
      }
    : undefined;

function commandOf(jumpId: string, fields: Fields, url: string): NativeCommand | undefined {
  switch (jumpId) {
    case '518':
      return jumpToNew('80230009', { id: '78097' });
    case '24115':
      return fields.PARAM
        ? jumpToNew('802300070001', { id: fields.PARAM })
        : jump('800000020001', { zoltcode: fields.ZOLTCODE, topTabViewEnum: 3 });
    case '1900':
    case '1901':
      return jump('802300020021', { newsID: fields.ID });
    case '1902':
      return jump('80000001', { docId: fields.ID });
    case '21060':
      return jump('80230001');
    case '8520':
      return NODE_PAGES[fields.NODEID ?? ''];
    case '1400':
      if (fields.SUBJECTNAME !== '每日行情统计') return undefined;
      // The host reads this member with the blank in its name.
      return jump('92230007', { zoltcode: fields.ZOLTCODE, 'subfunctionid ': '922603610034' });
    case '29979':
      return openAddress(url);
    default:
      return undefined;
  }
}

function readArgument(argument: string): NativeCommand | undefined {
  // An address keeps its letter case and whatever it holds, up to the end.
  const [rest, url = ''] = argument.split(/,url=(.*)/i);
  const text = rest.toUpperCase();
  const newPage = FUNCTION_ID_MAP.pagejumpnew[text];
  if (newPage) return jumpToNew(newPage);
  const page = FUNCTION_ID_MAP.pagejump[text];
  if (page) return jump(page);

  let jumpId = '';
  const fields: Fields = {};
  for (const part of text.split(',')) {
    const [name, value] = part.split('=');
    if (value === undefined) jumpId = name;
    else fields[name] = value;
  }
  return commandOf(jumpId, fields, url);
}

/** Turns the terminal's command notation into the host's command, as JSON; "" when there is none in the text. */
export function parseCommand(text: string): string {
  const argument = COMMAND.exec(text)?.[1];
  const command = argument && readArgument(argument);
  return command ? JSON.stringify(command) : '';
}
