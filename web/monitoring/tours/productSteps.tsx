import type { ReactElement } from 'react';
import { ANCHORS } from '../../core/pages/anchors';
import { LOGO_MARK_DATA_URI } from '../../kit/pictures/logo';
import { UserIcon } from '../../kit/icons/navigationIcons';
import type { AnchoredStep } from './AnchoredTour';
import { TourLine } from './TourLine';

export type ProductStep = AnchoredStep & {
  /** What else a step back or forward does, so that the next anchor is on screen. */
  beforeBack?: () => void;
  beforeNext?: () => void;
};

/** The text of a key of `tour`, in the account's own words. */
export type Say = (key: string) => string;

export const byId = (name: keyof typeof ANCHORS) => [`#${ANCHORS[name]}`];

/** The usual step: a title, and an icon beside one sentence. */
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
