import type { ReactElement } from 'react';
import { ANCHORS } from '../../core/pages/anchors';
import { LOGO_MARK_DATA_URI } from '../../kit/pictures/logo';
import { UserIcon } from '../../kit/icons/navigationIcons';
import type { AnchoredStep } from './AnchoredTour';
import { TourLine } from './TourLine';

export type ProductStep = AnchoredStep & {
  /**
   * Called when the user clicks Back; `beforeNext` when they click Next. For example, opens the panel that the
   * previous or next step explains.
   */
  beforeBack?: () => void;
  beforeNext?: () => void;
};

/** Translates a key of the namespace "tour", with the account's names for locations and zones. */
export type Say = (key: string) => string;

export const byId = (name: keyof typeof ANCHORS) => [`#${ANCHORS[name]}`];

/** A step with a title, an icon and one text. */
export const explain = (say: Say, key: string, icon?: ReactElement): AnchoredStep => ({
  title: say(`TOUR_${key}_TITLE`),
  description: <TourLine icon={icon}>{say(`TOUR_${key}_DESCRIPTION`)}</TourLine>,
});

export const welcome = (say: Say): ProductStep => ({
  ...explain(say, 'WELCOME'),
  cover: <img src={LOGO_MARK_DATA_URI} alt="Orvalia Logo" />,
});

export const profile = (say: Say): ProductStep => ({
  ...explain(say, 'PROFILE_BUTTON', <UserIcon size={30} />),
  anchors: byId('profileButton'),
});
