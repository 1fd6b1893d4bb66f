import { loadedPlace } from './loadedPage';
import { PublicPage } from './publicPages/PublicPage';
import './PublicPricingPage.css';

const PricingPlans = loadedPlace('planView');

export const PublicPricingPage = () => (
  <PublicPage className="public-pricing-page">
    <PricingPlans showHero layout="standalone" />
  </PublicPage>
);
