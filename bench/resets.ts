import { median, type Measure } from './measure';

export const resets: Measure = {
  name: 'resets',
  async take({ service }) {
    const time = async (world: 'demo' | 'large') => {
      const began = performance.now();
      await service.reset({ world });
      return performance.now() - began;
    };
    const demo = [];
    for (let run = 0; run < 5; run++) demo.push(await time('demo'));
    return [
      { measure: 'a fresh demo world', value: median(demo), unit: 'ms', bound: 300 },
      { measure: 'a fresh large world', value: await time('large'), unit: 'ms', bound: 3000 },
    ];
  },
};
