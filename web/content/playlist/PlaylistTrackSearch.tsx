/*
 * Shows a search button that unfolds into a text field. The parent owns the text, and only
 * `isOpen` is kept here; the field is visible if either of them calls for it. Escape and a press
 * outside close it.
 */
import { Input, type InputRef } from 'antd';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Tooltip } from '../../kit/hints/Tooltip';
import { SearchIcon } from '../../kit/icons/navigationIcons';

type PlaylistTrackSearchProps = { value: string; onChange: (text: string) => void };

/** A click on the button opens the search field, which stays open while it contains text. */
export function PlaylistTrackSearch({ value, onChange }: PlaylistTrackSearchProps) {
  const { t } = useTranslation('navbar');
  const [isOpen, setIsOpen] = useState(false);
  const box = useRef<HTMLDivElement>(null);
  const button = useRef<HTMLButtonElement>(null);
  const field = useRef<InputRef>(null);
  // With "abc" in the field, it stays even when `isOpen` is false. Spaces alone don't keep it
  // open.
  const isExpanded = isOpen || value.trim() !== '';
  const label = t('Search');

  useEffect(() => {
    // The field is only mounted once expanded, so it can't be focused before this render is done.
    if (isExpanded) field.current?.focus();
  }, [isExpanded]);

  // An effect event reads the latest `value` and `onChange`, so the listeners needn't be attached
  // again at each keystroke.
  const closeFromOutside = useEffectEvent((event: Event) => {
    if (event.target instanceof Node && box.current?.contains(event.target)) return;
    setIsOpen(false);
    // Drops leftover spaces, which would otherwise remain as a search text in a closed field.
    if (value.trim() === '') onChange('');
  });
  useEffect(() => {
    if (!isOpen) return undefined;
    const stop = new AbortController();
    for (const press of ['mousedown', 'touchstart'])
      document.addEventListener(press, closeFromOutside, { signal: stop.signal, passive: true });
    return () => stop.abort();
  }, [isOpen]);

  return (
    <div ref={box} className={`playlist-track-search ${isExpanded ? 'is-expanded' : ''}`}>
      <Tooltip title={label}>
        <button
          ref={button}
          type="button"
          className="icon-button"
          aria-label={label}
          aria-expanded={isExpanded}
          onClick={() => {
            setIsOpen(true);
            // If the field is already expanded, the effect above doesn't run again, so focus is
            // set here. If it is closed, the ref is null and the effect does it.
            field.current?.focus();
          }}
        >
          <SearchIcon size={18} />
        </button>
      </Tooltip>
      {isExpanded && (
        <Input
          ref={field}
          variant="borderless"
          allowClear
          placeholder={label}
          aria-label={label}
          value={value}
          onFocus={() => setIsOpen(true)}
          onChange={event => onChange(event.target.value)}
          onKeyDown={event => {
            if (event.key !== 'Escape') return;
            // The text has to go too, or it would keep the field expanded. Focus returns to the
            // button because the focused field disappears.
            onChange('');
            setIsOpen(false);
            button.current?.focus();
          }}
        />
      )}
    </div>
  );
}
