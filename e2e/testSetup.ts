import { test as desktopTest } from './desktop';
import { test as pageTest } from './harness';

// Runs for every file: files share modules, so a hook in one of those would hold for the first file alone.
// Not in the fixtures' own ends: what fails there is held against every later try of the test too.

pageTest.afterEach(({ app, task }) => app?.finish(task.name, task.result?.state === 'fail'));
desktopTest.afterEach(({ desktop }) => desktop?.stop());
