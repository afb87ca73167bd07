import { lazyPanel, lazyWindow } from '@/core/ui/lazyPanel';

// The shell's own windows. Those of a feature stand in its `feature.ts`.

export const SettingsModal = lazyPanel(() =>
  import('./settings/SettingsModal').then((module) => module.SettingsModal),
);
export const WhatsNew = lazyPanel(() => import('./whatsNew/WhatsNew').then((module) => module.WhatsNew));
export const Prompt = lazyWindow(() => import('./workspace/Prompt').then((module) => module.Prompt));
