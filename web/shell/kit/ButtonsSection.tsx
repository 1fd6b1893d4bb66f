/*
 * Shows the buttons of the kit and of antd side by side in their variants, so that a change to
 * their styles can be judged in one place. Each row holds one family or size: antd buttons, white
 * buttons, small and extra small ones, quiet ones, service buttons and icon buttons. Loading and
 * disabled are fixed props here, so those examples stay in that state. Handlers are mostly
 * doNothing, and some buttons are given none, such as the quiet one titled "No action". The last
 * button takes LONG_TEXT to show how a long title is laid out.
 */
import { useState } from 'react';
import { Button } from 'antd';
import { AiActionButton } from '../../kit/buttons/AiActionButton';
import { BaseButton, WhiteButton } from '../../kit/buttons/BaseButton';
import { IconButton } from '../../kit/buttons/IconButton';
import { PlusIcon, TrashIcon } from '../../kit/icons/actionIcons';
import { QueueIcon } from '../../kit/icons/playerIcons';
import { LoginButton } from '../../kit/buttons/LoginButton';
import { DeezerButton, SpotifyButton } from '../../kit/buttons/serviceButtons';
import { doNothing, KitSection, LONG_TEXT } from './KitSection';

export function ButtonsSection() {
  // The only state in this section. It feeds both the icon and the button's active prop, so the
  // two change together. It starts as true, which shows the active look first, and each click
  // flips it.
  const [isQueueOpen, setIsQueueOpen] = useState(true);
  return (
    <KitSection title="Buttons">
      <div className="kit-row">
        <Button type="primary">Save</Button>
        <Button type="primary" disabled>
          Save
        </Button>
        <Button type="primary" loading>
          Save
        </Button>
        <Button>Cancel</Button>
        <Button disabled>Cancel</Button>
        <Button danger icon={<TrashIcon size={16} />}>
          Delete
        </Button>
      </div>
      <div className="kit-row">
        <WhiteButton title="Continue" onClick={doNothing} />
        <WhiteButton title="Continue" loading onClick={doNothing} />
        <WhiteButton title="Continue" disabled onClick={doNothing} />
      </div>
      <div className="kit-row">
        <WhiteButton size="small" icon={<PlusIcon />} title="New" onClick={doNothing} />
        <WhiteButton size="small" title="New" loading onClick={doNothing} />
        <WhiteButton size="xsmall" title="Edit" onClick={doNothing} />
        <WhiteButton size="xsmall" title="Edit" loading onClick={doNothing} />
        <LoginButton />
      </div>
      <div className="kit-row">
        <BaseButton title="Quiet" onClick={doNothing} />
        <BaseButton size="small" title="Quiet" onClick={doNothing} />
        <BaseButton size="small" title="Quiet" loading onClick={doNothing} />
        <BaseButton size="small" title="No action" />
      </div>
      <div className="kit-row">
        <AiActionButton size="small" title="Create with AI" onClick={doNothing} />
        <SpotifyButton size="small" title="Import from Spotify" onClick={doNothing} />
        <DeezerButton size="small" title="Import from Deezer" onClick={doNothing} />
      </div>
      <div className="kit-row">
        <IconButton
          label="Queue"
          icon={<QueueIcon active={isQueueOpen} />}
          active={isQueueOpen}
          onClick={() => setIsQueueOpen(!isQueueOpen)}
        />
        <IconButton label="Add" icon={<PlusIcon />} onClick={doNothing} />
        <IconButton
          label="Delete"
          icon={<TrashIcon />}
          tooltip="You may not delete this"
          disabled
          onClick={doNothing}
        />
      </div>
      <WhiteButton title={LONG_TEXT} onClick={doNothing} />
    </KitSection>
  );
}
