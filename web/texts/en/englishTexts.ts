import { byNamespace } from '../catalogue';

export const englishTexts = byNamespace(import.meta.glob('./*.json', { eager: true, import: 'default' }));
