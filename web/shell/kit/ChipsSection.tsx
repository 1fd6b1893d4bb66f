/*
 * Shows chips, tags, badges and the view switch in their sizes, colours and states. Two small
 * pieces of state make part of it live: one marks the chosen filter chip, the other holds the view
 * mode. The other chips and tags have fixed props, and their handlers, where given, do nothing.
 * LONG_TEXT appears once in a chip with wrap and once in a small tag without it, so both ways of
 * handling long text can be compared.
 */
import { useState } from 'react';
import { buildViewModeOptions, ViewModeSegmented } from '../../kit/fields/ViewModeSegmented';
import { Chip } from '../../kit/chips/Chip';
import { ChipsSkeleton } from '../../kit/chips/ChipsSkeleton';
import { CompactViewIcon, GridViewIcon, ListViewIcon } from '../../kit/icons/mediaIcons';
import { CardIcon, LockIcon } from '../../kit/icons/signIcons';
import { mediaTypeIcon, playingSourceIcon } from '../../kit/icons/sourceIcons';
import { TagChip } from '../../kit/chips/TagChip';
import { ExplicitBadge, InstrumentalBadge } from '../../kit/chips/trackBadges';
import { doNothing, KitSection, LONG_TEXT } from './KitSection';

/**
 * Built once outside the component, because the options do not depend on its state and both
 * switches share them.
 */
const viewModes = buildViewModeOptions([
  { value: 'LIST', tooltip: 'List', icon: <ListViewIcon /> },
  { value: 'COMPACT', tooltip: 'Compact list', icon: <CompactViewIcon /> },
  { value: 'GRID', tooltip: 'Grid', icon: <GridViewIcon /> },
]);

export function ChipsSection() {
  // Holds the text of the active chip. As each of the three chips compares its own text with it,
  // exactly one is active, and clicking the active chip again changes nothing.
  const [chosen, setChosen] = useState('All');
  // Has to be one of the values in viewModes. Both switches read it, so the disabled one follows
  // the choice made in the other.
  const [view, setView] = useState('GRID');
  return (
    <KitSection title="Chips, tags, badges, views">
      <div className="kit-row">
        {['All', 'Stations', 'Playlists'].map(text => (
          <Chip key={text} text={text} active={text === chosen} onClick={() => setChosen(text)} />
        ))}
        <Chip text="Disabled" disabled tooltip="Not in this zone" onClick={doNothing} />
      </div>
      <div className="kit-row">
        <Chip text="Small" size="small" onClick={doNothing} />
        <Chip text="Tiny" size="tiny" onClick={doNothing} />
        <Chip text="Compact" size="compact" onClick={doNothing} />
        <Chip text="Compact" size="compact" active onClick={doNothing} />
      </div>
      <div className="kit-row">
        <Chip text={LONG_TEXT} wrap onClick={doNothing} />
      </div>
      <div className="kit-row">
        <ChipsSkeleton count={4} />
      </div>
      <div className="kit-row">
        <TagChip text="FOLK" size="tiny" />
        <TagChip text="folk" size="small" />
        <TagChip text="Folk" size="medium" />
        <TagChip text="Folk" />
        <TagChip text="2/5" size="small" tooltip="Available in 2/5 zones" onClick={doNothing} />
      </div>
      <div className="kit-row">
        <TagChip text="Private" size="small" icon={<LockIcon />} />
        <TagChip
          text="Payment due"
          size="small"
          icon={<CardIcon />}
          color="rgba(245, 177, 76, 0.12)"
          textColor="var(--warn)"
          borderColor="rgba(245, 177, 76, 0.4)"
        />
        <TagChip text="Station" size="small" icon={mediaTypeIcon('station')} />
        <TagChip text="Web" size="small" icon={playingSourceIcon('web')} />
        {playingSourceIcon('sonos', true)}
        <ExplicitBadge />
        <InstrumentalBadge />
      </div>
      <div className="kit-row">
        <TagChip text={LONG_TEXT} size="small" />
      </div>
      <div className="kit-row">
        <ViewModeSegmented label="View" value={view} options={viewModes} onChange={setView} />
        <ViewModeSegmented label="View" value={view} options={viewModes} onChange={setView} disabled />
      </div>
    </KitSection>
  );
}
