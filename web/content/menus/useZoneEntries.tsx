/*
 * Builds the zone part of an item's menu from the store's record of which zones allow the item. On
 * a card that belongs to a zone, the result is a single entry that toggles the item there.
 * Otherwise it is one entry with three submenus: allow, disable and make default. A click on a
 * zone, or on the entry for all of them, goes through `press` and then `changeZones`, which makes
 * the change and shows the message. The search texts of the submenus share one state object.
 */
import { useState } from 'react';
import { guardedClick } from '../../core/auth/guardedClick';
import { useLabelPreferences } from '../../core/labels';
import { MEDIA_KINDS } from '../../core/mediaKinds';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { selectAuthorizedZoneIdsByObject, selectCurrentZone } from '../../core/zones/zonesSelectors';
import type { Zone } from '../../core/zones/zoneTypes';
import { AddCircleIcon, CheckCircleIcon } from '../../kit/icons/actionIcons';
import { ZonesIcon } from '../../kit/icons/navigationIcons';
import { ChevronRightIcon } from '../../kit/icons/signIcons';
import type { MenuItems } from '../../kit/menus/searchableMenu';
import { buildZoneMenuItems, EMPTY_ZONE_MENU_SEARCH, type ZoneMenuKey } from '../../kit/menus/zoneMenuItems';
import { capitalize } from '../../kit/screen/text';
import { useMenuTexts } from './useMenuTexts';
import { allowOn, changeZones, disableOn, makeDefaultOn, type AuthorizedMedia } from './zoneOperations';

/**
 * Describes one submenu before it becomes menu items. `change` is the operation from
 * `zoneOperations` that its entries apply.
 */
type Submenu = {
  key: ZoneMenuKey;
  label: string;
  /**
   * The zones to list, which are also the targets of the entry for all zones.
   */
  zones: readonly Zone[];
  change: typeof allowOn;
  all: string;
  /** Messages after a change of one zone, and of all zones. */
  done?: string;
  allDone: string;
  /** Tooltip of the submenu when it has no zones and is disabled. */
  noZones?: string;
};

/**
 * Menu entries to allow an item in zones, disable it there, or make it their default source. With `cardZoneId`, a
 * single entry that adds the item to this zone or removes it.
 */
export function useZoneEntries(media: AuthorizedMedia, cardZoneId?: string): MenuItems {
  const t = useMenuTexts();
  const { zoneLabelPlural } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const currentZoneId = useAppSelector(state => selectCurrentZone(state)?.id);
  const { zones, authorizedZoneIdsByObject } = useAppSelector(selectAuthorizedZoneIdsByObject);
  const [search, setSearch] = useState(EMPTY_ZONE_MENU_SEARCH);

  // Text keys begin with this word: "Station added to all zones".
  const kind = MEDIA_KINDS[media.type].name;
  // Undefined if the store has no set of zones for this item. The optional calls below then treat
  // each zone as one without it.
  const allowed = authorizedZoneIdsByObject[media.type].get(media.id);
  // This list and the next split the zones between them. With zones A, B and C and the item
  // allowed in B, this one holds B and the other holds A and C.
  const zonesWith = zones.filter(({ id }) => allowed?.has(id));
  const zonesWithout = zones.filter(({ id }) => !allowed?.has(id));
  // Returns a click handler instead of acting, because the menu items are built during rendering.
  // The action runs through `guardedClick` with the permission 'zone:edit'.
  const press = (act: () => void) => () => dispatch(guardedClick('openLoginButton', 'zone:edit', act));
  // Without `done`, a successful change shows no message, because `changeZones` skips an undefined
  // text.
  const change = (zoneIds: string[], how: typeof allowOn, done?: string) =>
    press(() => void dispatch(changeZones(media, zoneIds, how, done)));

  const added = t(`${kind} added to {{zone}}`);
  const removed = t(`${kind} removed from {{zone}}`);

  // Returns before the submenus are built. The hooks have to stay above this line, so that they
  // run in the same order with and without `cardZoneId`.
  if (cardZoneId) {
    // Affects the wording alone. The change is made in the zone of the card, whether or not it is
    // the current one.
    const isCurrent = cardZoneId === currentZoneId;
    const entry = allowed?.has(cardZoneId)
      ? {
          icon: <CheckCircleIcon size={18} />,
          label: t(isCurrent ? 'Remove from current zone' : 'Remove from this zone'),
          onClick: change([cardZoneId], disableOn, removed),
        }
      : {
          icon: <AddCircleIcon size={18} />,
          label: t(isCurrent ? 'Add to current zone' : 'Add to zone'),
          onClick: change([cardZoneId], allowOn, added),
        };
    return [{ key: 'zone', ...entry }];
  }

  // The last submenu differs from the others. It lists zones that don't allow the item yet, since
  // `makeDefaultOn` allows it first. It has no `noZones`, so it isn't disabled when empty, and no
  // `done`, so a change of a single zone brings no success message.
  const submenus: Submenu[] = [
    {
      key: 'enable',
      label: t('Allow in {{zone}}'),
      zones: zonesWithout,
      change: allowOn,
      all: t('Allow in all {{zones}}'),
      done: added,
      allDone: t(`${kind} added to all zones`),
      noZones: t('Every zone already includes it', { ns: 'zones' }),
    },
    {
      key: 'disable',
      label: t('Disable in {{zone}}'),
      zones: zonesWith,
      change: disableOn,
      all: t('Disable in all {{zones}}'),
      done: removed,
      allDone: t(`${kind} removed from all zones`),
      noZones: t('Not added to any zone yet', { ns: 'zones' }),
    },
    {
      key: 'default',
      label: t('Make default source'),
      zones,
      change: makeDefaultOn,
      all: t('Make default source for all {{zones}}'),
      allDone: t(`${kind} set as default for all zones`),
    },
  ];
  // The action is empty: a click on a title just passes through `guardedClick`, without a required
  // permission.
  const askToSignIn = () => dispatch(guardedClick('openLoginButton', null, () => {}));
  return [
    {
      key: 'zones',
      icon: <ZonesIcon size={18} />,
      label: capitalize(zoneLabelPlural),
      onTitleClick: askToSignIn,
      children: submenus.map(({ key, label, zones: targets, change: how, all, done, allDone, noZones }) =>
        noZones && targets.length === 0
          ? { key, label, disabled: true, title: noZones, extra: <ChevronRightIcon size={14} /> }
          : {
              key,
              label,
              onTitleClick: askToSignIn,
              children: buildZoneMenuItems({
                zones: targets,
                searchKey: key,
                searchQuery: search[key],
                // Builds on the latest state, so typing in one submenu keeps the search texts of
                // the other two.
                onSearchChange: (searchKey, text) => setSearch(texts => ({ ...texts, [searchKey]: text })),
                searchPlaceholder: t('Search zones'),
                noResultsLabel: t('No results found'),
                allItem: {
                  key: `${key}-all`,
                  label: all,
                  onClick: change(
                    targets.map(({ id }) => id),
                    how,
                    allDone,
                  ),
                },
                // The submenu's key is part of the item's key, because a zone can appear in two
                // submenus at once: "z1" becomes "enable-z1" in one and "default-z1" in the other.
                mapZone: ({ id, name }) => ({
                  key: `${key}-${id}`,
                  label: name,
                  onClick: change([id], how, done),
                }),
                dividerKey: `${key}-zones`,
              }),
            },
      ),
    },
  ];
}
