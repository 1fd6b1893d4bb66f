import { test as desktopTest } from './desktop';
import { test as pageTest } from './harness';

// Runs for every test file. Files share their modules, so a hook in one of those would only apply to the first file.
// The fixtures' own teardown can't be used: an error there would also fail all retries of the test.

pageTest.afterEach(({ app, task }) => app?.finish(task.name, task.result?.state === 'fail'));
desktopTest.afterEach(({ desktop }) => desktop?.stop());
