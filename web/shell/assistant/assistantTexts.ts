import type { TFunction } from 'i18next';
import type { User } from '../../core/auth/authTypes';

/** Variables for the assistant's conversations, and the fields of the user that they come from. */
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

/** Translations for the widget, by its own keys. */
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
