/*
 * Mounts the requests of the home page together with its sections, and neither while nobody is
 * signed in.
 */
import { useAppSelector } from '../../core/store/hooks';
import type { PageProps } from '../../kit/pageParts/pageProps';
import { HomeSections } from './HomeSections';
import { useHomeLoads } from './useHomeLoads';

/** Recently played media, recommendations, and the library. */
export function HomePage({ container }: PageProps) {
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

/**
 * A component of its own, so that state changes in the hook don't re-render the sections.
 */
function HomeLoads() {
  useHomeLoads();
  return null;
}
