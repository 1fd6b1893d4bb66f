/*
 * Renders a settings section whose heading, if collapsible, is a button that toggles the content.
 * Collapsing only sets `hidden` on the content, so inputs inside keep their state and effects keep
 * running.
 */
import { useId, useState, type ReactNode } from 'react';
import { InfoTip } from '../hints/InfoTip';
import { CaretDownIcon } from '../icons/signIcons';
import './SettingsSection.css';

type SettingsSectionProps = {
  title: string;
  subtitle?: string;
  /** Shown by the info icon beside the title. */
  help?: string;
  collapsible?: boolean;
  defaultOpen?: boolean;
  children: ReactNode;
};

/** A section of a settings page. Its content stays mounted while it is collapsed. */
export function SettingsSection({
  title,
  subtitle,
  help,
  collapsible = true,
  defaultOpen = true,
  children,
}: SettingsSectionProps) {
  // Ties the button's `aria-controls` to its content, and differs per instance, so a page can hold
  // several sections.
  const id = useId();
  // `defaultOpen` counts only at mount; later changes to it do not open or close the section.
  const [isOpen, setIsOpen] = useState(defaultOpen);
  // Without a button the user could not open the section, so a fixed one is shown even when
  // `defaultOpen` is false.
  const isShown = isOpen || !collapsible;
  return (
    <section className="settings-section">
      <header className="settings-section-header">
        <div>
          <h2>
            {collapsible ? (
              <button
                type="button"
                aria-expanded={isOpen}
                aria-controls={id}
                onClick={() => setIsOpen(!isOpen)}
              >
                {title}
              </button>
            ) : (
              title
            )}
          </h2>
          {help && <InfoTip text={help} size={16} />}
          {subtitle && <p>{subtitle}</p>}
        </div>
        {collapsible && <CaretDownIcon className={isOpen ? 'is-open' : ''} />}
      </header>
      <div id={id} hidden={!isShown}>
        {children}
      </div>
    </section>
  );
}
