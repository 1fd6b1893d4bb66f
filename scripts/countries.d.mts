import type { Plugin } from 'vite';

export const countries: Plugin;
