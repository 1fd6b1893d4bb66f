/*
 * Gets station fields for a prompt from the service and hands them to the parent through
 * `onSuggest`. The button opens the dialog after a permission check; `submit` validates the
 * prompt, checks the permission again and starts `ask`. Each run of `ask` registers itself in
 * `pendingRequest`, which `close` clears, so an answer counts only while its dialog is open. The
 * prompt survives closing and is there when the dialog opens again.
 */
import type { GetRef, Input } from 'antd';
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigationType } from 'react-router';
import { requirePermission } from '../../../core/auth/permissions';
import { logError } from '../../../core/log';
import { stationsApi } from '../../../core/stations/stationsApi';
import type { StationFields } from '../../../core/stations/stationTypes';
import { showGeneralError, showSuccessToast, showWarningToast } from '../../../core/toasts';
import { AiActionButton } from '../../../kit/buttons/AiActionButton';
import { useIsMounted } from '../../../kit/screen/useIsMounted';
import { AiStationSuggestionModal } from './AiStationSuggestionModal';
import { validateAiPrompt } from './stationForm';

/** A button and a dialog that fill the form from a description of the business. They don't save anything. */
export function AiSuggestion({ onSuggest }: { onSuggest: (fields: Partial<StationFields>) => void }) {
  const { t } = useTranslation('station');
  // Only the value from the first render counts: a later change of the location doesn't open or
  // close the dialog.
  const [isOpen, setIsOpen] = useState(useOpensAtOnce());
  const [isLoading, setIsLoading] = useState(false);
  const [prompt, setPrompt] = useState('');
  const [errorKey, setErrorKey] = useState<string | null>(null);
  const field = useRef<GetRef<typeof Input.TextArea>>(null);
  const isMounted = useIsMounted();
  /** The pending request. Null after the dialog was closed: a late response must not replace what the user types. */
  const pendingRequest = useRef<object>(null);

  const close = () => {
    pendingRequest.current = null;
    setIsLoading(false);
    setIsOpen(false);
  };
  const ask = async () => {
    // An empty object serves as a unique token. If the user closes the dialog and asks again, the
    // first answer finds the second token and is dropped.
    const request = {};
    pendingRequest.current = request;
    const isPending = () => isMounted.current && pendingRequest.current === request;
    setIsLoading(true);
    setErrorKey(null);
    try {
      const fields = await stationsApi.suggestStation(prompt.trim());
      if (!isPending()) return;
      onSuggest(fields);
      showSuccessToast(t('AI_PROMPT_APPLIED_SUCCESS'));
      // Also ends the loading state. After a failure the dialog stays open instead, with the
      // prompt kept for another try.
      close();
    } catch (error) {
      logError('Failed to suggest a station:', error);
      if (!isPending()) return;
      showGeneralError();
      setIsLoading(false);
    }
  };
  const submit = () => {
    const problem = validateAiPrompt(prompt);
    setErrorKey(problem);
    if (problem) {
      showWarningToast(t(problem));
      field.current?.focus();
    } else {
      requirePermission('ai:station-suggest', () => void ask());
    }
  };

  return (
    <>
      <AiActionButton
        size="small"
        className="edit-station-ai"
        title={t('Create with AI')}
        onClick={() => requirePermission('ai:station-suggest', () => setIsOpen(true))}
      />
      <AiStationSuggestionModal
        field={field}
        open={isOpen}
        isLoading={isLoading}
        prompt={prompt}
        promptError={errorKey && t(errorKey)}
        onPromptChange={text => {
          setPrompt(text);
          // Typing shows no error before the first refused submit. After that, each change is
          // checked, so the message goes away as soon as the text is valid.
          if (errorKey) setErrorKey(validateAiPrompt(text));
        }}
        onClose={close}
        onSubmit={submit}
      />
    </>
  );
}

/**
 * Whether the dialog opens together with the page: if the link to the page asks for it, but not after a reload or Back.
 */
function useOpensAtOnce() {
  const { state }: { state: unknown } = useLocation();
  // The browser keeps the history state across a reload and Back, so the state alone can't tell an
  // arrival. Both of these count as `POP`.
  const isArrival = useNavigationType() === 'PUSH';
  return isArrival && typeof state === 'object' && state !== null && 'opensAiCreate' in state;
}
