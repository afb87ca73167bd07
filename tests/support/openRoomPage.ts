import type { Browser, Page } from '@playwright/test';

/** A page that builds 3D rooms and draws none of them: in software that would take most of a test's time. */
export async function openRoomPage(
  browser: Browser,
  viewport: { width: number; height: number },
): Promise<Page> {
  const page = await browser.newPage({ viewport });
  await page.addInitScript(() => {
    const { prototype } = WebGL2RenderingContext;
    prototype.drawElements = prototype.drawArrays = () => undefined;
    prototype.drawElementsInstanced = prototype.drawArraysInstanced = () => undefined;
  });
  return page;
}
