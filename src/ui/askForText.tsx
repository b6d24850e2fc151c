import { translate } from '~/i18n/translate';
import { confirm } from './confirm';
import { TextField } from './controls/TextField';
import { keepDialogInSight } from './keepDialogInSight';
import { showToast } from './showToast';

interface TextQuestion {
  title: string;
  /** What stands there already. */
  text: string;
  maxLength: number;
  confirmText?: string;
  /** For a text that is more often replaced than mended. */
  isSelected?: boolean;
  /** Sends the words. They stay there, to be sent again, when it says no. */
  accepts?: (words: string) => Promise<boolean>;
}

/** Asks for a few words, such as a name. Undefined when nothing is to change; never an empty text. */
export async function askForText({
  title,
  text,
  maxLength,
  confirmText,
  isSelected = false,
  accepts = () => Promise.resolve(true),
}: TextQuestion): Promise<string | undefined> {
  let words = text.trim();
  const field = (
    <TextField
      autoFocus
      aria-label={title}
      defaultValue={text}
      maxLength={maxLength}
      onFocus={({ target }) => isSelected && target.select()}
      onChange={({ target }) => {
        words = target.value.trim();
      }}
    />
  );
  const send = () => {
    if (words) return accepts(words);
    void showToast(translate('pleaseEnterContent'));
    return false;
  };
  const letGo = keepDialogInSight();
  const isConfirmed = await confirm({ title, content: field, confirmText, accepts: send });
  letGo();
  return isConfirmed ? words : undefined;
}
