// What people write on a workspace's screen and haven't saved yet, by workspace. It outlives the screen.

export const goalTexts = new Map<string, string>();
export const stepTexts = new Map<string, string>();

export function forgetTexts() {
  goalTexts.clear();
  stepTexts.clear();
}
