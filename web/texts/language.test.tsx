// @vitest-environment happy-dom
import { render } from '@testing-library/react';
import { useTranslation } from 'react-i18next';
import { expect, it } from 'vitest';
import { startTexts } from './language';

startTexts({ playerName: 'Tessiv' });

function Found() {
  const { t } = useTranslation(['search', 'navbar']);
  return t('searchLibrary');
}

it('searches all namespaces that a screen names', () => {
  expect(render(<Found />).container.textContent).toBe('Search in your library');
});
