/*
 * Draws the page with the permissions of location admins: a menu and a column of cards, both built
 * from `SECTIONS`, so that they share one order. The cards receive no permissions as props;
 * loading is dispatched to the store, and the page itself learns only whether the latest attempt
 * has failed. The section hook connects the menu with the URL and with the scroll position, for
 * which it needs the ref of the page and that of its scrolling container.
 */
import { useEffect, useRef, useState } from 'react';
import { useLabelPreferences } from '../../core/labels';
import { useAppDispatch } from '../../core/store/hooks';
import { fetchPermissions } from '../../core/users/permissionsOperations';
import { LoadError } from '../../kit/pageParts/EmptyState';
import type { PageProps } from '../../kit/pageParts/pageProps';
import { SectionMenu } from '../../kit/pageParts/SectionMenu';
import { TintedHeader } from '../../kit/pageParts/TintedHeader';
import { LanguageChips } from '../settings/LanguageChips';
import { MusicGenresCard } from './MusicGenresCard';
import { PermissionCard, PermissionCardBody } from './PermissionCard';
import { SECTION_TITLES, SECTIONS, SWITCHES, type SectionKey } from './permissionSections';
import { usePermissionSections } from './usePermissionSections';
import './PermissionsPage.css';

/** What the location admins of the brand may do. */
export function PermissionsPage({ container }: PageProps) {
  const { tLocationLabel } = useLabelPreferences();
  const page = useRef<HTMLElement>(null);
  // `page` has to enclose the cards, because the hook looks for the selected section inside it.
  // Without a `container` the URL still changes, but nothing scrolls.
  const { section, showSection } = usePermissionSections(container, page);
  const { hasFailed, retry } = useLoadedPermissions();

  const text = (key: string) => tLocationLabel(key, { ns: 'permissions' });
  const nameOf = (key: SectionKey) => text(SECTION_TITLES[key]);
  return (
    <section ref={page}>
      <TintedHeader
        container={container}
        sectionContainer={page}
        title={text('Permissions')}
        text={text('permissionsHint')}
      />
      <div className="sectioned-body">
        <SectionMenu
          sections={SECTIONS.map(key => ({ key, label: nameOf(key) }))}
          value={section}
          onChange={showSection}
        />
        <div className="permissions-sections">
          {hasFailed && <LoadError onRetry={retry} />}
          {SECTIONS.map(key => (
            <PermissionCard key={key} id={key} title={nameOf(key)}>
              {key === 'languages' ? (
                <div className="settings-box is-padded">
                  <p className="permissions-text">{text('languageSitePermissionTitle')}</p>
                  <LanguageChips />
                </div>
              ) : key === 'genres' ? (
                <MusicGenresCard />
              ) : (
                <PermissionCardBody switches={SWITCHES[key]} />
              )}
            </PermissionCard>
          ))}
        </div>
      </div>
    </section>
  );
}

/** Loads the permissions on each visit. A 403 is no error: users who can't manage permissions see their own. */
function useLoadedPermissions() {
  const dispatch = useAppDispatch();
  const [attempt, setAttempt] = useState(1);
  // Attempts count from 1, so 0 means that none has failed yet.
  const [failedAttempt, setFailedAttempt] = useState(0);
  useEffect(() => {
    void dispatch(fetchPermissions()).then(outcome => {
      // The promise of a dispatched thunk resolves even when the request was refused, so a `catch`
      // would not notice it. A rejection without a payload leaves `refusal` undefined and shows no
      // error.
      const refusal = fetchPermissions.rejected.match(outcome) ? outcome.payload : undefined;
      // Keeps the number of the attempt instead of a flag. If attempt 1 fails, both numbers are 1
      // and the error appears; a retry makes `attempt` 2, which hides the error at once and runs
      // the effect again. A late failure of attempt 1 can't bring it back.
      if (refusal && refusal.status !== 403) setFailedAttempt(attempt);
    });
  }, [dispatch, attempt]);
  return { hasFailed: failedAttempt === attempt, retry: () => setAttempt(attempt + 1) };
}
