import { configureStore, createAsyncThunk, createSlice } from '@reduxjs/toolkit';
import { describe, expect, it, vi } from 'vitest';
import { followLoad, listStatus, type Loads } from './followLoad';

/** Holds responses back, so that the test can choose their order. */
function hold() {
  const asked: { resolve: (songs: string[]) => void; reject: (error: Error) => void }[] = [];
  const ask = () => new Promise<string[]>((resolve, reject) => asked.push({ resolve, reject }));
  return { asked, ask };
}

describe('a list of a slice', () => {
  const setUp = () => {
    const { asked, ask } = hold();
    const load = createAsyncThunk('songs/load', ask);
    const initialState = { songs: [] as string[], loading: false, loads: {} as Loads<'songs'> };
    const slice = createSlice({
      name: 'songs',
      initialState,
      reducers: { left: () => initialState },
      extraReducers: builder =>
        followLoad(builder, load, 'songs', {
          flag: 'loading',
          fulfilled(state, { payload }) {
            state.songs = payload;
          },
        }),
    });
    const store = configureStore({ reducer: slice.reducer });
    const read = () => {
      const state = store.getState();
      return [listStatus(state, 'songs'), state.loading, ...state.songs];
    };
    return {
      asked,
      read,
      start: () => store.dispatch(load()),
      leave: () => store.dispatch(slice.actions.left()),
    };
  };

  it('shows the newest response, whichever comes last', async () => {
    const { asked, read, start } = setUp();
    const [older, newer] = [start(), start()];
    await vi.waitFor(() => expect(asked).toHaveLength(2));
    asked[1]?.resolve(['new']);
    await newer;
    asked[0]?.resolve(['old']);
    await older;
    expect(read()).toEqual(['filled', false, 'new']);
  });

  it('is loading again after a failure, and ignores aborted requests', async () => {
    const { asked, read, start } = setUp();
    const first = start();
    await vi.waitFor(() => expect(read()).toEqual(['waiting', true]));
    asked[0]?.reject(new Error('refused'));
    await first;
    expect(read()).toEqual(['failed', false]);
    const second = start();
    await vi.waitFor(() => expect(read()).toEqual(['waiting', true]));
    asked[1]?.resolve([]);
    await second;
    const third = start();
    await vi.waitFor(() => expect(asked).toHaveLength(3));
    third.abort();
    await third;
    expect(read()).toEqual(['empty', false]);
  });

  it('ignores the response after the user has left the page', async () => {
    const { asked, read, start, leave } = setUp();
    const load = start();
    await vi.waitFor(() => expect(asked).toHaveLength(1));
    leave();
    asked[0]?.resolve(['late']);
    await load;
    expect(read()).toEqual(['waiting', false]);
  });
});
