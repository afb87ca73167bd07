/*
 * Turns the value of the open prompt into its dialog. Each dialog gets its own submit action from
 * the server actions, and all of them share one way to close, which clears the prompt's entry in
 * the overlays store.
 */
import { PromptDialog } from '@/core/ui/PromptDialog';
import { CreateChannelDialog } from './channels/CreateChannelDialog';
import { closeOverlay, type Overlays } from './overlaysStore';
import { submitInviteCode, submitNewChannel, submitNewServer } from './serverActions';

/** Asks for a name or a code, and stays until the server has taken it. */
export function Prompt({ open }: { open: Overlays['prompt'] }) {
  const onClose = () => closeOverlay('prompt');
  // There is no default, so a kind of prompt added to the store without a case here would open
  // nothing.
  switch (open) {
    case 'create-server':
      return (
        <PromptDialog
          title="Create a server"
          note="You'll be its owner. You can add text and voice channels right away."
          placeholder="Server name"
          submitLabel="Create"
          onSubmit={submitNewServer}
          onClose={onClose}
        />
      );
    case 'join-server':
      return (
        <PromptDialog
          title="Join a server"
          note="Paste an invite code a server owner shared with you."
          placeholder="Invite code"
          submitLabel="Join"
          onSubmit={submitInviteCode}
          onClose={onClose}
        />
      );
    case 'create-channel':
      return <CreateChannelDialog onSubmit={submitNewChannel} onClose={onClose} />;
  }
}
