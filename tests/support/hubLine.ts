import type { Page, WebSocketRoute } from '@playwright/test';

/** The page's way to a hub, which a test can listen to and disturb. */
interface HubLine {
  /** What the page has sent, record by record. */
  sent: string[];
  /** Ends the connection and refuses new ones until `mend`. */
  cut(): void;
  mend(): Promise<void>;
  /** Nothing gets through any more, and neither end is told. New connections work. */
  freeze(): void;
}

/** To be called before the page opens. */
export async function watchHubLine(page: Page, hub: 'chat' | 'lounge' = 'chat'): Promise<HubLine> {
  const sent: string[] = [];
  let isCut = false;
  let open: { socket: WebSocketRoute; isFrozen: boolean }[] = [];

  await page.routeWebSocket(new RegExp(`/hubs/${hub}`), (socket) => {
    if (isCut) return void socket.close();
    const line = { socket, isFrozen: false };
    open.push(line);
    const server = socket.connectToServer();
    socket.onMessage((data) => {
      sent.push(...String(data).split('\u001e').filter(Boolean));
      if (!line.isFrozen) server.send(data);
    });
    server.onMessage((data) => {
      if (!line.isFrozen) socket.send(data);
    });
  });

  return {
    sent,
    cut() {
      isCut = true;
      for (const { socket } of open) void socket.close();
      open = [];
    },
    async mend() {
      isCut = false;
      // A page that found the line cut several times would wait longer before its next try than places are kept.
      await page.evaluate(() => window.dispatchEvent(new Event('online')));
    },
    freeze() {
      for (const line of open) line.isFrozen = true;
    },
  };
}
