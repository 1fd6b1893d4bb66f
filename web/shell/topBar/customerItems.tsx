import { authActions } from '../../core/auth/authSlice';
import { getRecordId } from '../../core/auth/userRules';
import { logError } from '../../core/log';
import type { AppDispatch, AppThunk } from '../../core/storeTypes';
import { showGeneralError } from '../../core/toasts';
import type { ResellerClient } from '../../core/users/userTypes';
import { impersonateUser } from '../../core/users/usersOperations';
import type { MenuItems } from '../../kit/base/menus/searchableMenu';
import './customerItems.css';

const actAs =
  (id: string): AppThunk<Promise<void>> =>
  async dispatch => {
    try {
      const session = await dispatch(impersonateUser(id)).unwrap();
      if (session.token) void dispatch(authActions.impersonate({ data: session }));
    } catch (error) {
      logError('Failed to impersonate user:', error);
      showGeneralError();
    }
  };

/** One entry for each customer that a super admin can go on to. */
export const buildCustomerItems = (
  customers: ResellerClient[],
  ownId: string | null,
  dispatch: AppDispatch,
): MenuItems =>
  customers.flatMap(customer => {
    const id = getRecordId(customer);
    if (!id || id === ownId) return [];
    return {
      key: id,
      className: 'customer-item',
      label: <Customer customer={customer} />,
      onClick: () => void dispatch(actAs(id)),
    };
  });

function Customer({ customer }: { customer: ResellerClient }) {
  const name = customer.company_name || customer.first_name || '';
  return (
    <span className="customer">
      {customer.profilePicture ? (
        <img className="customer-picture" src={customer.profilePicture} alt="" />
      ) : (
        <span className="customer-picture" aria-hidden>
          {[...name][0]}
        </span>
      )}
      <span className="customer-text">
        <span className="customer-name">{name}</span>
        <span className="customer-email">{customer.email}</span>
      </span>
    </span>
  );
}
