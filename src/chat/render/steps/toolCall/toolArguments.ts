import { recordOf } from '~/app/base/records/read';
import { translate } from '~/i18n/translate';
import { stringOf } from '../readJson';

function skillQuery({ name, file_path: path, command }: Record<string, unknown>): string {
  if (!name) return stringOf(command);
  return path ? translate('get_skill.des', { name }) : stringOf(name);
}

/** One line that says what a tool was asked to do. */
export function toolArgumentText(tool: string, args: unknown, argsDisplay: unknown): string {
  const { title, purpose, ...others } = recordOf(args);
  switch (tool) {
    // Rolls its questions in place of a text.
    case 'data_search_tool':
      return '';
    case 'get_skill':
      return skillQuery(others);
    case 'task':
      return stringOf(title);
    case 'code_tool':
    case 'execute_code':
      return stringOf(purpose);
    default:
      return stringOf(argsDisplay);
  }
}
