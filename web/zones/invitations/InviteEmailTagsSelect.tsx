import type { RefSelectProps } from 'antd';
import type { ClipboardEvent, Ref } from 'react';
import { Select } from '../../kit/fields/Select';
import { isValidEmail, splitEmailText, validEmails } from './emailLists';

type InviteEmailTagsSelectProps = {
  ref?: Ref<RefSelectProps>;
  id?: string;
  value?: readonly string[];
  onChange?: (emails: string[]) => void;
  onBlur?: () => void;
  /** Called with the text that the user is typing. */
  onSearch?: (text: string) => void;
  placeholder: string;
};

/** Field for e-mail addresses, which the user types one by one or pastes as a list. Drops invalid ones. */
export function InviteEmailTagsSelect({ value = [], onChange, ...field }: InviteEmailTagsSelectProps) {
  const paste = (event: ClipboardEvent) => {
    const text = event.clipboardData.getData('text').trim();
    const parts = splitEmailText(text);
    const [only] = parts;
    // A single address is pasted as text, so that the user can still edit it.
    if (only === undefined || (parts.length === 1 && isValidEmail(only))) return;
    event.preventDefault();
    event.stopPropagation();
    const pasted = validEmails(parts);
    if (pasted.length > 0) onChange?.(validEmails([...value, ...pasted]));
  };
  return (
    <div onPasteCapture={paste}>
      <Select
        {...field}
        mode="tags"
        open={false}
        suffix={null}
        tokenSeparators={[',', ';', ' ']}
        value={[...value]}
        onChange={(tags: string[]) => onChange?.(validEmails(tags))}
      />
    </div>
  );
}
