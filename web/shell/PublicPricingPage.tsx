import { loadedComponent } from './loadedPage';
import { lazy } from './modules';
import { PublicPage } from './publicPages/PublicPage';
import './PublicPricingPage.css';

const PricingPlans = loadedComponent(lazy(() => import('../account/plans/PricingPlans'), 'PricingPlans'));

export const PublicPricingPage = () => (
  <PublicPage className="public-pricing-page">
    <PricingPlans showHero layout="standalone" />
  </PublicPage>
);
