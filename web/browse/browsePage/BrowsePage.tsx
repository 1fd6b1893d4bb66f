/*
 * Shows one section of the browse page at a time, chosen by the `section` parameter of the URL. A
 * chip only navigates; the new URL then selects the section, which is also stored for the next
 * visit without a parameter. The page itself starts the loads for moods and curated music, so they
 * don't depend on the section that is open. The sections and the header read the results from the
 * store.
 */
import { useEffect, useLayoutEffect, type ReactElement } from 'react';
import { useTranslation } from 'react-i18next';
import { useSearchParams } from 'react-router';
import { fetchCuratedPlaylists, fetchCuratedStations, fetchMoods } from '../../core/browse/browseOperations';
import { browseActions } from '../../core/browse/browseSlice';
import type { BrowseSection } from '../../core/browse/browseTypes';
import { useQueryChange } from '../../core/pages/useQueryChange';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { PageProps } from '../../kit/pageParts/pageProps';
import { useIsMobile } from '../../kit/screen/windowWidth';
import { BusinessTypesRow, GenresRow, MoodsRow } from '../categories/CategoryRows';
import { ChipPage, SectionChips } from '../ChipPage';
import { PhoneSearchField } from '../PhoneSearchField';
import { browsePath, useGoTo } from '../searchAddress';
import { BrowseAllSections, BrowsePremadeSections } from './BrowseSections';

/**
 * Also the list of valid sections, since `isSection` checks against its keys. The elements are
 * created once, so they can't take props from the page.
 */
const SECTIONS: Record<BrowseSection, ReactElement> = {
  ALL: <BrowseAllSections />,
  GENRES: <GenresRow showAll />,
  MOODS: <MoodsRow showAll />,
  BUSINESS: <BusinessTypesRow showAll />,
  PLAYLISTS: <BrowsePremadeSections kind="playlists" />,
  STATIONS: <BrowsePremadeSections kind="stations" />,
};

/**
 * `Object.hasOwn` ignores inherited names. With the `in` operator, `?section=toString` would pass
 * as a section.
 */
const isSection = (value: string | null): value is BrowseSection =>
  value !== null && Object.hasOwn(SECTIONS, value);

/** Music by genre, mood and business type, and pre-made stations and playlists. */
export function BrowsePage({ container }: PageProps) {
  const { t } = useTranslation('navbar');
  // Signed-out visitors get the section without chips or search field.
  const isSignedIn = useAppSelector(({ auth }) => auth.user !== null);
  const section = useSection();
  useBrowseLoads();
  // A new section starts at the top instead of at the scroll position of the last one. As a layout
  // effect, it does so before the browser paints.
  useLayoutEffect(() => {
    container?.current?.scrollTo({ top: 0 });
  }, [container, section]);
  return (
    <ChipPage
      title={t('Explore')}
      container={container}
      header={isSignedIn && <BrowseHeader section={section} />}
    >
      {SECTIONS[section]}
    </ChipPage>
  );
}

/** The section in the URL. If there is none, the last visited one is added to the URL, so that Back returns to it. */
function useSection(): BrowseSection {
  const asked = useSearchParams()[0].get('section');
  const stored = useAppSelector(({ browse }) => browse.section);
  // The URL wins over the stored section, and invalid values are skipped. With `?section=FOO` and
  // MOODS in the store the result is MOODS; if neither is valid, it is GENRES.
  const section = [asked, stored].find(isSection) ?? 'GENRES';
  const changeQuery = useQueryChange();
  const dispatch = useAppDispatch();
  useEffect(() => {
    // Only a section that the URL really names is stored. Otherwise the URL is completed first,
    // and the effect runs again with the new parameter and stores it then.
    if (asked === section) dispatch(browseActions.setSection(section));
    else changeQuery({ section });
  }, [asked, section, changeQuery, dispatch]);
  return section;
}

function useBrowseLoads() {
  // Falsy while signed out, even if the permission is set. The effect below depends on it, so the
  // load starts as soon as both are there.
  const mayHandlePlaylists = useAppSelector(({ auth }) => auth.user && auth.canHandlePreMadePlaylists);
  const mayHandleStations = useAppSelector(({ auth }) => auth.user && auth.canHandlePreMadeStations);
  const dispatch = useAppDispatch();
  // Needs neither a user nor a permission, unlike the two loads below.
  useEffect(() => {
    void dispatch(fetchMoods());
  }, [dispatch]);
  useEffect(() => {
    if (mayHandlePlaylists) void dispatch(fetchCuratedPlaylists());
  }, [mayHandlePlaylists, dispatch]);
  useEffect(() => {
    if (mayHandleStations) void dispatch(fetchCuratedStations());
  }, [mayHandleStations, dispatch]);
}

/**
 * Chips for pre-made playlists and stations appear only with the matching permission. The search
 * field is added on phones only.
 */
function BrowseHeader({ section }: { section: BrowseSection }) {
  // The first namespace is the default one, so only ALL has to name `home`.
  const { t } = useTranslation(['browse', 'home']);
  const { canHandlePreMadeStations, canHandlePreMadePlaylists } = useAppSelector(({ auth }) => auth);
  // Also false until the moods are loaded, so the chip starts out disabled and becomes usable when
  // they arrive.
  const hasMoods = useAppSelector(({ browse }) => browse.moods.length > 0);
  const goTo = useGoTo();
  const isMobile = useIsMobile();
  return (
    <>
      {isMobile && <PhoneSearchField />}
      <SectionChips<BrowseSection>
        active={section}
        onChoose={chosen => goTo(browsePath(chosen))}
        chips={[
          { section: 'ALL', text: t('ALL', { ns: 'home' }) },
          { section: 'GENRES', text: t('GENRES') },
          { section: 'MOODS', text: t('MOODS'), isDisabled: !hasMoods },
          { section: 'BUSINESS', text: t('BUSINESS') },
          ...(canHandlePreMadePlaylists ? [{ section: 'PLAYLISTS', text: t('PLAYLISTS') } as const] : []),
          ...(canHandlePreMadeStations ? [{ section: 'STATIONS', text: t('STATIONS') } as const] : []),
        ]}
      />
    </>
  );
}
