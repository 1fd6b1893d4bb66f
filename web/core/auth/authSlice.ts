/*
 * Holds the tokens of the session, its user and what that user may do with premade content. A new
 * session stores its tokens and raises `requesting`. The user then arrives with userRecognized
 * while their zones and library still load, and the end of fetchUser lowers the flag. The actions
 * are defined in other modules, so the slice has only extra reducers.
 */
import { createSlice } from '@reduxjs/toolkit';
import { reuseEqual } from '../store/reuseEqual';
import { tokenRefreshed, trackLiked, trackUnliked } from '../store/serviceEvents';
import { patchUser, setRequesting, setToken, userLeft, userRecognized } from './authActions';
import * as user from './authOperations';
import type { AuthState, Permission, TokenData, User } from './authTypes';
import { languageActions } from './languageSlice';
import { selectHasPermission } from './permissions';
import * as session from './sessionOperations';

/**
 * Also the state after userLeft, which restores all of this except `loggingOut`. So `requesting`
 * is true again once a user has left.
 */
const initialState: AuthState = {
  user: null,
  tokenData: null,
  requesting: true,
  loggingOut: false,
  canHandlePreMadeStations: false,
  canHandlePreMadePlaylists: false,
  hasSuperAdmin: false,
  hasSuperAdminLoading: false,
};

function setUser(state: AuthState, fresh: User) {
  state.user = reuseEqual(state.user, fresh);
  // True only if every right is granted; brand admins pass without a look at their permissions.
  // The check gets a small state built from `fresh`, so it judges the new user. If
  // 'station:create' is granted but 'premade-station:view' isn't, canHandlePreMadeStations is
  // false.
  const may = (...rights: Permission[]) =>
    rights.every(right => fresh.isBrandAdmin || selectHasPermission({ auth: { user: fresh } }, right));
  state.canHandlePreMadeStations = may('station:create', 'premade-station:view');
  state.canHandlePreMadePlaylists = may('playlist:create', 'premade-playlist:view');
}

/** For a new session whose user is still loading. */
function awaitUser(state: AuthState, tokenData: TokenData | null) {
  state.tokenData = tokenData;
  // A former user isn't cleared here: userRecognized puts the new one in their place.
  state.requesting = true;
}

export const authSlice = createSlice({
  name: 'auth',
  initialState,
  reducers: {},
  extraReducers: builder =>
    builder
      .addCase(setToken, (state, { payload }) => {
        state.tokenData = payload.token;
      })
      .addCase(tokenRefreshed, (state, { payload }) => {
        // `tokenData` stays null after a sign-out, and until `shell/sessionGate.ts` has decided which session to use.
        if (state.tokenData) state.tokenData = payload;
      })
      .addCase(setRequesting, (state, { payload }) => {
        state.requesting = payload.requesting;
      })
      .addCase(patchUser, (state, { payload }) => {
        // Without a user the patch is dropped, because a few fields alone would pass for a
        // signed-in user.
        if (state.user) Object.assign(state.user, payload);
      })
      .addCase(userRecognized, (state, { payload }) => setUser(state, payload))
      .addCase(userLeft, ({ loggingOut }) => ({ ...initialState, loggingOut }))
      // The service changes `love` of the user's record in the same way.
      .addCase(trackLiked, (state, { payload: { id } }) => {
        // The set prevents duplicates and accepts a missing list: liking 'b' turns ['a'] and ['a',
        // 'b'] into ['a', 'b'], and undefined into ['b'].
        if (state.user) state.user.love = [...new Set(state.user.love).add(id)];
      })
      .addCase(trackUnliked, (state, { payload: { id } }) => {
        if (state.user) state.user.love = state.user.love?.filter(liked => liked !== id) ?? [];
      })

      .addCase(session.login.fulfilled, (state, { payload }) => {
        awaitUser(state, payload);
        // userLeft keeps this flag, so after a sign-out it stays up until a login or a loaded user
        // lowers it. While it is up, startAuthEffects ignores refused sessions.
        state.loggingOut = false;
      })
      .addCase(session.logout.pending, state => {
        state.loggingOut = true;
      })
      .addCase(session.impersonate.fulfilled, (state, { payload }) => awaitUser(state, payload.data))
      .addCase(session.impersonateLocation.fulfilled, (state, { payload }) => awaitUser(state, payload.data))
      .addCase(session.returnToAdmin.fulfilled, (state, { payload }) => awaitUser(state, payload))
      .addCase(session.returnToBrandAdmin.fulfilled, (state, { payload }) => awaitUser(state, payload))

      .addCase(user.fetchUser.pending, state => {
        // With a user in the state the flag keeps its value, so reloading their record doesn't
        // make them count as unknown.
        state.requesting ||= !state.user;
      })
      .addCase(user.fetchUser.fulfilled, (state, { payload }) => {
        // After a full load the payload is the user as the state held them at its end, so changes
        // made during the load survive.
        setUser(state, payload);
        state.requesting = false;
        state.loggingOut = false;
      })
      .addCase(user.fetchUser.rejected, (state, { meta }) => {
        // fetchUser is aborted when the session changes under it. The flag then belongs to the
        // load of the new session, which would otherwise seem finished too early.
        if (!meta.aborted) state.requesting = false;
      })

      .addCase(user.fetchHasSuperAdmin.pending, state => {
        state.hasSuperAdminLoading = true;
      })
      .addCase(user.fetchHasSuperAdmin.fulfilled, (state, { payload }) => {
        state.hasSuperAdmin = payload;
        state.hasSuperAdminLoading = false;
      })
      .addCase(user.fetchHasSuperAdmin.rejected, (state, { meta }) => {
        if (meta.aborted) return;
        // An unanswered question counts as no super admin, so an earlier true doesn't outlive a
        // failed request.
        state.hasSuperAdmin = false;
        state.hasSuperAdminLoading = false;
      })
      .addCase(languageActions.changeAppLanguage.fulfilled, (state, { payload }) => {
        // This is the language selected when the save ended, which may be newer than the one this
        // thunk was called with.
        if (state.user) state.user.language = payload;
      }),
});

export const authActions = { setToken, setRequesting, patchUser, ...session, ...user };
