/*
 * Draws the entries of an agent's plan as a list, each with its text and a status. The status
 * comes from the entry's own word, normalized, but the state of the whole call can override it.
 */
import { recordOf } from '~/app/base/records/read';
import { translate } from '~/i18n/translate';
import { stringOf } from '../readJson';
import type { StepStatus } from '../stepStatus';
import { normalizeTodoStatus, type TodoStatus } from './todoStatus';
import './TodoList.css';

const STATUS_CLASS: Record<TodoStatus, string> = {
  pending: 'todo-status-pending',
  in_progress: 'todo-status-in-progress',
  completed: 'todo-status-completed',
};

interface TodoListProps {
  todos: unknown[];
  /** Of the call. Once the plan is written, what it lists no longer changes here. */
  callStatus: StepStatus;
}

/** The plan that an agent writes for itself. */
export const TodoList = ({ todos, callStatus }: TodoListProps) => (
  <div className="tool-todo-list-wrap">
    <ul className="tool-todo-list">
      {todos.map((todo, index) => {
        const { content, status: written } = recordOf(todo);
        // An entry without text keeps its row and shows a dash.
        const text = stringOf(content) || '-';
        // A completed call marks every entry as completed, even one that still says 'Doing'.
        const status = callStatus === 'completed' ? callStatus : normalizeTodoStatus(written);
        // After a failed call nothing goes on, so an entry in progress reads 'stopped' and borrows
        // the class of 'pending'. Other entries keep their status.
        const isStopped = callStatus === 'failed' && status === 'in_progress';
        // The index keeps the keys of two entries with the same text apart.
        return (
          <li key={`${text}-${index}`} className="tool-todo-item">
            <span className="tool-todo-item-content">{text}</span>
            <span className={`tool-todo-item-status ${STATUS_CLASS[isStopped ? 'pending' : status]}`}>
              {translate(`a2a.todo.${isStopped ? 'stopped' : status}`)}
            </span>
          </li>
        );
      })}
    </ul>
  </div>
);
