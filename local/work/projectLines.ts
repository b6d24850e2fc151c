/*
 * Keeps the open sockets of project pages and sends them what happens in a project. openLine()
 * admits a socket only for the project's own user, tell() writes to the lines that match, and a
 * timer closes those whose session has ended. They all share one set of lines.
 */
import type { WebSocket } from 'ws';
import type { Call } from '../service';
import { userOfSession } from '../world';
import { projects, type Chat, type Message, type Project, type Todo } from './workBook';

const LOOK_MS = 250;

interface Line {
  socket: WebSocket;
  projectId: string;
  session: string;
}

const lines = new Set<Line>();

const send = ({ socket }: Line, frame: object) => socket.send(JSON.stringify(frame));

/**
 * Leaves the set first, so no later frame goes to a closing socket; for a line that was never
 * added this does nothing.
 */
function refuse(line: Line): void {
  lines.delete(line);
  send(line, { type: 'error', payload: { code: 'upstream_auth_rejected' } });
  line.socket.close();
}

/** A session may end while its line is open. */
setInterval(() => {
  for (const line of lines) if (!userOfSession(line.session)) refuse(line);
}, LOOK_MS).unref();

export function openLine(socket: WebSocket, { params, query, user }: Call): void {
  const line = { socket, projectId: params.projectId, session: query.get('zolt.sessionid') ?? '' };
  // An unknown project has no userId to match, so it is refused like somebody else's.
  if (!user || projects.get(line.projectId)?.userId !== user.userid) return refuse(line);
  lines.add(line);
  socket.on('close', () => lines.delete(line));
  return undefined;
}

/** To everybody who has the project open; without one, to all. */
export function tell(frame: object, projectId?: string): void {
  for (const line of lines) if (!projectId || line.projectId === projectId) send(line, frame);
}

export function dropLines(): void {
  for (const { socket } of lines) socket.terminate();
}

export const tellMessage = (project: Project, chat: Chat, message: Message, type = 'chat:new'): void =>
  tell({ type, payload: { group_chat_id: chat.id, message } }, project.id);

/**
 * An open question adds its inputId and questions to the task; undefined spreads to nothing.
 */
export const tellTodo = (project: Project, chat: Chat, { id, status, question }: Todo): void =>
  tell(
    { type: 'task:updated', payload: { task: { id, status, group_chat_id: chat.id, ...question } } },
    project.id,
  );
