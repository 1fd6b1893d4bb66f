import type { TFunction } from 'i18next';
import type { User } from '../../core/auth/authTypes';

/** What the widget may call by name in a conversation, and where it comes from. */
const VARIABLES = {
  email: 'email',
  first_name: 'first_name',
  last_name: 'last_name',
  company_name: 'company_name',
  business_type: 'business_type',
  sub_business_type: 'sub_business_type',
  role: 'role',
  subscription_state: 'subscriptionState',
  timezone: 'timezone',
  user_language: 'language',
} as const satisfies Record<string, keyof User>;

export const buildAssistantVariables = (user: User | null | undefined) =>
  JSON.stringify(
    Object.fromEntries(
      Object.entries(VARIABLES).flatMap(([name, field]) => (user?.[field] ? [[name, user[field]]] : [])),
    ),
  );

/** The widget's own texts by its names for them. */
export const buildAssistantTexts = (t: TFunction) =>
  JSON.stringify({
    main_label: t('AI_ASSISTANT_ACTION_TEXT'),
    start_call: t('AI_ASSISTANT_START_CALL'),
    end_call: t('AI_ASSISTANT_END_CALL'),
    expand: t('AI_ASSISTANT_EXPAND'),
    listening_status: t('AI_ASSISTANT_LISTENING'),
    speaking_status: t('AI_ASSISTANT_SPEAKING'),
    input_placeholder: t('AI_ASSISTANT_INPUT_PLACEHOLDER'),
    input_placeholder_text_only: t('AI_ASSISTANT_INPUT_PLACEHOLDER'),
  });
