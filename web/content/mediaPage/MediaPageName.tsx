import './MediaPageName.css';

type MediaPageNameProps = {
  name: string;
  /** Opens the item's editor. */
  onEdit?: () => void;
};

/** The heading of an item's page. */
export function MediaPageName({ name, onEdit }: MediaPageNameProps) {
  const text = (
    <span className="media-page-name" title={name}>
      {name}
    </span>
  );
  return (
    <h1>
      {onEdit ? (
        <button type="button" onClick={onEdit}>
          {text}
        </button>
      ) : (
        text
      )}
    </h1>
  );
}
