/*
 * Shows the phone's dialog for renaming or deleting a row, and carries out the change where it
 * concerns a person. `askUser` draws the form and waits; `askAboutRow` posts the confirmed change
 * and reports whether it worked.
 */
import { readPhone } from './phone';

export interface RowDialog {
  type: 'rename' | 'delete';
  scope: 'person' | 'conversation';
  item: { title?: string; relationshipId?: string; digitalHumanId?: string };
}

interface Answer {
  confirmed: boolean;
  title: string;
}

export function askUser({ type, item }: Pick<RowDialog, 'type' | 'item'>): Promise<Answer> {
  const form = document.createElement('form');
  form.id = 'local-host-dialog';
  form.style.cssText =
    'position:fixed;top:35%;left:10%;right:10%;z-index:10000;padding:16px;border-radius:14px;background:#fff;color:#111;font:16px sans-serif';
  const title = document.createElement('input');
  title.value = item.title ?? '';
  // Hidden, but still there: a deletion answers with the unchanged title.
  title.hidden = type === 'delete';
  title.style.cssText = 'width:100%;height:40px;margin:12px 0;font:inherit';
  const buttons = ['取消', type === 'delete' ? '删除' : '完成'].map((text, place) => {
    const button = document.createElement('button');
    // Place 0 is the cancel button. As a plain button it doesn't submit, while the other one and
    // the Enter key do.
    button.type = place ? 'submit' : 'button';
    button.textContent = text;
    button.style.cssText = 'width:50%;height:44px;font:inherit';
    return button;
  });
  form.append(type === 'delete' ? '删除？' : '重命名', title, ...buttons);
  document.body.append(form);
  return new Promise((resolve) => {
    const answer = (confirmed: boolean) => {
      form.remove();
      resolve({ confirmed, title: title.value });
    };
    buttons[0].onclick = () => answer(false);
    form.onsubmit = (event) => {
      // Submitting would otherwise load the page anew and lose the answer.
      event.preventDefault();
      answer(true);
    };
  });
}

const LINK = '/aggregation/upstream/api/v0/link/contacts';

/** The phone's own dialog. What it changes about a person it tells the service itself. */
export async function askAboutRow(dialog: RowDialog): Promise<Answer> {
  const answer = await askUser(dialog);
  const { type, scope, item } = dialog;
  // Conversations are not changed here; the answer alone goes back to whoever asked.
  if (!answer.confirmed || scope !== 'person') return answer;
  const [path, body] =
    type === 'delete'
      ? [`/${item.relationshipId}/hide-assistant`, {}]
      : [
          '/remark',
          { targetType: 'DIGITAL_HUMAN', targetId: item.digitalHumanId, remarkName: answer.title.trim() },
        ];
  const headers = { 'content-type': 'application/json', zoltsessionid: readPhone().sessionId };
  const reply = await fetch(LINK + path, { method: 'POST', headers, body: JSON.stringify(body) });
  // A change that the service refuses comes back as not confirmed, just like a cancelled one.
  return { ...answer, confirmed: reply.ok };
}
