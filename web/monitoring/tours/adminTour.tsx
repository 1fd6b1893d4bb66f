/*
 * Builds the steps that explain the navigation to brand admins and resellers. A welcome and a
 * profile step enclose one step per menu entry, which makes 12 steps for brand admins and 9 for
 * resellers.
 */
import type { ComponentType } from 'react';
import type { ANCHORS } from '../../core/pages/anchors';
import { AddIcon } from '../../kit/icons/actionIcons';
import type { IconProps } from '../../kit/icons/Icon';
import {
  BrowseIcon,
  DownloadAppIcon,
  HistoryIcon,
  LogoutIcon,
  StoreIcon,
  SupportIcon,
  UserIcon,
} from '../../kit/icons/navigationIcons';
import { CompanyIcon, ZonesSectionIcon } from '../../kit/icons/packageIcons';
import { byId, explain, profile, welcome, type ProductStep, type Say } from './productSteps';

/**
 * The order here is the order of the steps. The key completes the text key, so `BROWSE` becomes
 * `ADMIN_BROWSE`, and `BRAND_ONLY` refers to the same keys: renaming an entry in one place alone
 * would show it to resellers again.
 */
const ENTRIES: [key: string, anchor: keyof typeof ANCHORS, icon: ComponentType<IconProps>][] = [
  ['CONSOLE', 'home', ZonesSectionIcon],
  ['BROWSE', 'browseButton', BrowseIcon],
  ['CREATE', 'createButton', AddIcon],
  ['LOCATIONS', 'myLocationsButton', StoreIcon],
  ['BRAND_LIBRARY', 'brandLibraryButton', CompanyIcon],
  ['PLAYBACK_HISTORY', 'playbackHistoryButton', HistoryIcon],
  ['ACCOUNT', 'accountButton', UserIcon],
  ['SUPPORT', 'supportButton', SupportIcon],
  ['DOWNLOAD', 'downloadButton', DownloadAppIcon],
  ['LOGOUT', 'logoutButton', LogoutIcon],
];

/** Resellers don't have these menu items. */
const BRAND_ONLY = ['CONSOLE', 'LOCATIONS', 'PLAYBACK_HISTORY'];

/** Explains the navigation of brand admins and resellers. */
export const buildAdminTour = (say: Say, isReseller: boolean): ProductStep[] => [
  welcome(say),
  ...ENTRIES.filter(([key]) => !isReseller || !BRAND_ONLY.includes(key)).map(([key, anchor, Icon]) => ({
    ...explain(say, `ADMIN_${key}`, <Icon size={30} />),
    anchors: byId(anchor),
    placement: 'right' as const,
  })),
  profile(say),
];
