import { callPhone } from './callPhone';
import { readCompanyCode } from './readCompanyCode';

interface Jump {
  /** Phones expect a text for securities and a number for everything else. */
  functionid: number | string;
  parameter: Record<string, unknown>;
}

const isCompany = (tag: Element) => /^[28]$/.test(tag.getAttribute('type') ?? '');

/** The phone's own page of what a tag names. */
function jumpOf(tag: Element): Jump | undefined {
  const id = tag.getAttribute('id') ?? '';
  switch (tag.getAttribute('type')) {
    case '4':
      return { functionid: 922602450005, parameter: { id } };
    case '6':
    case '7':
    case '9':
    case '10':
    case '11':
      return { functionid: '802300070001', parameter: { zoltcode: id } };
    case '26':
      return { functionid: 922300020082, parameter: { id } };
    case '2':
    case '8': {
      const code = readCompanyCode(tag.getAttribute('parm'));
      return code === undefined ? undefined : { functionid: 922601750049, parameter: { id: code } };
    }
    default:
      return undefined;
  }
}

export function getFirstPosAndLastPos(keys: string[]): Set<number> {
  const first = new Map<string, number>();
  const last = new Map<string, number>();
  keys.forEach((key, position) => {
    if (!first.has(key)) first.set(key, position);
    last.set(key, position);
  });
  return new Set([...first.values(), ...last.values()]);
}

/** Underlines what can be tapped. Of equal tags only the first and the last can: more would make the text restless. */
export function activateTags(report: Element): void {
  const tags = [...report.querySelectorAll('ai')].filter(jumpOf);
  const others = tags.filter((tag) => !isCompany(tag));
  // All of them are read before the first one changes, since tags may lie in each other.
  const ends = getFirstPosAndLastPos(others.map((tag) => tag.outerHTML));
  for (const tag of [...tags.filter(isCompany), ...others.filter((_tag, position) => ends.has(position))]) {
    tag.classList.add('_active');
    tag.setAttribute('role', 'link');
    tag.setAttribute('tabindex', '0');
  }
}

/** Opens what was tapped; other browsers than a phone's have nothing to open it with. */
export function openTag(target: Element): void {
  const tag = target.closest('ai');
  const jump = tag?.classList.contains('_active') && jumpOf(tag);
  if (jump && /Android|Linux|Mac OS X/.test(navigator.userAgent))
    callPhone('shell_Req', JSON.stringify({ operate: 'pagejump', data: jump }));
}
