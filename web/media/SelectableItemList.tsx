import { memo, useMemo, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { Button, Checkbox } from 'antd';
import { useTranslation } from 'react-i18next';
import type { ViewMode } from '../core/listTypes';
import { readStoredChoice, writeStoredChoice } from '../core/store/stored';
import { WhiteButton } from '../kit/buttons/BaseButton';
import { lockedBy } from '../kit/hints/description';
import { Tooltip } from '../kit/hints/Tooltip';
import { EmptyState } from '../kit/pageParts/EmptyState';
import { PlaylistIcon } from '../kit/icons/mediaIcons';
import { toggled } from '../kit/lists/toggled';
import { stopEvent } from '../kit/screen/stopEvent';
import { getItemTitle, type MediaItem } from './mediaItem';
import { MediaItemList, type MediaItemListProps } from './MediaItemList';
import { ViewModeDropdown } from './ViewModeDropdown';
import './SelectableItemList.css';

type SelectableItemListProps = Omit<
  MediaItemListProps,
  'items' | 'extra' | 'emptyState' | 'itemExtra' | 'isItemDisabled'
> & {
  items: readonly MediaItem[];
  selecteable: {
    /** Ids that are selected as far as the service knows. */
    defaultSelectedKeys?: readonly string[];
    /** A promise that fails brings the old selection back. */
    onSave: (ids: string[]) => unknown;
    /** Why nothing can be saved now. */
    lockReason?: string;
  };
  /** Where local storage keeps the chosen view. */
  storageKey: string;
  defaultView?: ViewMode;
  hideViewControl?: boolean;
};

const VIEW_MODES: ViewMode[] = ['GRID', 'LIST', 'COMPACT'];

const NOTHING: readonly string[] = [];

const isSameSet = (some: readonly string[], others: readonly string[]) => {
  const known = new Set(others);
  const ids = new Set(some);
  return ids.size === known.size && some.every(id => known.has(id));
};

/** The selected items of a list; in its Edit mode the user selects others. */
export const SelectableItemList = memo(function SelectableItemList({
  items,
  selecteable: { defaultSelectedKeys = NOTHING, onSave, lockReason },
  storageKey,
  defaultView = 'GRID',
  hideViewControl = false,
  view: givenView,
  showCountBadge,
  countBadgeText,
  onItemClick,
  ...list
}: SelectableItemListProps) {
  const { t } = useTranslation(['account', 'playlist']);
  const [isEditing, setIsEditing] = useState(false);
  const [storedView, storeView] = useStoredView(storageKey);
  /** Without changes of the user the selection is the service's. */
  const [changed, setChanged] = useState<readonly string[]>();
  const selected = changed ?? defaultSelectedKeys;
  const [known, setKnown] = useState(defaultSelectedKeys);
  // The same ids come again and again as a new list: no reason to lose what the user has ticked.
  if (!isSameSet(known, defaultSelectedKeys)) {
    setKnown(defaultSelectedKeys);
    setChanged(undefined);
  }

  const view = givenView ?? storedView ?? defaultView;
  const isLoading = list.loading || list.displaySkeletons;
  const isSelected = ({ id }: MediaItem) => selected.includes(id);
  const selectedItems = items.filter(isSelected);
  const areAllSelected = selectedItems.length === items.length;

  const toggle = ({ id }: MediaItem) => setChanged(toggled(selected, id));
  const modeButton = useRef<HTMLButtonElement>(null);
  const changeMode = (editing: boolean) => {
    flushSync(() => setIsEditing(editing));
    // The pressed button is gone, and the keyboard would start at the top of the page.
    modeButton.current?.focus();
  };
  const edit = () => changeMode(true);
  const cancel = () => {
    setChanged(undefined);
    changeMode(false);
  };
  const save = async () => {
    changeMode(false);
    if (isSameSet(selected, defaultSelectedKeys)) return;
    try {
      await onSave([...selected]);
    } catch {
      // Unless the user has gone on from there.
      setChanged(now => (now === selected ? undefined : now));
    }
  };

  const buttons = isEditing ? (
    <div className="selectable-list-buttons">
      {!hideViewControl && <ViewModeDropdown value={view} onChange={storeView} />}
      {items.length > 0 && (
        <Button onClick={() => setChanged(areAllSelected ? [] : items.map(({ id }) => id))}>
          {areAllSelected ? t('Deselect All') : t('Select All')}
        </Button>
      )}
      <Button ref={modeButton} onClick={cancel}>
        {t('Cancel')}
      </Button>
      <Tooltip title={lockReason}>
        <Button type="primary" onClick={() => void save()} {...lockedBy(lockReason)}>
          {t('Save')}
        </Button>
      </Tooltip>
    </div>
  ) : (
    selectedItems.length > 0 && (
      <Button ref={modeButton} onClick={edit}>
        {t('Edit')}
      </Button>
    )
  );
  const editing: Partial<MediaItemListProps> = {
    view,
    isItemDisabled: item => !isSelected(item),
    onItemClick: (item, event) => {
      event.stopPropagation();
      toggle(item);
    },
    itemExtra: item => (
      <Checkbox
        className={view === 'GRID' ? 'selectable-grid-checkbox' : 'selectable-row-checkbox'}
        aria-label={getItemTitle(item)}
        checked={isSelected(item)}
        onClick={stopEvent}
        onChange={() => toggle(item)}
      />
    ),
  };
  return (
    <MediaItemList
      multipleRows
      {...list}
      items={isEditing ? items : selectedItems}
      extra={!isLoading && buttons}
      showCountBadge={showCountBadge && !isLoading}
      countBadgeText={countBadgeText ?? `${selectedItems.length}/${items.length}`}
      onItemClick={onItemClick}
      emptyState={
        !isEditing && (
          <EmptyState
            className="selectable-list-empty"
            icon={<PlaylistIcon size={90} />}
            title={t('No items selected yet')}
            action={<WhiteButton size="small" title={t('Edit')} onClick={edit} />}
          />
        )
      }
      {...(isEditing && editing)}
    />
  );
});

function useStoredView(key: string) {
  const [chosen, setChosen] = useState<{ key: string; view: ViewMode }>();
  const stored = useMemo(() => readStoredChoice(key, VIEW_MODES), [key]);
  const store = (view: ViewMode) => {
    writeStoredChoice(key, view);
    setChosen({ key, view });
  };
  return [chosen?.key === key ? chosen.view : stored, store] as const;
}
