import { Checkbox, Form, Input, Switch } from 'antd';
import { Select, TreeSelect } from '../../kit/base/Select';
import { TreeSelectEmpty } from '../../kit/base/TreeSelectEmpty';
import { KitSection, LONG_TEXT } from './KitSection';

const options = [
  { value: 1, label: 'Streaming' },
  { value: 2, label: 'Offline' },
  { value: 3, label: LONG_TEXT },
];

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

export const FieldsSection = () => (
  <KitSection title="Fields">
    <Form layout="vertical" className="kit-fields" initialValues={{ chosen: 2 }}>
      <Form.Item label="Name">
        <Input placeholder="Shop floor" />
      </Form.Item>
      <Form.Item label="Disabled">
        <Input value="Lobby" disabled />
      </Form.Item>
      <Form.Item label="E-mail" validateStatus="error" help="Enter a complete e-mail address">
        <Input defaultValue="anna@velmira" />
      </Form.Item>
      <Form.Item label="Password">
        <Input.Password defaultValue="secret" />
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
      <Form.Item label="With search">
        <Select options={options} showSearch placeholder="Any" />
      </Form.Item>
      <Form.Item label="Several">
        <Select mode="multiple" options={options} defaultValue={[1, 2]} />
      </Form.Item>
      <Form.Item label="Music">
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
