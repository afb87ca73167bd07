export interface VoiceRecorderButtonProps {
  disabled: boolean;
  /** Rejects when the recording could not be sent. */
  onRecorded: (file: File) => Promise<void>;
  className?: string;
}

export function VoiceRecorderButton(_props: VoiceRecorderButtonProps) {
  return null;
}
