import { BaseButton, type BaseButtonProps } from '../buttons/BaseButton';

/** The menu around it hears the press. */
const leaveToMenu = () => {};

/** Opens the `ActionMenuDropdown` that it stands in. */
export const MenuButton = (props: Omit<BaseButtonProps, 'onClick'>) => (
  <BaseButton {...props} onClick={leaveToMenu} />
);
