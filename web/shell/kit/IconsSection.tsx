import type { ComponentType } from 'react';
import type { IconProps } from '../../kit/icons/Icon';
import { KitSection } from './KitSection';

const files = import.meta.glob<Record<string, ComponentType<IconProps>>>(
  ['../../kit/icons/*.tsx', '!**/{Icon,PackageIcon}.tsx'],
  { eager: true },
);
const icons = Object.values(files)
  .flatMap(file => Object.entries(file))
  .filter(([name]) => /^[A-Z].*Icon$/.test(name));

export const IconsSection = () => (
  <KitSection title="Icons, at rest and active" isWide>
    <div className="kit-icons">
      {icons.map(([name, Icon]) => (
        <span key={name}>
          <Icon size={24} />
          <Icon size={24} active />
          {name}
        </span>
      ))}
    </div>
  </KitSection>
);
