import { useEffect, useRef } from 'react';
import { useNavigate } from 'react-router';
import { selectUserId } from '../../core/auth/authSelectors';
import { ROUTES } from '../../core/pages/routes';
import { useAppSelector } from '../../core/store/hooks';
import { CheckoutModal } from '../billing/CheckoutModal';

/** The page for visitors has no way into the application: whoever has paid there, or thought better of it, is led in. */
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
