const LOCATIONS_SECTIONS = ['locations', 'invitations', 'diagram'] as const;

export type LocationsSection = (typeof LOCATIONS_SECTIONS)[number];

type Situation = {
  isBrandAdmin: boolean;
  areLocationsLoaded: boolean;
  locationCount: number;
  invitationCount: number;
  areInvitationsLoaded: boolean;
};

export const isDiagramAvailable = ({
  isBrandAdmin,
  locationCount,
}: Pick<Situation, 'isBrandAdmin' | 'locationCount'>) => isBrandAdmin && locationCount > 1;

/** For brand admins, a section from the URL counts as allowed until its data are loaded. */
export function isSectionAllowed(section: LocationsSection, situation: Situation): boolean {
  if (section === 'locations') return true;
  if (!situation.isBrandAdmin) return false;
  return section === 'diagram'
    ? !situation.areLocationsLoaded || isDiagramAvailable(situation)
    : !situation.areInvitationsLoaded || situation.invitationCount > 0;
}

/** Accounts with invitations, but no locations yet, open on the invitations. */
export const opensOnInvitations = (situation: Situation) =>
  situation.isBrandAdmin &&
  situation.areLocationsLoaded &&
  situation.areInvitationsLoaded &&
  situation.invitationCount > 0 &&
  situation.locationCount === 0;

/** Returns the section for `tab` in the URL. `isMistaken`: `tab` has to be removed from the URL. */
export function resolveSection(tab: string | null, situation: Situation) {
  const named = LOCATIONS_SECTIONS.find(section => section === tab);
  const section: LocationsSection = named
    ? isSectionAllowed(named, situation)
      ? named
      : 'locations'
    : opensOnInvitations(situation)
      ? 'invitations'
      : 'locations';
  return { section, isMistaken: tab !== null && tab !== section };
}
