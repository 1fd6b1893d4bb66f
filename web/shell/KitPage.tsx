import { ButtonsSection } from './kit/ButtonsSection';
import { CardsSection } from './kit/CardsSection';
import { ChipsSection } from './kit/ChipsSection';
import { FieldsSection } from './kit/FieldsSection';
import { HeadersSection } from './kit/HeadersSection';
import { IconsSection } from './kit/IconsSection';
import { ListsSection } from './kit/ListsSection';
import { MediaSections } from './kit/MediaSections';
import { MessagesSection } from './kit/MessagesSection';
import { SlidersSection } from './kit/SlidersSection';
import './KitPage.css';

/** Samples of many components of `kit` and `media`, in several states; for development only. */
export const KitPage = () => (
  <main className="kit-page">
    <ButtonsSection />
    <ChipsSection />
    <FieldsSection />
    <SlidersSection />
    <CardsSection />
    <MessagesSection />
    <ListsSection />
    <MediaSections />
    <HeadersSection />
    <IconsSection />
  </main>
);
