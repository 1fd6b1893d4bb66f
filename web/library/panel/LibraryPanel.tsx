/*
 * Lays out the library panel: a header, and below it either the user's list or, for signed-out
 * users, the sign-in card and a language button. Filters, search and load errors appear only while
 * a signed-in user has the panel expanded. Collapsing unmounts them, but the search text and the
 * filter live in the store and are still there afterwards.
 */
import { useRef } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { languageActions } from '../../core/auth/languageSlice';
import { yourLibraryActions } from '../../core/library/yourLibrarySlice';
import { ANCHORS } from '../../core/pages/anchors';
import { ROUTES } from '../../core/pages/routes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { selectIsLibraryCollapsed } from '../../core/ui/uiSelectors';
import { BaseButton } from '../../kit/buttons/BaseButton';
import { GlobeIcon } from '../../kit/icons/signIcons';
import { useIsWindowUpTo } from '../../kit/screen/windowWidth';
import { LANGUAGE_OPTIONS } from '../../texts/languages';
import { LibraryLoadError } from '../LibraryLoadError';
import { LibrarySignInCard } from '../LibrarySignInCard';
import { SearchField } from '../SearchField';
import { LibraryFilterChips } from './LibraryFilterChips';
import { LibraryPanelHeader } from './LibraryPanelHeader';
import { LibraryPanelList } from './LibraryPanelList';
import { LibraryViewMenu } from './LibraryViewMenu';
import './LibraryPanel.css';

/** Beside these pages, the list has less padding below its last row. */
const PAGES_WITH_LESS_ROOM: string[] = [ROUTES.PRICING, ROUTES.USER_PROFILE, ROUTES.LOCATIONS];

/** The user's library beside every page. */
export function LibraryPanel() {
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const { pathname } = useLocation();
  // `LibraryPanelList` gets the ref object of the element around it, not the element, which is
  // still null during the first render.
  const list = useRef<HTMLDivElement>(null);
  const isSignedIn = useAppSelector(({ auth }) => auth.user !== null);
  // Never collapsed in a drawer: otherwise the panel would change its look while the drawer closes.
  const isInDrawer = useIsWindowUpTo('drawers');
  // The drawer only overrides the stored setting and doesn't change it, so a collapsed panel is
  // collapsed again once the window is wide enough.
  const isCollapsed = useAppSelector(selectIsLibraryCollapsed) && !isInDrawer;

  const openPage = () => {
    dispatch(uiActions.collapseLibrary());
    // `navigate` may return a promise, and `void` marks that it is deliberately not awaited.
    void navigate(ROUTES.MY_LIBRARY);
  };
  // The padding depends on the exact path: `ROUTES.PRICING` itself gives 20, while a longer path
  // that starts with it gives 72.
  return (
    <section id={ANCHORS.yourLibrarySection} className={`library-panel ${isCollapsed ? 'is-collapsed' : ''}`}>
      <LibraryPanelHeader isCollapsed={isCollapsed} onOpenPage={openPage} />
      {isSignedIn && !isCollapsed && (
        <div className="library-panel-filters">
          <LibraryFilterChips />
          <div className="library-panel-search">
            <LibrarySearchField />
            <LibraryViewMenu />
          </div>
          <LibraryLoadError />
        </div>
      )}
      <div ref={list} className="library-panel-list">
        {isSignedIn ? (
          <LibraryPanelList
            list={list}
            isCollapsed={isCollapsed}
            listBottomPadding={PAGES_WITH_LESS_ROOM.includes(pathname) ? 20 : 72}
          />
        ) : (
          <>
            <LibrarySignInCard />
            <LanguageButton />
          </>
        )}
      </div>
    </section>
  );
}

function LibrarySearchField() {
  const dispatch = useAppDispatch();
  // Selected here and not in `LibraryPanel`, so that typing doesn't render the whole panel through
  // this value.
  const search = useAppSelector(({ yourLibrary }) => yourLibrary.search);
  return (
    <SearchField value={search} onChange={text => dispatch(yourLibraryActions.setSearch({ search: text }))} />
  );
}

function LanguageButton() {
  const dispatch = useAppDispatch();
  // The store holds the language's value, and the button shows the label of the matching option.
  // Without a match the title is `undefined`.
  const language = useAppSelector(state => state.language.language);
  return (
    <BaseButton
      size="small"
      icon={<GlobeIcon />}
      title={LANGUAGE_OPTIONS.find(({ value }) => value === language)?.label}
      onClick={() => dispatch(languageActions.openLanguageModal())}
    />
  );
}
