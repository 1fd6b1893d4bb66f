/*
 * Draws the kinds as a tab list in which one tab at a time can be reached with the Tab key, while
 * key presses go to the arrow-key handler. It holds no selection itself: a click reports the type,
 * and the parent passes the new `selectedKey` back.
 */
import { useTranslation } from 'react-i18next';
import { moveFocusByArrows } from '../../kit/screen/arrowKeys';
import { AiBadge } from './AiBadge';
import type { CreateKindInfo, CreateType } from './createKinds';
import './Menu.css';

type MenuProps = {
  items: readonly CreateKindInfo[];
  /**
   * May name a type that is missing from `items`, for example one the user may not create.
   */
  selectedKey: CreateType;
  onSelect: (key: CreateType) => void;
  isMobile: boolean;
  showAiBadge?: boolean;
};

/** Tabs to choose between station, playlist and schedule. */
export function Menu({ items, selectedKey, onSelect, isMobile, showAiBadge = true }: MenuProps) {
  const { t } = useTranslation(['creation', 'home']);
  // If `selectedKey` is `stations` but the items are playlists and schedule, the first tab gets
  // `tabIndex` 0. Otherwise the keyboard could not enter the list.
  const isAnySelected = items.some(({ type }) => type === selectedKey);
  return (
    <div
      role="tablist"
      tabIndex={-1}
      className={`create-menu ${isMobile ? 'is-mobile' : ''}`}
      aria-label={t('Build your music experience')}
      aria-orientation={isMobile ? 'horizontal' : 'vertical'}
      onKeyDown={moveFocusByArrows}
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
