import { Page404 } from '../kit/base/pageParts/Page404';
import { loadedPlace } from './loadedPage';
import { PublicPage } from './publicPages/PublicPage';
import './PublicPricingPage.css';

const PricingPlans = loadedPlace('planView', Page404);

export const PublicPricingPage = () => (
  <PublicPage className="public-pricing-page">
    <PricingPlans showHero layout="standalone" />
  </PublicPage>
);
