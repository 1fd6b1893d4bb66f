/*
 * Draws one client of a reseller with cost, resell price and margin, and offers to change the
 * price or to continue as that client. The figures come from the `client` prop; the card itself
 * only remembers whether the price dialog is open. The menu in the head and the button beside the
 * price both open that dialog. After a successful change, the new price goes to the store and the
 * reseller's summary is fetched again. Impersonation goes through `leaveSession`, which receives
 * the switch as a callback.
 */
import { memo, useState, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppDispatch } from '../../core/store/hooks';
import { impersonateClient } from '../../core/users/impersonateClient';
import { getClientId } from '../../core/users/clientId';
import { fetchResellerSummary } from '../../core/users/usersOperations';
import { usersActions } from '../../core/users/usersSlice';
import type { ResellerClient } from '../../core/users/userTypes';
import { IconButton } from '../../kit/buttons/IconButton';
import { EditIcon, MoreIcon } from '../../kit/icons/actionIcons';
import { ImpersonateIcon } from '../../kit/icons/packageIcons';
import { ActionMenuDropdown } from '../../kit/menus/ActionMenuDropdown';
import { formatUnits } from '../money';
import { formatFigure, priceMargin } from './clientRules';
import { EditResellPriceModal } from './EditResellPriceModal';
import { Picture } from '../../kit/pictures/Picture';
import { leaveSession } from '../../zones/dialogs/leaveSession';
import './ClientCard.css';

/**
 * `memo` skips the card when its parent renders again with the same `client` object. Code that
 * changes a client therefore has to replace the object; a change inside it wouldn't be drawn.
 */
export const ClientCard = memo(function ClientCard({ client }: { client: ResellerClient }) {
  const { t } = useTranslation('userManagement');
  const dispatch = useAppDispatch();
  const [isEditing, setIsEditing] = useState(false);
  // The defaults cover fields that are undefined, but not null. A client without figures shows
  // zeros in EUR.
  const { costPerZone = 0, revenuePerZone: price = 0, zonesCount = 0, currency = 'EUR' } = client;
  const { billingPeriodUnit = 'monthly' } = client;
  // Calculated from the price in `client`, not from what is being typed in the dialog. It can be
  // negative, and is then marked as a loss.
  const margin = priceMargin(client, price);
  const edit = () => setIsEditing(true);

  // Runs after the dialog reports success. The store is updated with the new price directly,
  // without loading the clients again. The summary is loaded from the service instead, even if the
  // client has no id and the first step is skipped.
  const follow = (newPrice: number) => {
    const userId = getClientId(client);
    if (userId) dispatch(usersActions.updateUserPrice({ userId, newPrice }));
    void dispatch(fetchResellerSummary());
  };
  return (
    <li className="client-card">
      <ClientHead client={client} onEditPrice={edit} />
      <dl className="client-figures">
        <Figure label={t('Zones')}>{zonesCount}</Figure>
        <Figure label={t('Partner price')}>{`${formatFigure(costPerZone)} ${currency}`}</Figure>
        <Figure label={t('Resell price')}>
          <span className="client-price">
            {formatUnits(price, currency)}
            {/* The button's `::after` covers the price, so that a click on the price works, too. */}
            <button type="button" aria-label={t('Edit resell price')} onClick={edit}>
              <EditIcon size={14} />
            </button>
          </span>
        </Figure>
        <Figure label={t('Margin')}>
          <span className={margin < 0 ? 'client-loss' : ''}>{formatUnits(margin, currency)}</span>
          <small>{` / ${t(billingPeriodUnit)}`}</small>
        </Figure>
      </dl>
      <button
        type="button"
        className="client-connect"
        onClick={() => leaveSession(() => dispatch(impersonateClient(client)))}
      >
        <ImpersonateIcon size={18} />
        {t('Manage')}
      </button>
      <EditResellPriceModal
        open={isEditing}
        onClose={() => setIsEditing(false)}
        user={client}
        initialPrice={price}
        onSuccess={follow}
      />
    </li>
  );
});

/**
 * A `div` around each pair is valid inside a `dl`, and lets the label and its value be laid out as
 * one block.
 */
const Figure = ({ label, children }: { label: string; children: ReactNode }) => (
  <div>
    <dt>{label}</dt>
    <dd>{children}</dd>
  </div>
);

/**
 * Has no state: the menu item calls `onEditPrice`, so the card's single price dialog serves both
 * places.
 */
function ClientHead({ client, onEditPrice }: { client: ResellerClient; onEditPrice: () => void }) {
  const { t } = useTranslation(['userManagement', 'locations']);
  const { email, company_name, profilePicture } = client;
  const name = company_name || email;
  return (
    <div className="client-head">
      <Picture
        className="client-picture"
        src={profilePicture}
        loading="lazy"
        standIn={
          <span className="client-picture" aria-hidden>
            {[...name][0]?.toUpperCase()}
          </span>
        }
      />
      <div className="name-lines">
        <strong title={name}>{name}</strong>
        <span title={email}>{email}</span>
      </div>
      <ActionMenuDropdown
        trigger={['click']}
        placement="bottomRight"
        items={[
          {
            key: 'price',
            label: t('Edit reseller price'),
            icon: <EditIcon size={18} />,
            onClick: onEditPrice,
          },
        ]}
      >
        <IconButton label={t('Options')} icon={<MoreIcon size={18} />} />
      </ActionMenuDropdown>
    </div>
  );
}
