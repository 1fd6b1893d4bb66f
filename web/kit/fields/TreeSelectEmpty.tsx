/*
 * Draws a search icon with a title, and adds the description only if there is one, so that no
 * empty element takes up room.
 */
import { SearchIcon } from '../icons/navigationIcons';
import './TreeSelectEmpty.css';

export const TreeSelectEmpty = ({ title, description }: { title: string; description?: string }) => (
  <div className="tree-select-empty">
    <span className="tree-select-empty__icon">
      <SearchIcon />
    </span>
    <span className="tree-select-empty__title">{title}</span>
    {description && <span className="tree-select-empty__description">{description}</span>}
  </div>
);
