/*
 * Gives components the business types, their sub-types and the translated names of sub-types. The
 * two loading hooks dispatch a fetch when they are mounted and read the result from the store, so
 * components share the data. The name hook only reads, and depends on the sub-types having been
 * loaded elsewhere.
 */
import { useCallback, useEffect, useMemo, useState } from 'react';
import { nameSubBusinessType } from '../core/enums/enumRules';
import { fetchBusinessTypes, fetchSubBusinessTypes } from '../core/enums/enumsOperations';
import type { SubBusinessType } from '../core/enums/enumTypes';
import { findOwn } from '../core/findOwn';
import { listStatus } from '../core/store/followLoad';
import { useAppDispatch, useAppSelector } from '../core/store/hooks';

/** The service also sends this misspelled duplicate of "fitness_studio_max". */
const EXCLUDED_BUSINESS_TYPES = new Set(['fintess_studio_max']);

export function useBusinessTypes() {
  const stored = useAppSelector(({ enums }) => enums.businessTypes);
  const loading = useAppSelector(({ enums }) => listStatus(enums, 'businessTypes') === 'waiting');
  const dispatch = useAppDispatch();

  useEffect(() => {
    void dispatch(fetchBusinessTypes()).then(outcome => {
      // `meta.condition` is set when the operation was skipped by its own condition, which is not
      // a failure and isn't logged.
      if (fetchBusinessTypes.rejected.match(outcome) && !outcome.meta.condition) {
        console.warn('Failed to fetch business types from API:', outcome.error.message);
      }
    });
  }, [dispatch]);

  const businessTypes = useMemo(() => {
    // A copy, because the filter adds each name it meets. Starting with the excluded names treats
    // them as already seen.
    const names = new Set(EXCLUDED_BUSINESS_TYPES);
    // `add` returns the set, which is truthy, so a name passes the first time and is dropped after
    // that.
    return stored.filter(({ name }) => !names.has(name) && names.add(name));
  }, [stored]);
  return { businessTypes, loading };
}

/**
 * Shared, so that callers get the same array on every render while nothing is stored.
 */
const NO_SUB_TYPES: SubBusinessType[] = [];

export function useSubBusinessTypes(businessTypeName: string | undefined) {
  const stored = useAppSelector(({ enums }) =>
    findOwn(enums.subBusinessTypesByBusinessType, businessTypeName ?? ''),
  );
  const isRunning = useAppSelector(
    ({ enums }) => enums.loadingSubBusinessTypesByBusinessType[businessTypeName ?? ''] ?? false,
  );
  /** The business type whose request has ended, with or without success. */
  const [settledName, setSettledName] = useState<string>();
  const isStored = stored !== undefined;
  const dispatch = useAppDispatch();

  useEffect(() => {
    // A change of `isStored` runs this effect again, and this check then prevents a second
    // request.
    if (!businessTypeName || isStored) return;
    let isWanted = true;
    void dispatch(fetchSubBusinessTypes(businessTypeName)).then(outcome => {
      if (fetchSubBusinessTypes.rejected.match(outcome) && !outcome.meta.condition) {
        console.warn('Failed to fetch sub business types from API:', outcome.error.message);
      }
      // An answer for a previous business type must not replace the settled name of the current
      // one.
      if (isWanted) setSettledName(businessTypeName);
    });
    return () => {
      isWanted = false;
    };
  }, [businessTypeName, isStored, dispatch]);

  // True from the first render, before the effect has dispatched anything. After a failure nothing
  // is stored, but the settled name matches, so loading ends: with "gym" it goes from true to
  // false.
  const isPending = Boolean(businessTypeName) && settledName !== businessTypeName;
  // `isRunning` also covers a request that another component has started.
  const loading = !isStored && (isPending || isRunning);
  return { subBusinessTypes: stored ?? NO_SUB_TYPES, loading };
}

/** Returns a function that translates the key of a sub-business type. */
export function useSubBusinessTypeName() {
  const language = useAppSelector(state => state.language.language);
  const types = useAppSelector(({ enums }) => enums.subBusinessTypes);
  return useCallback(
    (key: string) => {
      const known = types.find(type => type.key === key);
      // An unknown key is returned as it is, so there is a text to show before the types are
      // loaded.
      return known ? nameSubBusinessType(known, language) : key;
    },
    [language, types],
  );
}
