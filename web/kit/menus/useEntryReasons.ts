/*
 * Rewrites menu entries so that a disabled one with a title opens a tooltip on hover or focus. The
 * caller passes its entries through `explain` and renders the returned `tip`. All entries share
 * that one tooltip, so `reason` holds the text of the entry entered last.
 */
import { useState, type FocusEvent, type PointerEvent } from 'react';
import { description } from '../hints/description';
import { useTip } from '../hints/Tooltip';
import type { MenuItem } from './searchableMenu';
import { hasChildren } from './useLongMenus';

/** Disabled entries show their `title` as a tooltip, and the arrow keys reach them. */
export function useEntryReasons() {
  const tip = useTip();
  const [reason, setReason] = useState('');

  const explain = (entry: MenuItem): MenuItem => {
    if (entry && 'disabled' in entry && entry.disabled && 'title' in entry && entry.title) {
      const { title } = entry;
      const show = ({ currentTarget }: PointerEvent | FocusEvent) => {
        setReason(title);
        tip.open(currentTarget);
      };
      const attributes = {
        tabIndex: -1,
        ...description(title),
        onPointerEnter: show,
        // A touch pointer leaves as soon as the finger lifts, so closing at once would hide the
        // reason before it can be read.
        onPointerLeave: ({ pointerType }: PointerEvent) =>
          pointerType === 'touch' ? tip.closeLater() : tip.close(),
        onFocus: show,
        onBlur: tip.close,
      };
      // `title` must follow the spread: it blanks the entry's own title, whose text the tooltip
      // now shows.
      return { ...entry, title: '', ...attributes };
    }
    return hasChildren(entry) ? Object.assign({}, entry, { children: entry.children.map(explain) }) : entry;
  };
  return { explain, tip: tip.draw(reason) };
}
