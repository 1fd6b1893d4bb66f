import { useMemo, type ReactNode } from 'react';
import { Provider, useStore } from 'react-redux';
import type { User } from '../../core/auth/authTypes';
import type { RootState } from '../../core/store/rootState';
import { sampleZones } from './sampleMedia';

const user: User = { id: 'u1', email: 'clara@cafe-velmira.example', role: 'location' };

type SampleStateProps = { isBrandAdmin?: boolean; playingId?: string; children: ReactNode };

/** Renders its children as if a user were signed in and music playing. Actions still go to the real store. */
export function SampleState({ isBrandAdmin = false, playingId, children }: SampleStateProps) {
  const store = useStore<RootState>();
  const sample = useMemo(() => {
    const state = store.getState();
    const shown: RootState = {
      ...state,
      auth: { ...state.auth, user: { ...user, isBrandAdmin } },
      zones: { ...state.zones, zones: sampleZones, loading: false },
      player: {
        ...state.player,
        playing: true,
        mediaToPlay: playingId ? { type: 'station', id: playingId } : null,
      },
    };
    return { ...store, getState: () => shown };
  }, [store, isBrandAdmin, playingId]);
  return <Provider store={sample}>{children}</Provider>;
}
