/*
 * Puts the page header above the plans, which `PricingPlans` loads and draws by itself; since it
 * gets no `showHero` here, it adds neither a second heading nor a checkout dialog.
 */
import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { PageHeader } from '../../kit/pageParts/PageHeader';
import type { PageProps } from '../../kit/pageParts/pageProps';
import { PricingPlans } from './PricingPlans';

/** The plans for signed-in users. */
export function PricingPage({ container }: PageProps) {
  const { t } = useTranslation('pricing');
  const page = useRef<HTMLElement>(null);
  return (
    <section ref={page}>
      <PageHeader
        container={container}
        sectionContainer={page}
        title={t('Plans & pricing')}
        subtitle={t(
          'Explore different plans to suit your business. From essential music streaming to a premium level of control.',
        )}
        margin={0}
      />
      <PricingPlans />
    </section>
  );
}
