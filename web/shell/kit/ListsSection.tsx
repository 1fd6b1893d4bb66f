import { useState } from 'react';
import { useListSelection } from '../../kit/lists/listSelection';
import { ActionMenuDropdown } from '../../kit/menus/ActionMenuDropdown';
import { BaseButton } from '../../kit/buttons/BaseButton';
import { DragList } from '../../kit/lists/DragList';
import { AddToQueueIcon, PlusIcon, TrashIcon } from '../../kit/icons/actionIcons';
import { LazyImage } from '../../kit/pictures/LazyImage';
import { buildSearchableMenuItems, type MenuItems } from '../../kit/menus/searchableMenu';
import { VirtualList } from '../../kit/lists/VirtualList';
import { doNothing, KitSection } from './KitSection';
import { cover } from './sampleMedia';
import './ListsSection.css';

type Row = { id: string; name: string; image: string };

const makeRows = (count: number): Row[] =>
  Array.from({ length: count }, (_, at) => ({
    id: `row${at}`,
    name: `Song ${at + 1}`,
    image: cover(['waves', 'moon', 'keys', 'cups'][at % 4] ?? ''),
  }));

const playlists = ['Rock evening', 'Terrace, Late', 'Morning Counter', 'Quiet Retail'].map(name => ({
  name,
}));

function useMenu(): MenuItems {
  const [searchQuery, setSearchQuery] = useState('');
  return [
    {
      key: 'add',
      label: 'Add to playlist',
      icon: <PlusIcon size={18} />,
      children: buildSearchableMenuItems({
        items: playlists,
        searchKey: 'playlists',
        searchQuery,
        onSearchChange: setSearchQuery,
        searchPlaceholder: 'Search',
        noResultsLabel: 'No results',
        leadingItem: { key: 'new', label: 'New playlist' },
        mapItem: ({ name }) => ({ key: name, label: name }),
        dividerKey: 'playlists',
      }),
    },
    { key: 'queue', label: 'Add to queue', icon: <AddToQueueIcon size={18} /> },
    { type: 'divider' },
    { key: 'delete', label: 'Delete playlist', icon: <TrashIcon size={18} />, danger: true },
  ];
}

export function ListsSection() {
  const [rows, setRows] = useState(() => makeRows(5));
  const [many] = useState(() => makeRows(5000));
  const items = useMenu();
  const selection = useListSelection(many, row => row.id);
  const move = (from: number, to: number) => {
    const row = rows[from];
    if (row) setRows(rows.toSpliced(from, 1).toSpliced(to, 0, row));
  };
  const renderRow = (row: Row, index: number) => (
    <ActionMenuDropdown items={items}>
      <div
        role="presentation"
        data-track-row-index={index}
        className={`kit-list-row ${selection.selectedIdsSet.has(row.id) ? 'is-selected' : ''}`}
        onClick={event => selection.handleSelection(event, index, row.id)}
      >
        <LazyImage src={row.image} alt="" wrapperClassName="kit-list-cover" />
        <button type="button">{row.name}</button>
      </div>
    </ActionMenuDropdown>
  );
  return (
    <KitSection title="Menus and long lists">
      <div className="kit-row">
        <ActionMenuDropdown items={items} trigger={['click']}>
          <BaseButton size="small" title="Menu" onClick={doNothing} />
        </ActionMenuDropdown>
        A right click on a row opens it too
      </div>
      <DragList item=".kit-list-row" onMove={move}>
        {rows.map(row => (
          <div key={row.id} className="kit-list-row">
            <LazyImage src={row.image} alt="" wrapperClassName="kit-list-cover" />
            <button type="button">{row.name}</button>
          </div>
        ))}
      </DragList>
      <div ref={selection.listRef} className="kit-long-list">
        <VirtualList
          items={many}
          height={320}
          itemHeight={64}
          getKey={row => row.id}
          renderItem={renderRow}
        />
      </div>
    </KitSection>
  );
}
