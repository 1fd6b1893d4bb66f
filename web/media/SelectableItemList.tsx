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

type Ticks = Partial<Record<string, boolean>>;

const NO_TICKS: Ticks = {};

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
  /** What the user has ticked and cleared, by id. Below it the selection is the service's, which others change, too. */
  const [ticks, setTicks] = useState(NO_TICKS);

  const view = givenView ?? storedView ?? defaultView;
  const isLoading = list.loading || list.displaySkeletons;
  const isSelected = ({ id }: MediaItem) => ticks[id] ?? defaultSelectedKeys.includes(id);
  const selectedItems = items.filter(isSelected);
  const areAllSelected = selectedItems.length === items.length;

  const toggle = (item: MediaItem) => setTicks({ ...ticks, [item.id]: !isSelected(item) });
  const toggleAll = () => setTicks(Object.fromEntries(items.map(({ id }) => [id, !areAllSelected])));
  const modeButton = useRef<HTMLButtonElement>(null);
  const changeMode = (editing: boolean) => {
    flushSync(() => setIsEditing(editing));
    // The pressed button is gone, and the keyboard would start at the top of the page.
    modeButton.current?.focus();
  };
  const edit = () => changeMode(true);
  const cancel = () => {
    setTicks(NO_TICKS);
    changeMode(false);
  };
  const save = async () => {
    changeMode(false);
    const isChanged = items.some(item => isSelected(item) !== defaultSelectedKeys.includes(item.id));
    try {
      if (isChanged) await onSave(selectedItems.map(({ id }) => id));
    } catch {
      // The old selection shows again.
    }
    // Unless the user has gone on from there.
    setTicks(now => (now === ticks ? NO_TICKS : now));
  };

  const buttons = isEditing ? (
    <div className="selectable-list-buttons">
      {!hideViewControl && <ViewModeDropdown value={view} onChange={storeView} />}
      {items.length > 0 && (
        <Button onClick={toggleAll}>{areAllSelected ? t('Deselect All') : t('Select All')}</Button>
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
