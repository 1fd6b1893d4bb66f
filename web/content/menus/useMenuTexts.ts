import { useMemo } from 'react';
import { useLabelPreferences } from '../../core/labels';

type Variables = Parameters<ReturnType<typeof useLabelPreferences>['tLabel']>[1];

/** Texts about playlists, stations and schedules, with the account's own words for its zones and locations. */
export function useMenuTexts() {
  const { tLabel } = useLabelPreferences();
  return useMemo(
    () => (key: string, options?: Variables) => tLabel(key, { ns: 'playlist', ...options }),
    [tLabel],
  );
}
