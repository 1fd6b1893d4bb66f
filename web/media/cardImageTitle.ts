/*
 * Finds the texts for a cover from the businesses that an item is for. The title goes from the
 * most specific name to the least: the sub-type, the translated type, then the raw type.
 */
import { useTranslation } from 'react-i18next';
import { findBusinessType, nameSubBusinessType } from '../core/enums/enumRules';
import { useAppSelector } from '../core/store/hooks';
import { toTitleCase } from '../kit/screen/text';

/** Texts on the lower part of a cover, or empty. */
type CardImageTitle = { imageTitle: string; imageSubtitle: string };

/** The businesses that a pre-made item is for. */
type Audience = { id: string; area?: string; businessType?: string; subBusinessType?: string };

export const formatArea = toTitleCase;

export function useCardImageTitle(item: Audience | null | undefined): CardImageTitle {
  const { area, businessType, subBusinessType } = item ?? {};
  const { t } = useTranslation('businessType');
  // The selector returns a string, so the component renders again only when the name itself
  // changes. An unknown sub-type gives undefined, and the title falls back to the business type.
  const subName = useAppSelector(({ enums, language }) => {
    const type = enums.subBusinessTypes.find(({ key }) => key === subBusinessType);
    return type && nameSubBusinessType(type, language.language);
  });
  const name = useAppSelector(({ enums }) => findBusinessType(enums.businessTypes, businessType)?.name);
  return {
    imageTitle: subName || (name && t(name)) || businessType || '',
    imageSubtitle: area ? formatArea(area) : '',
  };
}
