import { QRCodeSVG } from 'qrcode.react';

const SIZE_PX = 220;
/** Modules of white around the code, without which many cameras do not find it. */
const QUIET_MARGIN = 4;

/** The set-up link of an authenticator app, to be scanned. */
export function AuthenticatorQrCode({ uri }: { uri: string }) {
  return (
    <QRCodeSVG
      value={uri}
      size={SIZE_PX}
      level="M"
      marginSize={QUIET_MARGIN}
      title="Authenticator setup QR code"
      role="img"
    />
  );
}
