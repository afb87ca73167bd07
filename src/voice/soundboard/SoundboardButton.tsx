/*
 * Shows a button that opens and closes the soundboard panel, whose code is loaded only when
 * needed. The server comes from the voice store and the person from the auth store.
 */
import { AudioLines } from 'lucide-react';
import { useRef, useState } from 'react';
import { useAuthStore } from '@/core/auth/authStore';
import { IconButton } from '@/core/ui/IconButton';
import { lazyWindow } from '@/core/ui/lazyPanel';
import { useVoiceStore } from '../voiceStore';

/**
 * A pointer coming over the button already starts this import, so the panel is often there by the
 * time of the press.
 */
const SoundboardPanel = lazyWindow(() =>
  import('./SoundboardPanel').then((module) => module.SoundboardPanel),
);

interface SoundboardButtonProps {
  btnClass?: string;
  iconSize?: number;
}

/** Opens the soundboard of the server in whose voice channel the person is; nothing anywhere else. */
export function SoundboardButton({ btnClass, iconSize = 18 }: SoundboardButtonProps) {
  const serverId = useVoiceStore((state) => state.serverId);
  const userId = useAuthStore((state) => state.user?.id);
  const button = useRef<HTMLButtonElement>(null);
  const [open, setOpen] = useState(false);
  // Stands after all the hooks, since React needs the same ones called at every render.
  if (!serverId || !userId) return null;
  return (
    <>
      <IconButton
        ref={button}
        label="Soundboard"
        icon={<AudioLines size={iconSize} />}
        className={btnClass}
        pressed={open}
        aria-haspopup="dialog"
        onPointerEnter={SoundboardPanel.preload}
        onClick={() => setOpen(!open)}
      />
      {open && (
        <SoundboardPanel
          anchor={button}
          serverId={serverId}
          currentUserId={userId}
          onClose={() => setOpen(false)}
        />
      )}
    </>
  );
}
