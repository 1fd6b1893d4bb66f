/** Made by the build from the package that has the shapes. */
declare module 'virtual:countries' {
  import type { feature } from 'topojson-client';

  type Topology = Parameters<typeof feature>[0];
  type Shapes = Extract<Topology['objects'][string], { type: 'GeometryCollection' }>;

  const topology: Topology & { objects: { countries: Shapes } };
  export default topology;
}
