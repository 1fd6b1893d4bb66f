import { useRef, type RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import { PageHeader } from '../../kit/base/pageParts/PageHeader';
import { PricingPlans } from './PricingPlans';

/** The plans inside of the signed-in frame. */
export function PricingPage({ container }: { container?: RefObject<HTMLElement | null> }) {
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
