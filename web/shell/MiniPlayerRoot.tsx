import { HashRouter } from 'react-router';
import { loadedPlace } from './loadedPage';

const MiniPlayerPage = loadedPlace('miniPlayer');

export const MiniPlayerRoot = () => (
  <HashRouter>
    <MiniPlayerPage />
  </HashRouter>
);
