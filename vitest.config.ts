import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';

const app = fileURLToPath(new URL('./apps/phone/src', import.meta.url));

// Simulations compute for long, and on a busy machine everything does: only what never ends fails for its time.
const testTimeout = 120_000;

export default defineConfig({
  test: {
    projects: [
      {
        test: {
          name: 'packages',
          testTimeout,
          include: ['packages/*/src/**/*.test.ts', 'services/*/src/**/*.test.ts', 'scripts/**/*.test.ts'],
        },
      },
      {
        // The app's rules and stores run as in a browser: the phone's own modules can't be read here.
        resolve: {
          alias: [
            { find: /^#\//, replacement: `${app}/` },
            { find: /^react-native$/, replacement: 'react-native-web' },
          ],
          extensions: ['.web.tsx', '.web.ts', '.tsx', '.ts', '.web.js', '.mjs', '.js', '.json'],
        },
        define: { __DEV__: 'true', 'process.env.EXPO_OS': '"web"' },
        test: {
          name: 'app',
          testTimeout,
          include: ['apps/phone/src/**/*.test.{ts,tsx}'],
          server: { deps: { inline: [/react-native/, /expo/] } },
        },
      },
    ],
  },
});
