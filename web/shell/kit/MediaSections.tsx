import { useState } from 'react';
import { Chip } from '../../kit/chips/Chip';
import { GridItemList } from '../../media/GridItemList';
import { ExpandableItemList } from '../../media/ExpandableItemList';
import { MediaItemList } from '../../media/MediaItemList';
import { SelectableItemList } from '../../media/SelectableItemList';
import { doNothing, KitSection } from './KitSection';
import { cover, sampleMedia, samplePremadeStation } from './sampleMedia';
import { SampleState } from './SampleState';

const premades = [
  samplePremadeStation('market', 'Fresh Produce', 'Groceries'),
  samplePremadeStation('waves', 'Slow Tide', 'Beach bars'),
  samplePremadeStation('lamp', 'After Service', 'Restaurants'),
];

const genres = [
  'bar',
  'bridge',
  'contour',
  'dots',
  'fan',
  'field',
  'folds',
  'grid',
  'linen',
  'neon',
  'petals',
  'rings',
].map(id => ({ id, name: `Genre ${id}`, image: cover(id), link: `/genre/${id}` }));

export function MediaSections() {
  const [selected, setSelected] = useState(['morning', 'tide']);
  return (
    <SampleState playingId="morning">
      <KitSection title="Rows of cards" isWide>
        <div className="kit-lists">
          <MediaItemList
            title="Recently played"
            items={[...sampleMedia, ...sampleMedia.map(item => ({ ...item, id: `${item.id}-2` }))]}
            horizontalScroll
          />
          <MediaItemList
            title="Cafés and bakeries"
            titleEyebrow="Stations made for"
            moreUrl="/business/cafes"
            items={premades}
            horizontalScroll
          />
          <MediaItemList title="Loading" items={[]} loading horizontalScroll />
        </div>
      </KitSection>
      <KitSection title="Grids and lists" isWide>
        <div className="kit-lists">
          <ExpandableItemList
            title="One row that opens"
            tooltip="All of them"
            showCountBadge
            isExpandable
            items={sampleMedia}
            chips={
              <div className="kit-row">
                <Chip text="All" active />
                <Chip text="Stations" />
              </div>
            }
          />
          <SelectableItemList
            title="Allowed music"
            showCountBadge
            items={sampleMedia.slice(0, 6)}
            storageKey="orvalia:kit-view"
            selecteable={{ defaultSelectedKeys: selected, onSave: setSelected }}
          />
          <SelectableItemList
            title="Nothing selected"
            items={sampleMedia.slice(0, 6)}
            storageKey="orvalia:kit-view"
            selecteable={{ onSave: doNothing }}
          />
          <MediaItemList title="List" view="LIST" items={sampleMedia.slice(0, 4)} onItemDelete={doNothing} />
          <MediaItemList title="Compact list" view="COMPACT" items={sampleMedia.slice(0, 4)} />
          <MediaItemList title="Loading" view="LIST" items={[]} loading skeletonCount={2} />
        </div>
      </KitSection>
      <KitSection title="Categories" isWide>
        <div className="kit-lists">
          <GridItemList title="Genres" items={genres} cardType="rect" moreUrl="/search" moreTile="genres" />
          <GridItemList title="Moods" items={genres.slice(0, 5)} cardType="square" rows={1} />
          <GridItemList title="Business types" items={genres} multipleRows />
          <GridItemList title="Loading" items={[]} loading rows={1} cardType="rect" />
        </div>
      </KitSection>
      <SampleState isBrandAdmin playingId="morning">
        <KitSection title="As a brand admin sees them" isWide>
          <MediaItemList items={sampleMedia.slice(0, 4)} />
        </KitSection>
      </SampleState>
    </SampleState>
  );
}
