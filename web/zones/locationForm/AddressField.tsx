import { AutoComplete, Input, type AutoCompleteProps, type InputProps } from 'antd';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { findAddresses, type FoundAddress } from './addressLookup';

/** Debounce delay for the suggestions. */
const DEBOUNCE_MS = 300;

const describe = ({ street_house, zip_city, city, country }: FoundAddress) =>
  [street_house, [zip_city, city].filter(Boolean).join(' '), country].filter(Boolean).join(', ');

type AddressFieldProps = AutoCompleteProps<string> & { onFound: (address: FoundAddress) => void };

/** Suggests addresses while the user types. Any other text is accepted, too. */
export function AddressField({ onFound, ...field }: AddressFieldProps) {
  const { i18n } = useTranslation();
  const [typed, setTyped] = useState('');
  const [found, setFound] = useState<FoundAddress[]>([]);
  useEffect(() => {
    const isOver = new AbortController();
    const look = async () => {
      const addresses = typed.trim() ? await findAddresses(typed, i18n.language, isOver.signal) : [];
      if (!isOver.signal.aborted) setFound(addresses);
    };
    const timer = setTimeout(() => void look(), DEBOUNCE_MS);
    return () => {
      clearTimeout(timer);
      isOver.abort();
    };
  }, [typed, i18n.language]);

  // Ant Design activates an option that begins with the typed text, and Tab would select it. So each option begins with
  // a line break, which nobody can type here.
  const byText = new Map(found.map(address => [describe(address), address]));
  const options = [...byText].map(([label, address]) => ({ value: `\n${label}`, label, address }));
  return (
    <AutoComplete
      {...field}
      options={options}
      variant="borderless" // `TextField` has a border of its own
      autoComplete="off" // Ant Design's default is "new-password"
      // Enter keeps the typed text and doesn't select the first suggestion.
      defaultActiveFirstOption={false}
      // Enter must not submit the form, because suggestions may still be loading.
      onKeyDown={event => {
        if (event.key === 'Enter') event.preventDefault();
      }}
      showSearch={{ onSearch: setTyped }}
      onSelect={(_, { address }) => {
        setTyped('');
        onFound(address);
      }}
    >
      <TextField />
    </AutoComplete>
  );
}

/** Ant Design sets `aria-activedescendant` to an id that ends with "-1" if no option is active. */
const TextField = ({ 'aria-activedescendant': marked, ...props }: InputProps) => (
  <Input {...props} aria-activedescendant={marked?.endsWith('-1') ? undefined : marked} />
);
