/*
 * Checks `resolveSection` with a table of accounts and values of `tab` from the URL. Each row
 * names the account, its situation and the tab, then the expected section and whether the tab
 * counts as mistaken. The situations are spread from one base object, so a row shows just what
 * differs.
 */
import { expect, it } from 'vitest';
import { resolveSection } from './locationsSection';

/**
 * Everything is loaded, and two locations are the smallest number with which the diagram is
 * available.
 */
const brand = {
  isBrandAdmin: true,
  areLocationsLoaded: true,
  locationCount: 2,
  invitationCount: 1,
  areInvitationsLoaded: true,
};
/**
 * No locations but one invitation: without a tab, such an account opens on the invitations.
 */
const beginner = { ...brand, locationCount: 0 };

it.each([
  { who: 'a brand', situation: brand, tab: null, section: 'locations', isMistaken: false },
  { who: 'a brand', situation: brand, tab: 'diagram', section: 'diagram', isMistaken: false },
  { who: 'a brand', situation: brand, tab: 'elsewhere', section: 'locations', isMistaken: true },
  { who: 'a new brand', situation: beginner, tab: null, section: 'invitations', isMistaken: false },
  { who: 'a new brand', situation: beginner, tab: 'locations', section: 'locations', isMistaken: false },
  { who: 'a new brand', situation: beginner, tab: 'diagram', section: 'locations', isMistaken: true },
  {
    who: 'a brand whose invitations are loading',
    situation: { ...brand, invitationCount: 0, areInvitationsLoaded: false },
    tab: 'invitations',
    section: 'invitations',
    isMistaken: false,
  },
  {
    who: 'a brand whose locations are loading',
    situation: { ...beginner, areLocationsLoaded: false },
    tab: null,
    section: 'locations',
    isMistaken: false,
  },
  {
    who: 'a brand whose locations are loading',
    situation: { ...beginner, areLocationsLoaded: false },
    tab: 'diagram',
    section: 'diagram',
    isMistaken: false,
  },
  {
    who: 'a brand without invitations',
    situation: { ...brand, invitationCount: 0 },
    tab: 'invitations',
    section: 'locations',
    isMistaken: true,
  },
  {
    who: 'a user with one location',
    situation: { ...brand, isBrandAdmin: false },
    tab: 'diagram',
    section: 'locations',
    isMistaken: true,
  },
])('shows $who "$section" for the tab "$tab"', ({ situation, tab, section, isMistaken }) => {
  // Both fields are compared, so a right section with a wrong `isMistaken` fails as well. The tab
  // 'elsewhere', for example, names no section, resolves to 'locations' and differs from it, hence
  // `true`.
  expect(resolveSection(tab, situation)).toEqual({ section, isMistaken });
});
