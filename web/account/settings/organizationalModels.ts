/*
 * Defines the models for naming the two levels of an organization, and translates between a model
 * and the pair of words stored in the user's label preferences. One table gives the words to save
 * for a model, and a function finds the model for saved words. A further list has the texts for
 * the cards.
 */
import type { LabelPreferences } from '../../core/auth/authTypes';

export type OrganizationalModel = 'locations-zones' | 'teams-users' | 'users-devices';

/**
 * `findOrganizationalModel` has to recognize each pair in this table. A model added only here
 * would be saved but read back as "locations-zones".
 */
export const ORG_MODEL_LABELS: Record<OrganizationalModel, Required<LabelPreferences>> = {
  'locations-zones': { location: 'location', zone: 'zone' },
  'teams-users': { location: 'team', zone: 'user' },
  'users-devices': { location: 'user', zone: 'device' },
};

/** All other combinations of names count as "locations-zones". */
export function findOrganizationalModel(words: LabelPreferences | undefined): OrganizationalModel {
  // Both words must match, since "user" is the lower level in one model and the upper level in
  // another. For example, zone "user" with location "location" falls through to "locations-zones".
  if (words?.zone === 'user' && words.location === 'team') return 'teams-users';
  if (words?.zone === 'device' && words.location === 'user') return 'users-devices';
  return 'locations-zones';
}

/**
 * `ModelCard` looks up `title` and `description` in the "account" namespace, but `parent` without
 * naming one.
 */
type ModelTexts = { title: string; description: string; parent: string };

type ModelRow = {
  /**
   * Also the key of the label table and of the icons, so it must be unique in the list.
   */
  id: OrganizationalModel;
  /** `many`: for brand admins, who have several locations. `one`: for all others. */
  many: ModelTexts;
  one: ModelTexts;
  /**
   * Has no singular form, because even a single location, team or user can have several of the
   * lower level.
   */
  child: string;
};

/** All texts are text keys. */
export const ORG_MODELS: readonly ModelRow[] = [
  {
    id: 'locations-zones',
    many: {
      title: 'LocationsZones',
      description: 'OrganizationalModelLocationsZonesDescription',
      parent: 'Locations',
    },
    one: {
      title: 'LocationZones',
      description: 'OrganizationalModelLocationZonesDescription',
      parent: 'Location',
    },
    child: 'Zones',
  },
  {
    id: 'teams-users',
    many: { title: 'TeamsUsers', description: 'OrganizationalModelTeamsUsersDescription', parent: 'Teams' },
    one: { title: 'TeamUsers', description: 'OrganizationalModelTeamUsersDescription', parent: 'Team' },
    child: 'Users',
  },
  {
    id: 'users-devices',
    many: {
      title: 'UsersDevices',
      description: 'OrganizationalModelUsersDevicesDescription',
      parent: 'Users',
    },
    one: { title: 'UserDevices', description: 'OrganizationalModelUserDevicesDescription', parent: 'User' },
    child: 'Devices',
  },
];
