/*
 * Shows the cards and the genre grid with fixed sample data. Only the grid reacts: a click passes
 * the genre's id to toggle, and the new selection comes back as selectedGenres.
 */
import { useState } from 'react';
import { ASSET_BASE_URL } from '../../core/config';
import { BaseButton } from '../../kit/buttons/BaseButton';
import { ConsoleCard } from '../../kit/pageParts/ConsoleCard';
import { ClusterIcon } from '../../kit/icons/packageIcons';
import { InfoCard } from '../../kit/pageParts/InfoCard';
import { MusicGenresGrid } from '../../kit/fields/MusicGenresGrid';
import { toggled } from '../../kit/lists/toggled';
import { doNothing, KitSection, LONG_TEXT } from './KitSection';

/**
 * Each id also ends the cover's address, so 'jazz-beats' loads /covers/jazz-beats below
 * ASSET_BASE_URL.
 */
const genres = ['rock', 'jazz-beats', 'lounge'].map(id => ({ id, img: `${ASSET_BASE_URL}/covers/${id}` }));

export function CardsSection() {
  // Holds ids, not positions, so the initial 'rock' has to match an id in genres to appear as
  // selected.
  const [chosen, setChosen] = useState(['rock']);
  const toggle = (id: string) => setChosen(toggled(chosen, id));
  return (
    <KitSection title="Cards">
      <div className="kit-cards">
        <ConsoleCard
          title="Streaming zones"
          tooltip="Zones that play now"
          value={24}
          totalValue={31}
          icon={<ClusterIcon />}
          onClick={doNothing}
        />
        <ConsoleCard title="Total revenue" value="1,204" suffix=" €" backgroundColor="#3c4f4a" />
        <InfoCard title={LONG_TEXT} extra={<BaseButton size="xsmall" title="More" onClick={doNothing} />}>
          Log in to access all the features of the app
        </InfoCard>
      </div>
      <MusicGenresGrid genres={genres} selectedGenres={chosen} onGenreToggle={toggle} />
    </KitSection>
  );
}
