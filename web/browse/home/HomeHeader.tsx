/*
 * Draws the chips of the home page and, for brand admins who are online, a button that leads to
 * the page for creating music. Which chips are offered comes partly from the store and partly from
 * the caller, who knows the downloads. A click only stores the section; the page and the active
 * chip then follow from the store.
 */
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { homeActions } from '../../core/home/homeSlice';
import type { HomeSection } from '../../core/home/homeTypes';
import { ROUTES } from '../../core/pages/routes';
import { useIsOffline } from '../../core/service/network';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { BaseButton } from '../../kit/buttons/BaseButton';
import { PlusIcon } from '../../kit/icons/actionIcons';
import { SectionChips } from '../ChipPage';
import { selectHomeSection, selectOfferedSections } from './homeStatus';

/** Chips that select which section of the home page is shown. */
export function HomeHeader({ hasDownloads }: { hasDownloads: boolean }) {
  // The first namespace is the default, so the chip texts come from "home", and the button has to
  // name "navbar".
  const { t } = useTranslation(['home', 'navbar']);
  const section = useAppSelector(selectHomeSection);
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const isOnline = !useIsOffline();
  const dispatch = useAppDispatch();
  const navigate = useNavigate();

  const offered = { ALL: true, ...useAppSelector(selectOfferedSections), DOWNLOADED: hasDownloads };
  // This list sets the order of the chips; `offered` only decides which of them stay.
  const sections: HomeSection[] = ['ALL', 'STATIONS', 'PLAYLISTS', 'SCHEDULES', 'DOWNLOADED'];
  return (
    <SectionChips
      chips={sections.filter(value => offered[value]).map(value => ({ section: value, text: t(value) }))}
      active={section}
      onChoose={value => dispatch(homeActions.setSection(value))}
    >
      {isBrandAdmin && isOnline && (
        <BaseButton
          className="home-create"
          size="small"
          icon={<PlusIcon size={14} />}
          title={t('Create', { ns: 'navbar' })}
          onClick={() => void navigate(ROUTES.CREATE)}
        />
      )}
    </SectionChips>
  );
}
