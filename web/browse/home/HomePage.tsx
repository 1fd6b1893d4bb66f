import type { RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppSelector } from '../../core/hooks';
import { VISUALLY_HIDDEN_STYLE } from '../../kit/base/screen/visuallyHidden';
import { HomeSections } from './HomeSections';
import { useHomeLoads } from './useHomeLoads';

export type HomePageProps = {
  /** What scrolls the page. */
  container?: RefObject<HTMLElement | null>;
};

/** What was played, what suits the business, and the library. */
export function HomePage({ container }: HomePageProps) {
  const { t } = useTranslation('navbar');
  const isSignedIn = useAppSelector(({ auth }) => auth.user !== null);
  return (
    isSignedIn && (
      <>
        <HomeLoads />
        <h1 style={VISUALLY_HIDDEN_STYLE}>{t('Home')}</h1>
        <HomeSections container={container} />
      </>
    )
  );
}

function HomeLoads() {
  useHomeLoads();
  return null;
}
