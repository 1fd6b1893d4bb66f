import type { RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { homeActions } from '../../core/home/homeSlice';
import type { HomeSection } from '../../core/home/homeTypes';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import {
  selectMyPlaylistsCount,
  selectMySchedulesCount,
  selectMyStationsCount,
} from '../../core/library/librarySelectors';
import { ROUTES } from '../../core/routes';
import { BaseButton } from '../../kit/base/buttons/BaseButton';
import { Chip } from '../../kit/base/chips/Chip';
import { PlusIcon } from '../../kit/base/icons/actionIcons';
import { DEFAULT_BACKGROUND_COLOR } from '../../kit/base/pictures/imageColours';
import { useIsMobile } from '../../kit/base/screen/windowWidth';
import { StickyPageHeader } from '../../kit/base/pageParts/StickyPageHeader';

type HomeHeaderProps = {
  container?: RefObject<HTMLElement | null>;
  sectionContainer: RefObject<HTMLElement | null>;
  hasDownloads: boolean;
};

/** Stays at the top while the page scrolls; on phones it scrolls along. */
export function HomeHeader({ container, sectionContainer, hasDownloads }: HomeHeaderProps) {
  const isMobile = useIsMobile();
  const content = <SectionChips hasDownloads={hasDownloads} />;
  if (isMobile) return <header className="home-header">{content}</header>;
  return (
    <header className="home-header">
      <StickyPageHeader
        color={DEFAULT_BACKGROUND_COLOR}
        container={container}
        sectionContainer={sectionContainer}
        activeHeider={20}
      >
        {content}
      </StickyPageHeader>
    </header>
  );
}

function SectionChips({ hasDownloads }: Pick<HomeHeaderProps, 'hasDownloads'>) {
  const { t } = useTranslation(['home', 'navbar']);
  const section = useAppSelector(({ home }) => home.section);
  const { canHandlePreMadeStations, canHandlePreMadePlaylists } = useAppSelector(({ auth }) => auth);
  const hasStations = useAppSelector(selectMyStationsCount) > 0;
  const hasPlaylists = useAppSelector(selectMyPlaylistsCount) > 0;
  const hasSchedules = useAppSelector(selectMySchedulesCount) > 0;
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const dispatch = useAppDispatch();
  const navigate = useNavigate();

  const offered: Record<HomeSection, boolean> = {
    ALL: true,
    STATIONS: hasStations || canHandlePreMadeStations,
    PLAYLISTS: hasPlaylists || canHandlePreMadePlaylists,
    SCHEDULES: hasSchedules,
    DOWNLOADED: hasDownloads,
  };
  const sections: HomeSection[] = ['ALL', 'STATIONS', 'PLAYLISTS', 'SCHEDULES', 'DOWNLOADED'];
  return (
    <div className="home-chips">
      {sections
        .filter(value => offered[value])
        .map(value => (
          <Chip
            key={value}
            text={t(value)}
            active={value === section}
            ariaPressed={value === section}
            onClick={() => dispatch(homeActions.setSection(value))}
          />
        ))}
      {isBrandAdmin && (
        <BaseButton
          className="home-create"
          size="small"
          icon={<PlusIcon size={14} />}
          title={t('Create', { ns: 'navbar' })}
          onClick={() => void navigate(ROUTES.CREATE)}
        />
      )}
    </div>
  );
}
