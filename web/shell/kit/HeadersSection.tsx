import { useRef } from 'react';
import { WhiteButton } from '../../kit/buttons/BaseButton';
import { KitDivider } from '../../kit/pageParts/KitDivider';
import { PageHeader } from '../../kit/pageParts/PageHeader';
import { SectionHeader } from '../../kit/pageParts/SectionHeader';
import { doNothing, KitSection, LONG_TEXT } from './KitSection';

export function HeadersSection() {
  const container = useRef<HTMLDivElement>(null);
  const section = useRef<HTMLDivElement>(null);
  return (
    <KitSection title="Headers; the first one sticks when its box scrolls" isWide>
      <div ref={container} className="kit-scroller">
        <div ref={section}>
          <PageHeader
            title="My locations"
            tooltip="All shops of the brand"
            subtitle={LONG_TEXT}
            extra={<WhiteButton size="small" title="New" onClick={doNothing} />}
            container={container}
            sectionContainer={section}
            onBack={doNothing}
          />
          <SectionHeader title="Locations" chipText="12 locations" chipPlacement="inline" />
          <KitDivider />
          <SectionHeader
            title={LONG_TEXT}
            chipText={0}
            farEnd={<WhiteButton size="small" title="New" onClick={doNothing} />}
          />
        </div>
      </div>
    </KitSection>
  );
}
