import type { RefObject } from 'react';
import { useAppSelector } from '../../core/hooks';
import { HomeSections } from './HomeSections';
import { useHomeLoads } from './useHomeLoads';

export type HomePageProps = {
  /** What scrolls the page. */
  container?: RefObject<HTMLElement | null>;
};

/** What was played, what suits the business, and the library. */
export function HomePage({ container }: HomePageProps) {
  const isSignedIn = useAppSelector(({ auth }) => auth.user !== null);
  return (
    isSignedIn && (
      <>
        <HomeLoads />
        <HomeSections container={container} />
      </>
    )
  );
}

function HomeLoads() {
  useHomeLoads();
  return null;
}
