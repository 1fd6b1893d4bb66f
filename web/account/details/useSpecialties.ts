/*
 * Turns the raw sub business types of one business type into a list of keys and display names,
 * leaving out those that are switched off.
 */
import { useMemo } from 'react';
import { useSubBusinessTypes } from '../../browse/businessTypes';
import { nameSubBusinessType } from '../../core/enums/enumRules';
import type { SubBusinessType } from '../../core/enums/enumTypes';
import { useAppSelector } from '../../core/store/hooks';

/**
 * A missing flag counts as offered; either flag being `false` is enough to hide the entry.
 */
const isOffered = ({ active, isActive }: SubBusinessType) => active !== false && isActive !== false;

/** The specialties of a business type, named and sorted in the interface language. */
export function useSpecialties(type: string) {
  const language = useAppSelector(state => state.language.language);
  const { subBusinessTypes, loading: isLoading } = useSubBusinessTypes(type || undefined);
  // `filter` and `map` create new arrays, so the sort doesn't reorder the source list.
  const specialties = useMemo(
    () =>
      subBusinessTypes
        .filter(isOffered)
        .map(type => ({ key: type.key, name: nameSubBusinessType(type, language) }))
        .sort((a, b) => a.name.localeCompare(b.name)),
    [subBusinessTypes, language],
  );
  return { specialties, isLoading };
}
