/*
 * Chooses the texts of Ant Design's own components for a language of the page. The record is keyed
 * by `Language`, so a language added there does not compile until it has an entry here.
 */
import type { Locale } from 'antd/es/locale';
import csCZ from 'antd/es/locale/cs_CZ';
import deDE from 'antd/es/locale/de_DE';
import enUS from 'antd/es/locale/en_US';
import esES from 'antd/es/locale/es_ES';
import frFR from 'antd/es/locale/fr_FR';
import itIT from 'antd/es/locale/it_IT';
import nlNL from 'antd/es/locale/nl_NL';
import svSE from 'antd/es/locale/sv_SE';
import { toLanguage, type Language } from '../../texts/languages';

/** Ant Design's texts in the languages of the page. */
const KIT_LOCALES: Record<Language, Locale> = {
  en: enUS,
  es: esES,
  fr: frFR,
  de: deDE,
  it: itIT,
  nl: nlNL,
  cs: csCZ,
  sv: svSE,
};

/**
 * A language that `toLanguage` does not recognize gets English.
 */
export const getKitLocale = (language: string) => KIT_LOCALES[toLanguage(language) ?? 'en'];
