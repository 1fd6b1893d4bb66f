import { useId, type KeyboardEvent, type ReactElement, type Ref } from 'react';
import {
  Select as LibrarySelect,
  TreeSelect as LibraryTreeSelect,
  type RefSelectProps,
  type SelectProps as LibrarySelectProps,
  type TreeSelectProps,
} from 'antd';
import { matches } from '../../core/comparable';
import { AnimatedDropdown } from '../menus/AnimatedDropdown';
import { CaretDownIcon } from '../icons/signIcons';
import { isWindowUpTo } from '../screen/windowWidth';
import { NativeMobileSelect } from './NativeMobileSelect';
import { isNativeSelectEligible } from './selectOptions';

export type SelectProps<Value = unknown> = Omit<LibrarySelectProps<Value>, 'children'> & {
  ref?: Ref<RefSelectProps>;
  /** For the native select on phones. */
  name?: string;
};

/** Phones get `NativeMobileSelect` if it supports all properties. By default, a search only compares labels. */
export function Select<Value>({ popupRender, disabled, ...others }: SelectProps<Value>) {
  // With `disabled={false}` Ant Design would enable the field even in a disabled form.
  const props = { ...others, disabled: disabled || undefined };
  return isWindowUpTo('phone') && isNativeSelectEligible(props) ? (
    <NativeMobileSelect {...props} />
  ) : (
    <LibrarySelect
      suffix={props.loading ? undefined : arrow}
      filterOption={matchesIn(props.optionFilterProp ?? 'label')}
      // 256px is Ant Design's default. In a short window, as at 400 % zoom, such a list would cover the field.
      listHeight={Math.min(256, innerHeight * 0.4)}
      {...(props.mode === 'multiple' && leavesByTab)}
      {...props}
      popupRender={animated(popupRender)}
    />
  );
}

const matchesIn = (properties: string | string[]) => (search: string, option?: Record<string, unknown>) =>
  matches(search, ...[properties].flat().map(property => String(option?.[property] ?? '')));

/** Ant Design toggles the active option on Tab, which would remove the one that was just chosen. */
const leavesByTab = {
  onKeyDownCapture: (event: KeyboardEvent) => {
    if (event.key === 'Tab') event.stopPropagation();
  },
};

export function TreeSelect<Value>({ popupRender = popup => popup, ...props }: TreeSelectProps<Value>) {
  const ownId = useId();
  const { id = ownId } = props;
  return (
    <LibraryTreeSelect
      suffix={arrow}
      treeExpandAction="click"
      filterTreeNode={matchesIn(props.treeNodeFilterProp ?? 'title')}
      {...props}
      id={id}
      onKeyDown={chooseFirstMatch}
      // Ant Design's `aria-controls` refers to this id, which it gives to no element.
      popupRender={animated(popup => (
        <div id={`${id}_list`}>{popupRender(popup)}</div>
      ))}
    />
  );
}

const OPEN_TREE = '.ant-select-dropdown:not(.ant-select-dropdown-hidden)';
const CHOICE =
  '.ant-select-tree-treenode:not(.ant-select-tree-treenode-unselectable) .ant-select-tree-node-content-wrapper';

/** Selects the first match on Enter. Ant Design doesn't if the match is in a group that can't be selected itself. */
function chooseFirstMatch({ key, target }: KeyboardEvent) {
  const tree = key === 'Enter' && document.querySelector(OPEN_TREE);
  if (!tree || tree.querySelector('.ant-select-tree-treenode-active')) return;
  const search = target instanceof HTMLInputElement ? target.value.trim() : '';
  const choices = search ? [...tree.querySelectorAll<HTMLElement>(CHOICE)] : [];
  choices.find(({ textContent }) => matches(search, textContent))?.click();
}

const arrow = <CaretDownIcon size={16} />;

const animated =
  (render: LibrarySelectProps['popupRender'] = popup => popup) =>
  (popup: ReactElement) => <AnimatedDropdown>{render(popup)}</AnimatedDropdown>;
