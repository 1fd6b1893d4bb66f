/*
 * Offers a menu that sets the default media of the zones of all locations in one go. The button
 * holds the assignment hook and shows its progress, while the entries are worked out by a
 * component inside the menu, which combines the library, the zones and the user's role. A chosen
 * medium goes back up through assign, together with the zones it is meant for.
 */
import { useMemo } from 'react';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { useLabelPreferences } from '../../core/labels';
import { selectLocationZones } from '../../core/locations/locationsSelectors';
import { ANCHORS } from '../../core/pages/anchors';
import { useAppSelector } from '../../core/store/hooks';
import { ActionMenuDropdown, type ShowMenu } from '../../kit/menus/ActionMenuDropdown';
import { AssignButton } from '../defaultMedia/AssignButton';
import { hasMedia, keepAllowed, selectLibraryMedia } from '../defaultMedia/libraryMedia';
import { buildMediaGroups } from '../defaultMedia/mediaGroups';
import { useAssignMedia } from '../defaultMedia/useAssignMedia';

/** Actions for the zones of all locations. */
export function GlobalLocationsActions() {
  const { t } = useLabelPreferences();
  // Selects a boolean rather than the list, so that changes within the locations don't re-render
  // the button.
  const isEmpty = useAppSelector(({ locations }) => locations.locations.length === 0);
  // Called here and not in the entries, because the button has to show the progress after the menu
  // has closed.
  const { assign, progress } = useAssignMedia('all zones');
  if (isEmpty) return null;
  return (
    <span id={ANCHORS.tourGlobalActions}>
      <ActionMenuDropdown
        trigger={['click']}
        placement="bottomRight"
        items={show => <GlobalEntries assign={assign}>{show}</GlobalEntries>}
      >
        <AssignButton progress={progress}>{t('Global Actions')}</AssignButton>
      </ActionMenuDropdown>
    </span>
  );
}

type GlobalEntriesProps = Pick<ReturnType<typeof useAssignMedia>, 'assign'> & { children: ShowMenu };

/**
 * The child is a function that takes the menu items and returns what to draw. This form lets the
 * entries use hooks although they are built for a menu.
 */
function GlobalEntries({ assign, children: show }: GlobalEntriesProps) {
  const { t, tLabel } = useLabelPreferences();
  const zones = useAppSelector(selectLocationZones);
  const library = useAppSelector(selectLibraryMedia);
  const isBrandAdmin = useAppSelector(selectIsBrandAdmin);
  // Brand admins choose from the whole library, other users only from what keepAllowed leaves for
  // these zones. The result is kept until one of the three inputs changes.
  const media = useMemo(
    () => (isBrandAdmin ? library : keepAllowed(library, zones)),
    [isBrandAdmin, library, zones],
  );
  // A disabled entry explains why there is nothing to choose, instead of an empty menu.
  if (!hasMedia(media)) {
    return show([{ key: 'none', label: t('No authorized media available'), disabled: true }]);
  }
  return show([
    {
      key: 'media',
      label: tLabel('Set default media to play on all zones'),
      children: buildMediaGroups(media, t, picked => {
        // The promise isn't awaited. Progress reaches the button through the hook.
        void assign(
          zones.map(({ id }) => id),
          picked,
          zones,
        );
      }),
    },
  ]);
}
