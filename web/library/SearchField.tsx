/*
 * A text field with a search icon that keeps no text itself: the parent owns `value` and must pass
 * each change back.
 */
import { Input } from 'antd';
import { useTranslation } from 'react-i18next';
import { SearchIcon } from '../kit/icons/navigationIcons';
import './SearchField.css';

/**
 * `onChange` also gets an empty string when the user clears the field.
 */
type SearchFieldProps = { value: string; onChange: (text: string) => void };

export function SearchField({ value, onChange }: SearchFieldProps) {
  const { t } = useTranslation('navbar');
  // Also used as the accessible name, since there is no visible label.
  const placeholder = t('searchLibrary');
  return (
    <Input
      className="library-search"
      allowClear
      prefix={<SearchIcon size={16} />}
      placeholder={placeholder}
      aria-label={placeholder}
      value={value}
      onChange={event => onChange(event.target.value)}
    />
  );
}
