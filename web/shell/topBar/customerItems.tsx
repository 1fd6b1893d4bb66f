import type { AppDispatch, AppThunk } from '../../core/store/storeTypes';
import { showGeneralError } from '../../core/toasts';
import { impersonateClient } from '../../core/users/impersonateClient';
import { getClientId } from '../../core/users/clientId';
import type { ResellerClient } from '../../core/users/userTypes';
import type { MenuItems } from '../../kit/menus/searchableMenu';
import { Picture } from '../../kit/pictures/Picture';
import { leaveSession } from '../../zones/dialogs/leaveSession';
import './customerItems.css';

const impersonateCustomer =
  (customer: ResellerClient): AppThunk<Promise<void>> =>
  async dispatch => {
    if (!(await dispatch(impersonateClient(customer)))) showGeneralError();
  };

export const buildCustomerItems = (
  customers: ResellerClient[],
  ownId: string | null,
  dispatch: AppDispatch,
): MenuItems =>
  customers.flatMap(customer => {
    const id = getClientId(customer);
    if (!id || id === ownId) return [];
    return {
      key: id,
      className: 'customer-item',
      label: <Customer customer={customer} />,
      onClick: () => leaveSession(() => dispatch(impersonateCustomer(customer))),
    };
  });

function Customer({ customer }: { customer: ResellerClient }) {
  const name = customer.company_name || customer.first_name || '';
  return (
    <span className="customer">
      <Picture
        className="customer-picture"
        src={customer.profilePicture}
        standIn={
          <span className="customer-picture" aria-hidden>
            {[...name][0]}
          </span>
        }
      />
      <span className="customer-text">
        <span className="customer-name">{name}</span>
        <span className="customer-email">{customer.email}</span>
      </span>
    </span>
  );
}
