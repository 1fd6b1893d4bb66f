/*
 * Draws one titled group of sidebar items, shortened until the user expands it. An item can reach
 * the slot editor in two ways: a drag reports it to the parent through `onDragStart`, and a click
 * dispatches `planItem` directly, without a start time. The items are memoized, so expanding a
 * group doesn't render the rows again that are already shown.
 */
import { memo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppDispatch } from '../../../core/store/hooks';
import { LazyImage } from '../../../kit/pictures/LazyImage';
import { planItem } from './planItem';
import type { SidebarMediaItem } from './sidebarItems';

export type SidebarDrag = { onDragStart: (item: SidebarMediaItem) => void; onDragEnd: () => void };

type SidebarSectionProps = SidebarDrag & { title: string; items: readonly SidebarMediaItem[] };

/**
 * With 5 items there is no button. With 6, the button reveals the last one.
 */
const SHORT = 5;

export function SidebarSection({ title, items, ...drag }: SidebarSectionProps) {
  const { t } = useTranslation('artist');
  // Belongs to the section and not to its items, so a section stays expanded when a search changes
  // its list, as long as it isn't emptied and removed.
  const [isLong, setIsLong] = useState(false);
  return (
    <section className="schedule-sidebar-section">
      <h3>{title}</h3>
      {(isLong ? items : items.slice(0, SHORT)).map(item => (
        <SidebarItem key={`${item.type}:${item.id}`} item={item} {...drag} />
      ))}
      {items.length > SHORT && (
        <button
          type="button"
          className="schedule-sidebar-more"
          aria-expanded={isLong}
          onClick={() => setIsLong(!isLong)}
        >
          {t(isLong ? 'Show less' : 'Show more')}
        </button>
      )}
    </section>
  );
}

/** An item to drag into the calendar. A click opens the slot editor instead, for users who can't drag. */
const SidebarItem = memo(function SidebarItem({
  item,
  onDragStart,
  onDragEnd,
}: SidebarDrag & { item: SidebarMediaItem }) {
  const dispatch = useAppDispatch();
  // A description of blanks counts as none, so that no empty line is drawn.
  const description = item.description?.trim();
  return (
    <button
      type="button"
      draggable
      className="schedule-sidebar-item"
      onClick={() => void dispatch(planItem(item))}
      onDragStart={({ dataTransfer }) => {
        // Some browsers don't start a drag that carries no data. The full view doesn't read this
        // text: it gets the item through `onDragStart`.
        dataTransfer.setData('text/plain', item.id);
        dataTransfer.effectAllowed = 'copy';
        onDragStart(item);
      }}
      onDragEnd={onDragEnd}
    >
      <LazyImage src={item.image} defaultSrc={item.fallbackImage} alt="" draggable={false} />
      <span className="name-lines">
        <strong title={item.name}>{item.name}</strong>
        {description && <span title={description}>{description}</span>}
      </span>
    </button>
  );
});
