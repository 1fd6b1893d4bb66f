import { useLayoutEffect, useRef, useState, type CSSProperties, type ReactNode } from 'react';
import { lockedBy } from '../hints/description';
import { Tooltip } from '../hints/Tooltip';
import { moveFocusByArrows } from '../screen/arrowKeys';
import './SectionMenu.css';

export type Section<Key extends string> = {
  key: Key;
  label: string;
  /** Disables the tab; its tooltip shows this reason. */
  lockReason?: string;
  badge?: ReactNode;
};

type SectionMenuProps<Key extends string> = {
  sections: Section<Key>[];
  value: Key;
  onChange: (key: Key) => void;
};

/**
 * The tabs of a page, to the left of its sections, or above them in small windows. The element around both has the
 * class `sectioned-body`.
 */
export function SectionMenu<Key extends string>({ sections, value, onChange }: SectionMenuProps<Key>) {
  const list = useRef<HTMLDivElement>(null);
  const mark = useMark(
    list,
    [value, ...sections.map(({ label, badge }) => (badge ? `${label} +` : label))].join(),
  );
  return (
    <div
      ref={list}
      className="section-menu"
      role="tablist"
      tabIndex={-1}
      aria-label={sections.map(({ label }) => label).join(', ')}
      onKeyDown={moveFocusByArrows}
    >
      {sections.map(({ key, label: name, lockReason, badge }) => (
        <Tooltip key={key} title={lockReason}>
          <button
            type="button"
            role="tab"
            aria-selected={key === value}
            tabIndex={key === value ? 0 : -1}
            onClick={() => onChange(key)}
            {...lockedBy(lockReason)}
          >
            {name}
            {badge}
          </button>
        </Tooltip>
      ))}
      {mark && <i className={`section-menu-mark ${mark.isPlaced ? 'is-placed' : ''}`} style={mark.place} />}
    </div>
  );
}

type Mark = { place: CSSProperties; isPlaced: boolean };

/**
 * Returns the position of the highlight behind the selected tab; it slides to the next one. `content` changes when tabs
 * may have moved.
 */
function useMark(list: { current: HTMLElement | null }, content: string) {
  const [mark, setMark] = useState<Mark>();
  useLayoutEffect(() => {
    const measure = () => {
      const chosen = list.current?.querySelector<HTMLElement>('[aria-selected=true]');
      if (!chosen) {
        setMark(undefined);
        return;
      }
      const { offsetLeft: left, offsetTop: top, offsetWidth: width, offsetHeight: height } = chosen;
      setMark(before => ({ place: { left, top, width, height }, isPlaced: before?.isPlaced ?? false }));
    };
    measure();
    const chosen = list.current?.querySelector<HTMLElement>('[aria-selected=true]');
    // On phones the menu may be wider than the page: scroll to the selected tab.
    if (list.current && chosen) {
      list.current.scrollTo({
        left: chosen.offsetLeft - (list.current.clientWidth - chosen.offsetWidth) / 2,
      });
    }
    // At first the highlight has no transition: otherwise it would slide in from the corner.
    const frame = requestAnimationFrame(() => setMark(before => before && { ...before, isPlaced: true }));
    const observer = new ResizeObserver(measure);
    if (list.current) observer.observe(list.current);
    return () => {
      cancelAnimationFrame(frame);
      observer.disconnect();
    };
  }, [list, content]);
  return mark;
}
