/*
 * Lets an administrator choose which genres are allowed, either all of them or one by one. Both
 * the main switch and the grid read the permission list in the store, and both write through
 * `change`, which dispatches a change of a single permission. Nothing is held in local state, so
 * the card shows a new choice once the store has it. While permissions load, placeholders take the
 * place of the grid.
 */
import { Switch } from 'antd';
import { useId, useMemo } from 'react';
import { useGenres } from '../../browse/genres';
import { ListLoadError } from '../../browse/ListLoadError';
import type { Permission } from '../../core/auth/authTypes';
import { useLabelPreferences } from '../../core/labels';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import {
  changePermissions,
  selectArePermissionsLoading,
  selectCanChangePermissions,
} from '../../core/users/permissionsOperations';
import { MusicGenresGrid } from '../../kit/fields/MusicGenresGrid';
import { Skeleton } from '../../kit/waiting/Skeleton';
import { switchPermissions } from './permissionSections';

/**
 * Uses the same prefix as `genre:*`, the permission for all genres. A genre with the id `jazz`
 * becomes `genre:jazz`.
 */
const genrePermission = (genreId: string): Permission => `genre:${genreId}`;

/** The genres that locations may play. The selection of single genres is kept while "All" is switched on. */
export function MusicGenresCard() {
  const { tLocationLabel } = useLabelPreferences();
  const dispatch = useAppDispatch();
  // Links the label to the switch with an id that is unique on the page.
  const allId = useId();
  const { genres } = useGenres();
  const permissions = useAppSelector(state => state.permissions.permissions);
  const isDisabled = !useAppSelector(selectCanChangePermissions);
  const isAwaited = useAppSelector(selectArePermissionsLoading);
  // Goes through the known genres instead of the permissions, so `genre:*` and permissions for
  // genres outside the list don't end up in the selection. The result has the order of `genres`.
  const selected = useMemo(
    () => genres.map(({ id }) => id).filter(id => permissions.includes(genrePermission(id))),
    [genres, permissions],
  );
  const allowsAll = permissions.includes('genre:*');
  // Wraps the permission in the shape that `switchPermissions` takes. The promise is not awaited,
  // so the caller gets no result.
  const change = (permission: Permission, isOn: boolean) =>
    void dispatch(changePermissions(switchPermissions({ permissions: [permission] }, isOn)));
  return (
    <div className="settings-box is-padded">
      <div className="permissions-genres-head">
        <span className="permissions-text">
          {tLocationLabel('genresPermissionTitle', { ns: 'permissions' })}
        </span>
        <label className="permissions-text" htmlFor={allId}>
          {tLocationLabel('genresPermissionAll', { ns: 'permissions' })}
        </label>
        <Switch
          id={allId}
          checked={allowsAll}
          disabled={isDisabled}
          loading={isAwaited}
          onChange={isOn => change('genre:*', isOn)}
        />
      </div>
      <ListLoadError list="genres" />
      {isAwaited ? (
        <div className="music-genres-grid">
          {genres.map(({ id }) => (
            <Skeleton key={id} className="music-genres-genre-card" />
          ))}
        </div>
      ) : (
        <MusicGenresGrid
          genres={genres}
          selectedGenres={selected}
          allGenres={allowsAll}
          disabled={isDisabled}
          onGenreToggle={id => change(genrePermission(id), !selected.includes(id))}
        />
      )}
    </div>
  );
}
