import { test as desktopTest } from './desktop';
import { test as pageTest } from './harness';

// Runs for every test file. Test files share their modules, so a hook in a shared module would only apply to the first
// file. The fixtures' own teardown can't be used: an error there would also fail all retries of the test.

pageTest.afterEach(({ app, task }) => app?.finish(task.name, task.result?.state === 'fail'));
desktopTest.afterEach(({ desktop }) => desktop?.stop());
