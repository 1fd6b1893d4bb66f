import i18next from 'i18next';
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { inOrder } from '../requests/inOrder';
import { ApiError } from '../service/apiError';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import type { AppThunk } from '../store/storeTypes';
import { changeInterfaceLanguage, ensureLanguageLoaded } from '../../texts/language';
import { showGeneralError } from '../toasts';
import type { LanguageState } from './authTypes';
import { userApi } from './userApi';

const initialState: LanguageState = { language: 'en', isModalOpen: false };

export const languageSlice = createSlice({
  name: 'language',
  initialState,
  reducers: {
    setLanguage(state, { payload }: PayloadAction<{ language: string }>) {
      state.language = payload.language;
    },
    setShownLanguage(state, { payload }: PayloadAction<{ language: string }>) {
      state.shownLanguage = payload.language;
    },
    openLanguageModal(state) {
      state.isModalOpen = true;
    },
    closeLanguageModal(state, { payload }: PayloadAction<{ language?: string } | undefined>) {
      state.isModalOpen = false;
      state.language = payload?.language || state.language;
    },
  },
});

const showLanguage =
  (language: string): AppThunk =>
  dispatch =>
    void changeInterfaceLanguage(language).then(() =>
      dispatch(languageSlice.actions.setShownLanguage({ language: i18next.language })),
    );

async function save(language: string) {
  try {
    await userApi.updateUserSettings({ language });
  } catch (error) {
    if (error instanceof ApiError) showGeneralError();
    throw error;
  }
}

/** Switches at once. If saving fails, the page keeps the language until it is reloaded. */
const changeAppLanguage = createAppAsyncThunk(
  'language/changeAppLanguage',
  async (language: string, { dispatch, getState }) => {
    // If the texts of the current language have failed to load, the user may select it again. That changes no state, so
    // nothing else would switch to these texts at once.
    if (getState().language.language === language) dispatch(showLanguage(language));
    dispatch(languageSlice.actions.setLanguage({ language }));
    void ensureLanguageLoaded(language).then(isThere => isThere || showGeneralError());
    if (getState().auth.user) await inOrder('language', () => save(language));
    // The user may have selected another language meanwhile.
    return getState().language.language;
  },
);

export const languageActions = { ...languageSlice.actions, changeAppLanguage, showLanguage };
