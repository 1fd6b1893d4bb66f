import { BaseButton, type BaseButtonProps } from '../buttons/BaseButton';

/** The menu around the button handles the click. Without `onClick` the button would look disabled. */
const leaveToMenu = () => {};

/** Opens the `ActionMenuDropdown` around it. */
export const MenuButton = (props: Omit<BaseButtonProps, 'onClick'>) => (
  <BaseButton {...props} onClick={leaveToMenu} />
);
