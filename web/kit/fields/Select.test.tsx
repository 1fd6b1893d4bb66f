// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Form } from 'antd';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { resizeWindow } from '../screen/testWindow';
import { Select, TreeSelect, type SelectProps } from './Select';

/**
 * The values are numbers because a native select only knows strings, so the tests notice when the
 * type gets lost.
 */
const options = [
  { value: 10, label: 'Soft' },
  { value: 20, label: 'Loud' },
];

/**
 * `null` means that Ant Design's select was rendered, which contains no `select` element.
 */
const native = () => document.querySelector('select');

// `native` searches the whole document, so the fields of earlier tests have to be gone.
afterEach(cleanup);

describe('on a phone', () => {
  beforeEach(() => resizeWindow(390));

  it('passes numbers as numbers, and undefined for the empty entry', () => {
    const onChange = vi.fn();
    render(<Select options={options} placeholder="Any" onChange={onChange} />);
    const select = screen.getByRole('combobox');
    fireEvent.change(select, { target: { value: '20' } });
    // The placeholder is what makes the empty entry available here.
    fireEvent.change(select, { target: { value: '' } });
    expect(onChange.mock.calls).toEqual([
      [20, { value: 20, label: 'Loud' }],
      [undefined, null],
    ]);
  });

  // Without a matching option, as for 99, the empty entry is selected rather than the first
  // option.
  it.each([
    { value: undefined, shown: '' },
    { value: null, shown: '' },
    { value: 99, shown: '' },
    { value: 20, shown: '20' },
  ])('shows "$shown" for the value $value', ({ value, shown }) => {
    render(<Select options={options} value={value} />);
    expect(native()?.value).toBe(shown);
  });

  it('the first option can be chosen when nothing is selected yet', () => {
    render(<Select options={options} />);
    expect(native()?.value).toBe('');
    // There is no placeholder and no `allowClear`, so the empty entry exists but can't be chosen.
    expect(native()?.options[0]).toMatchObject({ value: '', hidden: true, disabled: true });
  });

  // `Select` turns `disabled={false}` into `undefined`, and only then does the native select fall
  // back to the state of the form.
  it('is disabled in a disabled form', () => {
    render(
      <Form disabled>
        <Select options={options} disabled={false} />
      </Form>,
    );
    expect(native()?.disabled).toBe(true);
  });

  // Each of these properties must be enough on its own to rule out the native select, even on a
  // phone.
  it.each<SelectProps & { why: string }>([
    { why: 'search', options, showSearch: true },
    { why: 'several values', options, mode: 'multiple' },
    { why: 'groups', options: [{ label: 'Volume', options }] },
    { why: 'labels that are elements', options: [{ value: 1, label: <b>Soft</b> }] },
  ])('uses the select of Ant Design for $why', ({ why: _why, ...props }) => {
    render(<Select {...props} />);
    expect(native()).toBeNull();
  });
});

it('Enter selects the first match in a tree', () => {
  resizeWindow(1440);
  const onChange = vi.fn();
  const songs = [
    { value: 'soft', title: 'Soft Start' },
    { value: 'late', title: 'Late Room' },
  ];
  // The group can't be selected itself, so Enter has to reach one of its children.
  const treeData = [{ value: 'all', title: 'Stations', selectable: false, children: songs }];
  render(<TreeSelect showSearch treeData={treeData} onChange={onChange} />);
  const field = screen.getByRole('combobox');
  // Accents, case and the space at the end don't count: this finds "Late Room" and passes over
  // "Soft Start", which comes first.
  fireEvent.change(field, { target: { value: 'Róom ' } });
  fireEvent.keyDown(field, { key: 'Enter', keyCode: 13, which: 13 });
  expect(onChange.mock.lastCall?.[0]).toBe('late');
});

it('uses the select of Ant Design on larger screens, and searches its labels', () => {
  resizeWindow(1440);
  render(<Select options={options} showSearch />);
  expect(native()).toBeNull();
  fireEvent.change(screen.getByRole('combobox'), { target: { value: 'lóu ' } });
  expect(screen.getByTitle('Loud')).toBeTruthy();
  expect(screen.queryByTitle('Soft')).toBeNull();
});

// Sets no window width, because a multiple select is never native.
it('Tab does not change the selection of a multiple select', () => {
  const onChange = vi.fn();
  render(<Select mode="multiple" defaultOpen defaultValue={[10]} options={options} onChange={onChange} />);
  const field = screen.getByRole('combobox');
  fireEvent.keyDown(field, { key: 'ArrowDown', keyCode: 40, which: 40 });
  fireEvent.keyDown(field, { key: 'Tab', keyCode: 9, which: 9 });
  expect(onChange).not.toHaveBeenCalled();
  // Shows that an option was active all along, so the Tab before it did have something to toggle.
  fireEvent.keyDown(field, { key: 'Enter', keyCode: 13, which: 13 });
  expect(onChange).toHaveBeenCalledOnce();
});
