import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { findBusinessType } from '../../core/enums/enumRules';
import { useAppSelector } from '../../core/store/hooks';
import { ExpandableItemList } from '../../media/ExpandableItemList';
import { selectOwnBusinessType } from '../home/homeStatus';
import { AnimatedList } from './AnimatedList';
import { listBusinessGroups, sortByChoice, type BusinessGroup } from './businessGroups';

type BusinessTypeSectionsProps = {
  /** Name of the genre or mood. */
  name: string;
  type: 'genre' | 'mood';
};

/** Pre-made stations and playlists of the genre or mood, in a section for each selected business type. */
export function BusinessTypeSections({ name, type }: BusinessTypeSectionsProps) {
  const genre = useAppSelector(state => state.genre);
  const ownType = useAppSelector(state => selectOwnBusinessType(state)?.name);
  const mayHandleStations = useAppSelector(({ auth }) => auth.canHandlePreMadeStations);
  const mayHandlePlaylists = useAppSelector(({ auth }) => auth.canHandlePreMadePlaylists);
  const groups = useMemo(() => {
    const page = { type, ownType };
    const all = [
      ...(mayHandleStations ? listBusinessGroups(genre, 'stations', page) : []),
      ...(mayHandlePlaylists ? listBusinessGroups(genre, 'playlists', page) : []),
    ];
    return sortByChoice(all, genre.selectedBusinessTypeIds, ownType);
  }, [genre, type, ownType, mayHandleStations, mayHandlePlaylists]);
  return (
    <AnimatedList
      items={groups}
      // The section for the user's business type has the same key as that for all types: `AnimatedList` replaces one
      // with the other without an animation.
      getKey={({ kind, id }) => `${kind}:${id === ownType ? '' : (id ?? '')}`}
      renderItem={group => <GroupSection group={group} pageName={name} />}
    />
  );
}

function GroupSection({ group: { kind, id, items }, pageName }: { group: BusinessGroup; pageName: string }) {
  const titles = useTitles(kind, id, pageName);
  const isLoading = useAppSelector(
    ({ genre }) => genre.loading || genre.filteringBusinessTypeIds.includes(id ?? ''),
  );
  return (
    <ExpandableItemList
      {...titles}
      isExpandable
      disableHideTitle
      className={kind === 'stations' ? 'has-captions' : undefined}
      items={items}
      displaySkeletons={isLoading || items.length === 0}
    />
  );
}

function useTitles(kind: BusinessGroup['kind'], id: string | null, pageName: string) {
  const { t } = useTranslation(['home', 'businessType']);
  const typeName = useAppSelector(({ auth, enums }) => {
    // Playlists for all business types (`id` is null) are shown under the name of the user's business type.
    const wanted = id ?? (kind === 'playlists' ? auth.user?.business_type : undefined);
    return findBusinessType(enums.businessTypes, wanted)?.name ?? wanted;
  });
  const name = typeName && t(typeName, { ns: 'businessType' });
  const isOther = Boolean(name) && name !== pageName;
  if (kind === 'playlists') {
    const made = t('Playlists made for', { name: pageName });
    return isOther ? { title: name, titleEyebrow: made } : { title: made };
  }
  return isOther
    ? { title: name, titleEyebrow: t('Stations made for', { name: pageName }) }
    : { title: pageName, titleEyebrow: t('Stations made for', { name: '' }).trim() };
}
