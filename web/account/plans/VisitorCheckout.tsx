import { useEffect, useRef } from 'react';
import { useNavigate } from 'react-router';
import { selectUser, selectUserId } from '../../core/auth/authSelectors';
import { useAppSelector } from '../../core/hooks';
import { ROUTES } from '../../core/routes';
import { CheckoutModal } from '../billing/CheckoutModal';

/** The page for visitors has no way into the application: whoever has paid there is led in. */
export function VisitorCheckout() {
  const navigate = useNavigate();
  const userId = useAppSelector(selectUserId);
  const isPaid = useAppSelector(state => selectUser(state)?.subscriptionState === 'SUBSCRIBED');
  const isOpen = useAppSelector(({ ui }) => ui.checkoutModalOpen);
  const wasUnpaid = useRef(false);

  useEffect(() => {
    if (isOpen) return;
    if (isPaid && wasUnpaid.current) void navigate(ROUTES.HOME);
    wasUnpaid.current = userId !== null && !isPaid;
  }, [isOpen, isPaid, userId, navigate]);
  return <CheckoutModal />;
}
