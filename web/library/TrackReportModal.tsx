/*
 * Lets the user report a track with a type and an optional reason. The modal slice says whether
 * the dialog is open and for which track; the form loads the types, sends the report and closes
 * the dialog through the same slice. Its contents are destroyed when it is hidden, so each opening
 * starts with an empty form and loads the types again. That unmounting also tells a late response
 * that its dialog is gone.
 */
import { Button, Form, Input, Modal } from 'antd';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { DEFAULT_COVER_IMAGE } from '../core/config';
import { logError } from '../core/log';
import { trackReportModalActions } from '../core/modals/trackReportModalSlice';
import { useAppDispatch, useAppSelector } from '../core/store/hooks';
import { showErrorToast, showSuccessToast } from '../core/toasts';
import { EmptyState } from '../kit/pageParts/EmptyState';
import { SearchIcon } from '../kit/icons/navigationIcons';
import { WarningIcon } from '../kit/icons/signIcons';
import { LazyImage } from '../kit/pictures/LazyImage';
import { useIsMounted } from '../kit/screen/useIsMounted';
import { popupContainer } from '../kit/menus/popupContainer';
import { Select } from '../kit/fields/Select';
import './TrackReportModal.css';
import { trackReportsApi, type TrackReport } from './trackReportsApi';

export function TrackReportModal() {
  const { t } = useTranslation('trackReport');
  const dispatch = useAppDispatch();
  // Only `trackId` is needed for the form. Without a title or an artist the lines stay empty, and
  // without a cover there is no image.
  const { open, trackId, title, artistName, coverImage } = useAppSelector(state => state.trackReportModal);
  return (
    <Modal
      open={open}
      title={t('Report track')}
      onCancel={() => dispatch(trackReportModalActions.close())}
      getContainer={() => popupContainer(document.body)}
      width={860}
      footer={null}
      centered
      destroyOnHidden
    >
      <div className="track-report-track">
        <div className="track-report-cover">
          {coverImage && <LazyImage src={coverImage} defaultSrc={DEFAULT_COVER_IMAGE} alt="" />}
        </div>
        <div className="name-lines">
          <strong title={title ?? ''}>{title}</strong>
          <span title={artistName ?? ''}>{artistName}</span>
        </div>
      </div>
      {trackId && <ReportForm key={trackId} trackId={trackId} />}
    </Modal>
  );
}

/**
 * Keyed by the track, so that a change of track while the dialog is open does not carry over the
 * chosen type or the reason.
 */
function ReportForm({ trackId }: { trackId: string }) {
  // The first namespace is the default; "Cancel" is taken from the second by its `ns` option.
  const { t } = useTranslation(['trackReport', 'playlist']);
  const dispatch = useAppDispatch();
  // Three cases: undefined shows the field as loading and disabled, an empty list makes it say
  // that loading failed, and a filled one can be searched. "No results found" therefore appears
  // only when a search matches nothing.
  const types = useReportTypes();
  // Disables the whole form, which prevents a second report while one is on its way. Cancel sets
  // `disabled={false}` for itself to stay usable.
  const [isSending, setIsSending] = useState(false);
  const isMounted = useIsMounted();

  // The form calls this only after its rules have passed, so `reportType` is set. Its fields are
  // just the type and the reason, so spreading them cannot replace `trackId`.
  const send = async (report: Omit<TrackReport, 'trackId'>) => {
    setIsSending(true);
    try {
      await trackReportsApi.reportTrack({ trackId, ...report });
      showSuccessToast(t('Report submitted'));
      // Meanwhile the user may have closed the dialog and opened it for another report.
      if (isMounted.current) dispatch(trackReportModalActions.close());
    } catch (error) {
      // The error ends here and the dialog stays open with what was entered, so the user can
      // submit again.
      logError('Failed to report a track:', error);
      showErrorToast(t('Failed to submit report'));
    }
    // Reached after success and failure alike, because the `catch` does not throw again.
    setIsSending(false);
  };
  return (
    <Form
      layout="vertical"
      requiredMark={false}
      disabled={isSending}
      onFinish={(report: TrackReport) => void send(report)}
    >
      <Form.Item
        name="reportType"
        label={t('Type')}
        rules={[{ required: true, message: t('Please select a type') }]}
      >
        <Select
          size="large"
          placeholder={t('Select type')}
          options={types?.map(type => ({ value: type, label: t(type) }))}
          loading={!types}
          disabled={!types}
          showSearch
          notFoundContent={
            types?.length === 0 ? (
              <EmptyState icon={<WarningIcon size={24} />} title={t('Failed to load report types')} />
            ) : (
              <EmptyState
                icon={<SearchIcon size={40} />}
                title={t('No results found')}
                text={t('No report types match your search')}
              />
            )
          }
        />
      </Form.Item>
      <Form.Item name="reason" label={t('Reason')}>
        <Input.TextArea className="track-report-reason" placeholder={t('Add details (optional)')} />
      </Form.Item>
      <div className="track-report-buttons">
        <Button disabled={false} onClick={() => dispatch(trackReportModalActions.close())}>
          {t('Cancel', { ns: 'playlist' })}
        </Button>
        <Button type="primary" htmlType="submit" loading={isSending}>
          {t('Submit')}
        </Button>
      </div>
    </Form>
  );
}

/** Returns undefined while the types are loading, and an empty list after an error. */
function useReportTypes() {
  const { t } = useTranslation('trackReport');
  const [types, setTypes] = useState<string[]>();
  useEffect(() => {
    // Belongs to this run of the effect. The cleanup sets it to false, so an answer that comes
    // after the dialog was closed changes nothing.
    let isWanted = true;
    trackReportsApi.getReportTypes().then(
      loaded => isWanted && setTypes(loaded),
      (error: unknown) => {
        // Also skips the log and the toast: a failed list no longer concerns anyone once the form
        // is gone.
        if (!isWanted) return;
        logError('Failed to load report types:', error);
        showErrorToast(t('Failed to load report types'));
        // Ends the loading state. If this stayed undefined, the field would keep its spinner and
        // never show the error.
        setTypes([]);
      },
    );
    return () => {
      isWanted = false;
    };
    // oxlint-disable-next-line react/exhaustive-deps -- loads once each time the dialog opens
  }, []);
  return types;
}
