import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { requirePermission } from '../../../core/auth/permissions';
import { logError } from '../../../core/log';
import { stationsApi } from '../../../core/stations/stationsApi';
import type { StationFields } from '../../../core/stations/stationTypes';
import { showErrorToast, showSuccessToast, showWarningToast } from '../../../core/toasts';
import { AiActionButton } from '../../../kit/base/buttons/AiActionButton';
import { useIsMounted } from '../../../kit/base/screen/useIsMounted';
import { AiStationSuggestionModal } from './AiStationSuggestionModal';
import { validateAiPrompt } from './stationForm';

/** Fills the form from a few words about the business. Nothing is saved by that. */
export function AiSuggestion({ onSuggest }: { onSuggest: (fields: Partial<StationFields>) => void }) {
  const { t } = useTranslation(['station', 'errors']);
  const [isOpen, setIsOpen] = useState(false);
  const [isLoading, setIsLoading] = useState(false);
  const [prompt, setPrompt] = useState('');
  const [errorKey, setErrorKey] = useState<string | null>(null);
  const isMounted = useIsMounted();

  const ask = async () => {
    setIsLoading(true);
    setErrorKey(null);
    try {
      const fields = await stationsApi.suggestStation(prompt.trim());
      if (!isMounted.current) return;
      onSuggest(fields);
      showSuccessToast(t('AI_PROMPT_APPLIED_SUCCESS'));
      setIsOpen(false);
    } catch (error) {
      logError('Failed to suggest a station:', error);
      if (isMounted.current)
        showErrorToast(t('Something went wrong, please try again later.', { ns: 'errors' }));
    } finally {
      setIsLoading(false);
    }
  };
  const submit = () => {
    const problem = validateAiPrompt(prompt);
    setErrorKey(problem);
    if (problem) showWarningToast(t(problem));
    else requirePermission('ai:station-suggest', () => void ask());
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
        open={isOpen}
        isLoading={isLoading}
        prompt={prompt}
        promptError={errorKey && t(errorKey)}
        onPromptChange={text => {
          setPrompt(text);
          if (errorKey) setErrorKey(validateAiPrompt(text));
        }}
        onClose={() => setIsOpen(false)}
        onSubmit={submit}
      />
    </>
  );
}
