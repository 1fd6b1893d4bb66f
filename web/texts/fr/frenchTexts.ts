import { readCatalogue } from '../catalogue';

export default readCatalogue(import.meta.glob('./*.json', { eager: true, import: 'default' }));
