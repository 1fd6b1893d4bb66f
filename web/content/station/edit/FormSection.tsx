/*
 * Renders a titled part of a form whose heading is a button that folds the fields below it. The
 * parent owns the folded state: a click only calls `onToggle`, and the new state comes back as
 * `isFolded`. The children stay mounted in both states, since only the `hidden` attribute changes.
 */
import { useId, type ReactNode } from 'react';
import { CaretDownIcon } from '../../../kit/icons/signIcons';
import './FormSection.css';

type FormSectionProps = {
  title: string;
  isFolded: boolean;
  onToggle: () => void;
  className?: string;
  children: ReactNode;
};

/** A collapsible section of a form. Its fields keep their values while it is collapsed. */
export function FormSection({ title, isFolded, onToggle, className = '', children }: FormSectionProps) {
  // Links the button to the fields through `aria-controls`; a generated id stays unique when
  // several sections are on one page.
  const id = useId();
  return (
    <section className={`form-section ${isFolded ? 'is-folded' : ''} ${className}`}>
      <h2>
        <button
          type="button"
          className="form-section-title"
          aria-expanded={!isFolded}
          aria-controls={id}
          onClick={onToggle}
        >
          {title}
          <CaretDownIcon size={20} />
        </button>
      </h2>
      <div id={id} className="form-section-fields" hidden={isFolded}>
        {children}
      </div>
    </section>
  );
}
