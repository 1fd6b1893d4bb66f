/** Made by the build from the package that has the shapes. */
declare module 'virtual:countries' {
  import type { GeometryCollection, Topology } from 'topojson-specification';

  const topology: Topology<{ countries: GeometryCollection }>;
  export default topology;
}
