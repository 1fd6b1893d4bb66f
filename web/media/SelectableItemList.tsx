/*
 * Shows a selection from a list of items and lets the user change it in an edit mode. The props
 * hold the saved selection, and the state holds only the user's own changes, so what shows is the
 * two merged on each render. Save leaves edit mode, hands the merged ids to `onSave` and then
 * drops the changes, while Cancel drops them at once. The chosen view is kept in local storage,
 * apart from the selection.
 */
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
    /** Ids of the items that are selected at the service. */
    defaultSelectedKeys?: readonly string[];
    /** If it returns a promise that rejects, the old selection shows again. */
    onSave: (ids: string[]) => unknown;
    /** Why saving is disabled now. */
    lockReason?: string;
  };
  /** Key of the chosen view in local storage. */
  storageKey: string;
  defaultView?: ViewMode;
  hideViewControl?: boolean;
};

const VIEW_MODES: ViewMode[] = ['GRID', 'LIST', 'COMPACT'];

/**
 * One shared array, so that the default value is the same object on each render.
 */
const NOTHING: readonly string[] = [];

/**
 * A missing id means that the user hasn't touched the item, which is not the same as false.
 */
type Ticks = Partial<Record<string, boolean>>;

const NO_TICKS: Ticks = {};

/** Shows the selected items of a list. In edit mode it shows all items, and the user changes the selection. */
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
  /** The user's unsaved changes by id. They are merged into the service's selection, which other users may change. */
  const [ticks, setTicks] = useState(NO_TICKS);

  // A view given by the parent wins over the user's stored one, and the default comes last.
  const view = givenView ?? storedView ?? defaultView;
  const isLoading = list.loading || list.displaySkeletons;
  // `??` lets an explicit false win over the service. With a and b selected there and ticks of {
  // a: false, c: true }, the result is b and c.
  const isSelected = ({ id }: MediaItem) => ticks[id] ?? defaultSelectedKeys.includes(id);
  const selectedItems = items.filter(isSelected);
  const areAllSelected = selectedItems.length === items.length;

  // A second toggle stores the old value again and doesn't remove the id, so having ticks doesn't
  // prove that something changed. This is why `save` compares the items.
  const toggle = (item: MediaItem) => setTicks({ ...ticks, [item.id]: !isSelected(item) });
  // Writes a tick for each item and replaces the earlier ones. With 2 of 3 selected all become
  // true, with 3 of 3 all become false.
  const toggleAll = () => setTicks(Object.fromEntries(items.map(({ id }) => [id, !areAllSelected])));
  const modeButton = useRef<HTMLButtonElement>(null);
  const changeMode = (editing: boolean) => {
    // Renders at once. Without flushSync the ref would still point to the button of the old mode
    // on the next line.
    flushSync(() => setIsEditing(editing));
    // The clicked button is gone: without this, the focus would be lost.
    modeButton.current?.focus();
  };
  const edit = () => changeMode(true);
  const cancel = () => {
    setTicks(NO_TICKS);
    changeMode(false);
  };
  // Works with the `ticks` of the render in which Save was clicked. Each toggle creates a new
  // object, so the comparison by identity at the end tells whether the user has edited since. Once
  // the ticks are gone, `defaultSelectedKeys` alone decides what shows.
  const save = async () => {
    // Edit mode ends before the request does. The ticks stay until then, so the list already shows
    // the new selection.
    changeMode(false);
    const isChanged = items.some(item => isSelected(item) !== defaultSelectedKeys.includes(item.id));
    try {
      // `onSave` gets the whole selection, not the differences, in the order of `items`. The await
      // also covers a rejected promise, and the try a handler that throws directly.
      if (isChanged) await onSave(selectedItems.map(({ id }) => id));
    } catch {
      // Nothing to do: the old selection shows again.
    }
    // The user may have made new changes while it was saving.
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
  // Spread last into the list, so in edit mode these win over the parent's props, above all over
  // its `onItemClick`.
  const editing: Partial<MediaItemListProps> = {
    view,
    // Marks the unselected items. A click on them still has to reach `toggle`, or they could not
    // be selected.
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
  // The key is kept beside the view: when `storageKey` changes, a choice made for the old key no
  // longer counts.
  const [chosen, setChosen] = useState<{ key: string; view: ViewMode }>();
  // Storage is read once per key. A later choice shows through `chosen`, because this memo doesn't
  // notice the write.
  const stored = useMemo(() => readStoredChoice(key, VIEW_MODES), [key]);
  const store = (view: ViewMode) => {
    writeStoredChoice(key, view);
    setChosen({ key, view });
  };
  return [chosen?.key === key ? chosen.view : stored, store] as const;
}
