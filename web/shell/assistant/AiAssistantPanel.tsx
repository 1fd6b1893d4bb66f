import LoadingOutlined from '@ant-design/icons/LoadingOutlined';
import { memo, useEffect, useRef, useState, type DetailedHTMLProps, type HTMLAttributes } from 'react';
import { useTranslation } from 'react-i18next';
import { getAiAssistantAgentId } from '../../core/config';
import { useAppSelector } from '../../core/store/hooks';
import { WarningIcon } from '../../kit/icons/signIcons';
import { NowPlayingLayout } from '../../playback/rightPanel/NowPlayingLayout';
import { buildAssistantTexts, buildAssistantVariables } from './assistantTexts';
import {
  adoptAssistantStyles,
  hasAssistantScript,
  isWebGlAvailable,
  loadAssistantScript,
} from './assistantWidget';
import './AiAssistantPanel.css';

type WidgetProps = DetailedHTMLProps<HTMLAttributes<HTMLElement>, HTMLElement> & {
  language: string;
  variant: string;
  transcript: string;
};

declare module 'react' {
  namespace JSX {
    interface IntrinsicElements {
      'elevenlabs-convai': WidgetProps;
    }
  }
}

type AssistantStatus = 'loading' | 'ready' | 'error';

const ASSISTANT_POLL_INTERVAL_MS = 200;
const ASSISTANT_LOAD_TIMEOUT_MS = 15_000;

/** An assistant for voice and text, in a widget of another company. */
export const AiAssistantPanel = memo(function AiAssistantPanel() {
  const { t } = useTranslation('home');
  const [hasWebGl] = useState(isWebGlAvailable);
  return (
    <NowPlayingLayout id="ai-assistant-section" title={t('AI Assistant')}>
      <div className="ai-assistant">
        {hasWebGl ? (
          <Assistant />
        ) : (
          <Failure
            title={t('AI_ASSISTANT_WEBGL_UNAVAILABLE_TITLE')}
            text={t('AI_ASSISTANT_WEBGL_UNAVAILABLE')}
          />
        )}
      </div>
    </NowPlayingLayout>
  );
});

const Failure = ({ title, text }: { title: string; text: string }) => (
  <div className="ai-assistant-state" role="alert">
    <span className="ai-assistant-state__icon">
      <WarningIcon size={40} />
    </span>
    <h3 className="ai-assistant-state__title">{title}</h3>
    <p className="ai-assistant-state__description">{text}</p>
  </div>
);

function Assistant() {
  const { t } = useTranslation('home');
  const language = useAppSelector(state => state.language.language.toLowerCase().split('-')[0] || 'en');
  const variables = useAppSelector(({ auth }) => buildAssistantVariables(auth.user));
  const [hasScript, setHasScript] = useState(hasAssistantScript);
  const [status, setStatus] = useState<AssistantStatus>('loading');
  const widget = useRef<HTMLElement>(null);

  useEffect(() => {
    if (hasScript) return;
    let isOpen = true;
    loadAssistantScript(isLoaded => {
      if (!isOpen) return;
      if (isLoaded) setHasScript(true);
      else setStatus('error');
    });
    return () => {
      isOpen = false;
    };
  }, [hasScript]);

  useEffect(() => {
    const element = widget.current;
    if (!hasScript || !element) return;
    setStatus('loading');
    const start = Date.now();
    let isStyled = false;
    const checkWidget = () => {
      const root = element.shadowRoot;
      if (root && !isStyled) {
        adoptAssistantStyles(root);
        isStyled = true;
      }
      const hasSheet = Boolean(root?.querySelector('.sheet'));
      if (!hasSheet && Date.now() - start <= ASSISTANT_LOAD_TIMEOUT_MS) return;
      clearInterval(timer);
      setStatus(hasSheet ? 'ready' : 'error');
    };
    const timer = setInterval(checkWidget, ASSISTANT_POLL_INTERVAL_MS);
    return () => clearInterval(timer);
  }, [hasScript, language]);

  if (status === 'error')
    return <Failure title={t('AI_ASSISTANT_LOAD_ERROR_TITLE')} text={t('AI_ASSISTANT_LOAD_ERROR')} />;

  return (
    <>
      {hasScript && (
        <elevenlabs-convai
          key={language} // remounts the widget, which reads the language only when it starts
          ref={widget}
          agent-id={getAiAssistantAgentId()}
          language={language}
          override-language={language}
          dynamic-variables={variables}
          text-contents={buildAssistantTexts(t)}
          variant="compact"
          always-expanded="true"
          transcript="true"
          text-input="true"
          show-resize-button="false"
          syntax-highlight-theme="dark"
          avatar-orb-color-1="#efad3b"
          avatar-orb-color-2="#ffa59e"
        />
      )}
      {status === 'loading' && (
        <div className="ai-assistant-loading" role="status" aria-label={t('AI_ASSISTANT_LOADING')}>
          <LoadingOutlined spin />
        </div>
      )}
    </>
  );
}
