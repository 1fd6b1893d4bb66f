// A reporter for Vitest. Writes the results to the file that REPORT names; steps.mjs reads them.
import { writeFileSync } from 'node:fs';

export default class TestReport {
  onTestRunEnd(modules) {
    const tests = modules.flatMap(module => [...module.children.allTests()]);
    const count = state => tests.filter(test => test.result().state === state).length;
    const flakyTests = tests.filter(test => test.diagnostic()?.flaky);
    const report = {
      passed: count('passed'),
      failed: count('failed'),
      flakyTests: flakyTests.map(test => `${test.module.relativeModuleId}: ${test.fullName}`),
    };
    writeFileSync(process.env.REPORT, JSON.stringify(report));
  }
}
