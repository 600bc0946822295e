/*
 * Records the channel of each WebSocket frame that the page sends, then checks that a chat in a
 * plain browser announces presence but sends nothing on the hands channel.
 */
import { expect, send, signIn, test } from './app';

test('a browser lends the assistant none of its abilities', async ({ page, control }) => {
  const channels: string[] = [];
  page.on('websocket', (socket) =>
    socket.on('framesent', ({ payload }) => channels.push(JSON.parse(String(payload)).ch)),
  );
  await control.speed(20);
  await signIn(page);
  // Seeing one expected channel first proves that frames are being recorded, so the absence
  // checked at the end means something.
  await expect.poll(() => channels).toContain('presence');
  await page.goto('/session/new');
  await send(page, 'Remind me of the dentist');
  await expect(page.getByText('No phone is connected.')).toBeVisible();
  expect(channels).not.toContain('hands');
});
