/*
 * Shows the form fields inside one antd form, which holds their values by the name of each item.
 * Nothing is submitted or validated: the e-mail error is set by fixed props and stays whatever is
 * typed. The date range has no name, so the form does not hold its value.
 */
import { Checkbox, Form, Input, Switch } from 'antd';
import type { Dayjs } from 'dayjs';
import { dateLib } from '../../core/schedules/dateLib';
import { DateRange } from '../../kit/fields/DateRange';
import { Select, TreeSelect } from '../../kit/fields/Select';
import { TreeSelectEmpty } from '../../kit/fields/TreeSelectEmpty';
import { KitSection, LONG_TEXT } from './KitSection';

/**
 * Shared by the five plain selects. The values are numbers, so an initial value has to be the
 * number 2 and not the string '2' to find its label.
 */
const options = [
  { value: 1, label: 'Streaming' },
  { value: 2, label: 'Offline' },
  { value: 3, label: LONG_TEXT },
];

const presets = [1, 7, 15, 30].map(days => ({
  label: `Last ${days} days`,
  // A function, so the range is counted from the moment it is called and not from when the page
  // was loaded. With 7 days on 15 March it gives 8 March to 15 March.
  value: () => [dateLib().subtract(days, 'day'), dateLib()] as [Dayjs, Dayjs],
}));

/**
 * The two parents only group their children and cannot be picked themselves. Values have to be
 * unique across the whole tree.
 */
const sources = [
  {
    title: 'Stations',
    value: 'stations',
    selectable: false,
    children: [{ title: 'Soft Start', value: 's1' }],
  },
  {
    title: 'Playlists',
    value: 'playlists',
    selectable: false,
    children: [{ title: 'Late Room', value: 'p1' }],
  },
];

/**
 * The keys have to match the names of the form items. Items without a key here, such as status and
 * music, start empty and so show their placeholder if they have one.
 */
const initialValues = {
  place: 'Lobby',
  email: 'anna@velmira',
  password: 'secret',
  chosen: 2,
  several: [1, 2],
};

export const FieldsSection = () => (
  <KitSection title="Fields">
    <Form layout="vertical" className="kit-fields" initialValues={initialValues}>
      <Form.Item label="Name" name="name">
        <Input placeholder="Shop floor" />
      </Form.Item>
      <Form.Item label="Disabled" name="place">
        <Input disabled />
      </Form.Item>
      <Form.Item label="E-mail" name="email" validateStatus="error" help="Enter a complete e-mail address">
        <Input />
      </Form.Item>
      <Form.Item label="Password" name="password">
        <Input.Password />
      </Form.Item>
      <Form.Item label="Status" name="status">
        <Select options={options} placeholder="Any" />
      </Form.Item>
      <Form.Item label="Without placeholder" name="bare">
        <Select options={options} />
      </Form.Item>
      <Form.Item label="Chosen, clearable" name="chosen">
        <Select options={options} allowClear />
      </Form.Item>
      <Form.Item label="Days">
        <DateRange presets={presets} />
      </Form.Item>
      <Form.Item label="With search" name="searched">
        <Select options={options} showSearch placeholder="Any" />
      </Form.Item>
      <Form.Item label="Several" name="several">
        <Select mode="multiple" options={options} />
      </Form.Item>
      <Form.Item label="Music" name="music">
        <TreeSelect
          treeData={sources}
          treeLine
          showSearch
          placeholder="Any"
          notFoundContent={<TreeSelectEmpty title="No results found" description="Try another word" />}
        />
      </Form.Item>
    </Form>
    <div className="kit-row">
      <Checkbox defaultChecked>On</Checkbox>
      <Checkbox>Off</Checkbox>
      <Switch defaultChecked aria-label="On" />
      <Switch aria-label="Off" />
    </div>
  </KitSection>
);
