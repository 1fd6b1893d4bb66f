import { useMemo } from 'react';
import { ANCHORS } from '../../core/anchors';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { useAppSelector } from '../../core/hooks';
import { useLabelPreferences } from '../../core/labels';
import { selectZones } from '../../core/zones/zonesSelectors';
import { CaretDownIcon } from '../../kit/base/icons/signIcons';
import { ActionMenuDropdown, type ShowMenu } from '../../kit/base/menus/ActionMenuDropdown';
import { MenuButton } from '../../kit/base/menus/MenuButton';
import { useOfflineReason } from '../useOfflineReason';
import { hasMedia, keepAllowed, selectLibraryMedia } from '../defaultMedia/libraryMedia';
import { buildMediaGroups } from '../defaultMedia/mediaGroups';
import { useAssignMedia } from '../defaultMedia/useAssignMedia';

/** What can be done with all zones of the account at once. */
export function GlobalLocationsActions() {
  const { t } = useLabelPreferences();
  const lockReason = useOfflineReason();
  const isEmpty = useAppSelector(({ locations }) => locations.locations.length === 0);
  if (isEmpty) return null;
  return (
    <span id={ANCHORS.tourGlobalActions}>
      <ActionMenuDropdown
        trigger={['click']}
        placement="bottomRight"
        items={show => <GlobalEntries>{show}</GlobalEntries>}
      >
        <MenuButton size="small" lockReason={lockReason}>
          {t('Global Actions')}
          <CaretDownIcon />
        </MenuButton>
      </ActionMenuDropdown>
    </span>
  );
}

function GlobalEntries({ children: show }: { children: ShowMenu }) {
  const { t, tLabel } = useLabelPreferences();
  const zones = useAppSelector(selectZones);
  const library = useAppSelector(selectLibraryMedia);
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  const assign = useAssignMedia();
  const media = useMemo(
    () => (isBrandAdmin ? library : keepAllowed(library, zones)),
    [isBrandAdmin, library, zones],
  );
  if (!hasMedia(media)) {
    return show([{ key: 'none', label: t('No authorized media available'), disabled: true }]);
  }
  return show([
    {
      key: 'media',
      label: tLabel('Set default media to play on all zones'),
      children: buildMediaGroups(media, t, picked => {
        void assign(
          zones.map(({ id }) => id),
          picked,
          zones,
        );
      }),
    },
  ]);
}
