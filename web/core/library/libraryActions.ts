import { createAction } from '@reduxjs/toolkit';

// The session and the endpoint objects dispatch these; the slices answer them.

export const resetLibraryCache = createAction('yourLibrary/resetLibraryCache');
export const setLibraryOwnerUserId = createAction<string>('yourLibrary/setLibraryOwnerUserId');

export const clearLikedSongs = createAction('likedSongs/clear');
export const setLikedOwnerUserId = createAction<string>('likedSongs/setLikedOwnerUserId');

export const clearBannedSongs = createAction('bannedSongs/clear');
export const setBannedOwnerUserId = createAction<string>('bannedSongs/setBannedOwnerUserId');
