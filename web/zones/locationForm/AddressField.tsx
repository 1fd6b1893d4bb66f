import { AutoComplete, Input, type AutoCompleteProps, type InputProps } from 'antd';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { findAddresses, type FoundAddress } from './addressLookup';

/** So long somebody has to pause before the service is asked. */
const QUIET_MS = 300;

const describe = ({ street_house, zip_city, city, country }: FoundAddress) =>
  [street_house, [zip_city, city].filter(Boolean).join(' '), country].filter(Boolean).join(', ');

type AddressFieldProps = AutoCompleteProps<string> & { onFound: (address: FoundAddress) => void };

/** Suggests addresses while somebody types; what they type counts as well. */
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
    const timer = setTimeout(() => void look(), QUIET_MS);
    return () => {
      clearTimeout(timer);
      isOver.abort();
    };
  }, [typed, i18n.language]);

  // The library marks what begins with the typed text, and Tab takes it. No text field holds a line break.
  const byText = new Map(found.map(address => [describe(address), address]));
  const options = [...byText].map(([label, address]) => ({ value: `\n${label}`, label, address }));
  return (
    <AutoComplete
      {...field}
      options={options}
      variant="borderless" // the text field has a border of its own
      autoComplete="off" // or it counts as a new password
      // Enter takes what was typed, and not the first suggestion.
      defaultActiveFirstOption={false}
      // Nor does it save the form, where the suggestions may still be on their way.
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

/** The library tells assistive technology of a marked suggestion also while none is. */
const TextField = ({ 'aria-activedescendant': marked, ...props }: InputProps) => (
  <Input {...props} aria-activedescendant={marked?.endsWith('-1') ? undefined : marked} />
);
