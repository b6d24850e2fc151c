import { recordOf } from '~/app/base/records/read';
import { translate } from '~/i18n/translate';

/** Undefined where no table holds the key. */
function textOfKey(key: string): string | undefined {
  const text = translate(key);
  return text && text !== key ? text : undefined;
}

/** New tools appear without a release of this application: those show under their own name. */
export function getToolDisplayName(name: string, args?: unknown): string {
  const { action } = recordOf(args);
  return (
    (name === 'memory_tool' && action
      ? textOfKey(`a2a.tool_call.memory_tool.${String(action)}`)
      : undefined) ??
    textOfKey(`a2a.tool_call.${name}`) ??
    textOfKey(name) ??
    name
  );
}
