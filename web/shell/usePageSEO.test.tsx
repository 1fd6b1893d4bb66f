// @vitest-environment happy-dom
import { render, waitFor } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, it } from 'vitest';
import { pageHistory } from '../core/pages/pageHistory';
import { TestRouter } from '../core/pages/TestRouter';
import { createTestStore } from '../core/store/testStore';
import { startTexts } from '../texts/language';
import { usePageSEO } from './usePageSEO';

const ROUTES = [
  { path: '/create', i18nTitleKey: 'create' },
  { path: '/locations/new', i18nTitleKey: 'create_location' },
];

function Page() {
  usePageSEO(ROUTES);
  return null;
}

startTexts();

it.each([
  ['/create', 'Create'],
  ['/locations/new', 'Create Location'],
])('%s is called "%s"', async (path, title) => {
  pageHistory.replace(path);
  render(
    <Provider store={createTestStore().store}>
      <TestRouter>
        <Page />
      </TestRouter>
    </Provider>,
  );
  await waitFor(() => expect(document.title).toBe(`${title} | Orvalia Web App`));
});
