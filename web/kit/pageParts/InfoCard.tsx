/*
 * Renders a titled section: `extra` follows the title inside the header, and the children come
 * below the header.
 */
import type { ReactNode } from 'react';
import './InfoCard.css';

type InfoCardProps = { title: ReactNode; extra?: ReactNode; children?: ReactNode };

export const InfoCard = ({ title, extra, children }: InfoCardProps) => (
  <section className="info-card">
    <header className="info-card-header">
      <h3 className="info-card-title">{title}</h3>
      {extra}
    </header>
    {children}
  </section>
);
