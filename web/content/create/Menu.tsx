import type { KeyboardEvent } from 'react';
import { useTranslation } from 'react-i18next';
import { AiBadge } from './AiBadge';
import type { CreateKindInfo, CreateType } from './createKinds';
import './Menu.css';

type MenuProps = {
  items: readonly CreateKindInfo[];
  selectedKey: CreateType;
  onSelect: (key: CreateType) => void;
  isMobile: boolean;
  showAiBadge?: boolean;
};

const STEPS: Partial<Record<string, number>> = { ArrowDown: 1, ArrowRight: 1, ArrowUp: -1, ArrowLeft: -1 };

/** Chooses what is to be created. */
export function Menu({ items, selectedKey, onSelect, isMobile, showAiBadge = true }: MenuProps) {
  const { t } = useTranslation(['creation', 'home']);
  const move = (event: KeyboardEvent<HTMLElement>) => {
    const step = STEPS[event.key];
    const tabs = [...event.currentTarget.children];
    const next = step && tabs.at((tabs.indexOf(event.target as Element) + step) % tabs.length);
    if (!(next instanceof HTMLElement)) return;
    event.preventDefault();
    next.focus();
    next.click();
  };
  const isAnySelected = items.some(({ type }) => type === selectedKey);
  return (
    <div
      role="tablist"
      tabIndex={-1}
      className={`create-menu ${isMobile ? 'is-mobile' : ''}`}
      aria-label={t('Build your music experience')}
      aria-orientation={isMobile ? 'horizontal' : 'vertical'}
      onKeyDown={move}
    >
      {items.map(({ type, Icon, label, description }, at) => (
        <button
          key={type}
          type="button"
          role="tab"
          aria-selected={type === selectedKey}
          tabIndex={type === selectedKey || (!isAnySelected && at === 0) ? 0 : -1}
          onClick={() => onSelect(type)}
        >
          <Icon size={24} />
          <span>
            <strong>
              {t(label, { ns: 'home' })}
              {type === 'stations' && showAiBadge && <AiBadge text={t('AI')} />}
            </strong>
            <span className="create-menu-description">{t(description)}</span>
          </span>
        </button>
      ))}
    </div>
  );
}
