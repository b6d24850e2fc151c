// @vitest-environment jsdom
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { drawn } from '~/ui/drawn';
import { showToastsIn } from '~/ui/showToast';
import { DigitalHumanCard } from './DigitalHumanCard';

initTranslations('en-US');

/**
 * Has no organization and a phone of three digits, so it can't be saved as it is.
 */
const card = {
  digitalHumanId: '5',
  displayName: 'Chen Hao',
  organizationName: '',
  phone: '138',
  avatarUrl: '',
};

/**
 * A button that isn't found is passed over silently; the mistake shows only in a later
 * expectation.
 */
const press = (text: string) =>
  act(async () =>
    [...document.querySelectorAll('button')].find(({ textContent }) => textContent === text)?.click(),
  );
const fill = (label: string, value: string) =>
  act(async () => {
    const field = [...document.querySelectorAll('label')].find(({ textContent }) => textContent === label)!;
    const input = field.querySelector('input')!;
    // React notes values that are assigned to the input itself and would then see no change in the
    // event. The setter of the prototype goes past that, so `onChange` runs.
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!.call(input, value);
    input.dispatchEvent(new Event('input', { bubbles: true }));
  });

it('saves a whole card only, with everything that it had, and tells of it', async () => {
  const said: string[] = [];
  showToastsIn((text) => said.push(text) > 0);
  const sent: unknown[] = [];
  // A request with a body is a save, one without reads the card. The save is answered with an
  // empty object, so the profile reported afterwards has to come from what was sent.
  vi.stubGlobal('fetch', async (_url: string, { body }: RequestInit) => {
    if (body) sent.push(JSON.parse(String(body)));
    return new Response(JSON.stringify({ code: 0, data: body ? {} : card }));
  });
  const onProfileChange = vi.fn();
  const page = await drawn(<DigitalHumanCard onProfileChange={onProfileChange} />);
  await vi.waitFor(() => expect(onProfileChange).toHaveBeenCalledWith(card));
  expect(page.textContent).toContain('Organization not set');

  await press('Edit Card');
  await fill('Organization', ' Zolt ');
  // The phone is still "138" here, so this press may only show the message and send nothing.
  await press('Save');
  await fill('Phone', '13800000000');
  expect([said, sent]).toEqual([['Enter a name and organization; phone must be 5–15 digits'], []]);
  await press('Save');
  // The spaces around " Zolt " are gone, and the id and name that nobody touched are sent along.
  const saved = { ...card, organizationName: 'Zolt', phone: '13800000000' };
  await vi.waitFor(() => expect(onProfileChange).toHaveBeenLastCalledWith(saved));
  expect(sent).toEqual([saved]);
  expect(said.at(-1)).toBe('Card saved');
});
