import type { ReactNode } from 'react';

type KitSectionProps = { title: string; isWide?: boolean; children: ReactNode };

export const KitSection = ({ title, isWide, children }: KitSectionProps) => (
  <section className={`kit-section ${isWide ? 'is-wide' : ''}`}>
    <h2 className="kit-section-title">{title}</h2>
    {children}
  </section>
);

export const LONG_TEXT =
  'Donaudampfschifffahrtsgesellschaft and everything that belongs to it, upstairs and downstairs';

export const doNothing = () => {};
