import type { Scene } from './scene';

export const approval: Scene = {
  cue: 'ask me first',
  shows: 'a step that waits for your approval (unless the chat’s approvals are on Auto)',
  play: async (ruvo) => {
    await ruvo.say('The old build folders take up 4.2 GB. I can delete them.');
    const command = 'rm -rf /opt/data/workspaces/site/build /opt/data/workspaces/site/.cache';
    let allowed = false;
    await ruvo.use('terminal', { command }, async () => {
      allowed = await ruvo.ask({ command, description: 'recursive delete', tool_name: 'terminal' });
      if (!allowed) return { ok: false, error: 'The user did not allow this.' };
      await ruvo.pause(700);
      return { exit_code: 0, stdout: '' };
    });
    await ruvo.say(
      allowed ? 'Done: both folders are gone, and 4.2 GB are free again.' : 'All right, I left them alone.',
    );
  },
};
