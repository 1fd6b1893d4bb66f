/*
 * Draws the dialog in which a user describes a station for the AI, and keeps no state of its own.
 * The text, the error and the loading flag come from the parent, and typing, closing and
 * submitting go back to it through callbacks, so the shown text changes only when the parent
 * passes a new `prompt`.
 */
import { Input, Modal, type GetRef } from 'antd';
import { useId, type Ref } from 'react';
import { useTranslation } from 'react-i18next';
import { AiActionButton } from '../../../kit/buttons/AiActionButton';
import { EventFence } from '../../../kit/menus/EventFence';
import './AiStationSuggestionModal.css';

type AiStationSuggestionModalProps = {
  /**
   * Gives the parent access to the text area, so that it can move the focus back there after it
   * has refused a prompt.
   */
  field: Ref<GetRef<typeof Input.TextArea>>;
  open: boolean;
  isLoading: boolean;
  prompt: string;
  /** The translated text, not its key. */
  promptError: string | null;
  onPromptChange: (text: string) => void;
  onClose: () => void;
  /**
   * Gets no text: the parent already has it in `prompt`, and checks it there.
   */
  onSubmit: () => void;
};

export function AiStationSuggestionModal({
  field,
  open,
  isLoading,
  prompt,
  promptError,
  onPromptChange,
  onClose,
  onSubmit,
}: AiStationSuggestionModalProps) {
  const { t } = useTranslation('station');
  // Ties the text area to the error paragraph for screen readers. The reference is only set while
  // that paragraph is rendered.
  const errorId = useId();
  return (
    <Modal open={open} centered width={700} footer={null} title={t('AI_MODAL_TITLE')} onCancel={onClose}>
      <EventFence>
        <div className="ai-suggestion">
          <p>{t('AI_MODAL_DESCRIPTION')}</p>
          <Input.TextArea
            ref={field}
            autoFocus // oxlint-disable-line jsx-a11y/no-autofocus -- the only field of the dialog
            autoSize={{ minRows: 5, maxRows: 8 }}
            placeholder={t('AI_MODAL_PLACEHOLDER')}
            aria-label={t('AI_MODAL_PLACEHOLDER')}
            aria-invalid={promptError !== null}
            aria-describedby={promptError ? errorId : undefined}
            status={promptError ? 'error' : undefined}
            value={prompt}
            onChange={event => onPromptChange(event.target.value)}
          />
          {promptError && (
            <p id={errorId} className="ai-suggestion-error">
              {promptError}
            </p>
          )}
          <p className="ai-suggestion-example">{t('AI_MODAL_EXAMPLE')}</p>
          <AiActionButton
            size="small"
            noHover
            className="ai-suggestion-submit"
            title={t(isLoading ? 'AI_MODAL_GENERATING' : 'AI_MODAL_GENERATE')}
            loading={isLoading}
            onClick={onSubmit}
          />
        </div>
      </EventFence>
    </Modal>
  );
}
