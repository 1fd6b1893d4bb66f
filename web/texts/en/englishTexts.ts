import { readCatalogue } from '../catalogue';

export const englishTexts = readCatalogue(import.meta.glob('./*.json', { eager: true, import: 'default' }));
