export const PAGE_SETTINGS: string[];
