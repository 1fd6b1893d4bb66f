/** How a list of media shows its items. */
export type ViewMode = 'LIST' | 'COMPACT' | 'GRID';

export type OrderDirection = 'asc' | 'desc';
