import { useEffect, useRef } from 'react';
import { useNavigate } from 'react-router';
import { selectUserId } from '../../core/auth/authSelectors';
import { ROUTES } from '../../core/pages/routes';
import { useAppSelector } from '../../core/store/hooks';
import { CheckoutModal } from '../billing/CheckoutModal';

/** The checkout on the public pricing page, which has no navigation: when it closes, the home page opens. */
export function VisitorCheckout() {
  const navigate = useNavigate();
  const isSignedIn = useAppSelector(state => selectUserId(state) !== null);
  const isOpen = useAppSelector(({ ui }) => ui.checkoutModalOpen);
  const wasOpen = useRef(false);

  useEffect(() => {
    if (wasOpen.current && !isOpen && isSignedIn) void navigate(ROUTES.HOME);
    wasOpen.current = isOpen;
  }, [isOpen, isSignedIn, navigate]);
  return <CheckoutModal />;
}
