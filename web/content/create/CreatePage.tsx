/*
 * Lets the user pick what to create and shows details of that choice. The choice is kept in the
 * `type` query parameter, not in component state: the menu writes it, and the next render reads it
 * back. The menu and the details work from one list, which holds the kinds whose permission the
 * user has.
 */
import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { useSearchParams } from 'react-router';
import { selectHasPermission, useHasPermission } from '../../core/auth/permissions';
import { useQueryChange } from '../../core/pages/useQueryChange';
import { useAppSelector } from '../../core/store/hooks';
import type { PageHeaderRefs, PageProps } from '../../kit/pageParts/pageProps';
import { StickyPageHeader } from '../../kit/pageParts/StickyPageHeader';
import { useIsWindowUpTo } from '../../kit/screen/windowWidth';
import { CREATE_KINDS, CREATE_TYPES } from './createKinds';
import { KindDetails } from './KindDetails';
import { Menu } from './Menu';
import './CreatePage.css';

export function CreatePage({ container }: PageProps) {
  const page = useRef<HTMLDivElement>(null);
  return (
    <div ref={page} className="create-page">
      <CreateHeader container={container} sectionContainer={page} />
      <CreateContent />
    </div>
  );
}

function CreateHeader(containers: PageHeaderRefs) {
  const { t } = useTranslation('creation');
  const title = t('Create your vibe');
  return (
    <>
      <StickyPageHeader color="#292929" hiddenContent {...containers}>
        <p className="create-bar-title">{title}</p>
      </StickyPageHeader>
      <header className="create-header">
        <h1>{title}</h1>
        <p>{t('CREATE_HEADER_DESCRIPTION')}</p>
      </header>
    </>
  );
}

function CreateContent() {
  const { t } = useTranslation('creation');
  const isNarrow = useIsWindowUpTo('narrowForms');
  const [query] = useSearchParams();
  const changeQuery = useQueryChange();
  const hasAi = useHasPermission('ai:station-suggest');
  // Joined to a string such as `playlists,schedule`, because a filtered array would be a new
  // reference on each run and cause needless renders.
  const allowed = useAppSelector(state =>
    CREATE_KINDS.filter(({ permission }) => selectHasPermission(state, permission))
      .map(({ type }) => type)
      .join(),
  );
  // Without any permission, `allowed` is empty and splits into one empty text, which matches no
  // type.
  const kinds = CREATE_KINDS.filter(({ type }) => allowed.split(',').includes(type));
  const selected = CREATE_TYPES.find(type => type === query.get('type')) ?? 'stations';
  // With `playlists,schedule` allowed and no `type` in the URL, `selected` is `stations`, so the
  // playlist details show while no tab is marked. An empty list draws no details.
  const shown = kinds.find(({ type }) => type === selected) ?? kinds[0];
  return (
    <div className={`create-content ${isNarrow ? 'is-narrow' : ''}`}>
      <div>
        <h2 className="create-label">{t('Build your music experience')}</h2>
        <Menu
          items={kinds}
          selectedKey={selected}
          isMobile={isNarrow}
          showAiBadge={hasAi}
          onSelect={type => changeQuery({ type })}
        />
      </div>
      {shown && <KindDetails shown={shown} hasAi={hasAi} />}
    </div>
  );
}
