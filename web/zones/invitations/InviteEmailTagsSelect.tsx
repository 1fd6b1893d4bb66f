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
  /** Told what is being typed. */
  onSearch?: (text: string) => void;
  placeholder: string;
};

/** Takes addresses one by one or many at once, and keeps only those that can be one. */
export function InviteEmailTagsSelect({ value = [], onChange, ...field }: InviteEmailTagsSelectProps) {
  const paste = (event: ClipboardEvent) => {
    const text = event.clipboardData.getData('text').trim();
    const parts = splitEmailText(text);
    const [only] = parts;
    // A single address may still be changed before it is entered.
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
