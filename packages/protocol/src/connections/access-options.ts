// The access that can be switched on service by service, with the requests that need it.

import type { AccessOption, AccessRule, CatalogEntry } from './catalog-entry';

interface Access extends Pick<CatalogEntry, 'implies'> {
  access: readonly AccessOption[];
}

const ALL = ['POST', 'PUT', 'PATCH', 'DELETE'];

const read = (id: string, ...scopes: string[]): AccessOption => ({ id, scopes });
const write = (id: string, scopes: string[], ...rules: AccessRule[]): AccessOption => ({
  id,
  scopes,
  write: true,
  ...(rules.length > 0 && { rules }),
});

const GRAPH = 'graph.microsoft.com';
const ATLASSIAN = 'api.atlassian.com';

export const ACCESS: Record<string, Access> = {
  google: {
    access: [
      read('gmail_read', 'gmail.readonly'),
      read('calendar_read', 'calendar.readonly'),
      read('drive_read', 'drive.readonly'),
      write('gmail_send', ['gmail.compose'], {
        m: ['POST', 'PUT', 'DELETE'],
        p: /^(\/upload)?\/gmail\/v1\/users\/me\/(messages\/send|drafts(\/send|\/[^/]+)?)$/,
      }),
      write('gmail_organize', ['gmail.modify'], {
        m: ALL,
        p: /^(\/upload)?\/gmail\/v1\/(?!users\/me\/(watch|stop)$)/,
      }),
      write('calendar_edit', ['calendar.events'], {
        m: ALL,
        h: 'www.googleapis.com',
        p: /^\/calendar\/v3\/(?!freeBusy$)/,
      }),
      write('tasks_edit', ['tasks'], { m: ALL, h: 'tasks.googleapis.com', p: /^\/tasks\/v1\// }),
    ],
    implies: {
      'gmail.modify': ['gmail.readonly', 'gmail.compose'],
      'https://mail.google.com/': ['gmail.readonly', 'gmail.compose', 'gmail.modify'],
      calendar: ['calendar.readonly', 'calendar.events'],
      drive: ['drive.readonly'],
    },
  },
  microsoft: {
    access: [
      read('mail_read', 'Mail.Read'),
      read('calendar_read', 'Calendars.Read'),
      write('mail_send', ['Mail.Send'], {
        m: ['POST'],
        h: GRAPH,
        p: /^\/(v1\.0|beta)\/me\/(sendMail|messages\/[^/]+\/(send|reply|replyAll|forward))$/,
      }),
      write('mail_organize', ['Mail.ReadWrite'], {
        m: ALL,
        h: GRAPH,
        p: /^\/(v1\.0|beta)\/me\/(messages|mailFolders)/,
      }),
      write('calendar_edit', ['Calendars.ReadWrite'], {
        m: ALL,
        h: GRAPH,
        p: /^\/(v1\.0|beta)\/me\/(events|calendars?)(\/(?!getSchedule$)|$)/,
      }),
      write('tasks_edit', ['Tasks.ReadWrite'], { m: ALL, h: GRAPH, p: /^\/(v1\.0|beta)\/me\/todo\// }),
    ],
    implies: { 'mail.readwrite': ['mail.read'], 'calendars.readwrite': ['calendars.read'] },
  },
  slack: {
    access: [
      read(
        'slack_read',
        'channels:read',
        'channels:history',
        'groups:read',
        'groups:history',
        'im:read',
        'im:history',
        'mpim:read',
        'mpim:history',
        'users:read',
        'users:read.email',
        'team:read',
        'search:read',
      ),
      write('slack_send', ['chat:write'], {
        m: ['POST'],
        h: 'slack.com',
        p: /^\/api\/chat\.(postMessage|update|delete|scheduleMessage|meMessage|postEphemeral)$/,
      }),
    ],
  },
  github: {
    access: [
      read('github_profile', 'read:user'),
      write('github_repos', ['repo'], {
        m: ALL,
        h: 'api.github.com',
        p: /^\/(repos\/|user\/repos$|orgs\/[^/]+\/repos$)/,
      }),
    ],
    implies: { repo: ['public_repo'] },
  },
  dropbox: {
    access: [
      read('dropbox_read', 'account_info.read', 'files.metadata.read', 'files.content.read'),
      write('dropbox_save', ['files.content.write'], {
        m: ['POST'],
        p: /^\/2\/files\/(upload|upload_session\/|create_folder|delete|move|copy|save_url|permanently_delete|restore)/,
      }),
    ],
  },
  linear: { access: [read('linear_read', 'read'), write('linear_write', ['write'])] },
  todoist: {
    access: [
      read('todoist_read', 'data:read'),
      write('todoist_write', ['data:read_write'], {
        m: ALL,
        h: 'api.todoist.com',
        p: /^\/(api|rest)\//,
      }),
    ],
    implies: { 'data:read_write': ['data:read'] },
  },
  atlassian: {
    access: [
      read(
        'atlassian_read',
        'read:me',
        'read:jira-work',
        'read:jira-user',
        'search:confluence',
        'read:confluence-content.all',
      ),
      write('jira_write', ['write:jira-work'], {
        m: ALL,
        h: ATLASSIAN,
        p: /^\/ex\/jira\/[^/]+\/rest\/(?!api\/[23]\/(search|jql|issue\/picker|expression)|agile\/[^/]+\/board\/[^/]+\/issue)/,
      }),
      write('confluence_write', ['write:confluence-content'], {
        m: ALL,
        h: ATLASSIAN,
        p: /^\/ex\/confluence\//,
      }),
    ],
  },
  figma: {
    access: [
      read(
        'figma_read',
        'current_user:read',
        'file_content:read',
        'file_metadata:read',
        'file_comments:read',
        'folder_metadata:read',
      ),
      write('figma_comment', ['file_comments:write'], {
        m: ['POST', 'DELETE'],
        h: 'api.figma.com',
        p: /^\/v1\/files\/[^/]+\/comments/,
      }),
    ],
  },
  reddit: {
    access: [
      read('reddit_read', 'identity', 'read', 'history', 'mysubreddits'),
      write('reddit_post', ['submit', 'privatemessages'], {
        m: ['POST'],
        h: 'oauth.reddit.com',
        p: /^\/api\/(submit|comment|compose|editusertext|del)$/,
      }),
    ],
  },
  x: {
    access: [
      read('x_read', 'tweet.read', 'users.read', 'offline.access'),
      write('x_post', ['tweet.write'], { m: ['POST', 'DELETE'], p: /^\/2\/tweets/ }),
    ],
  },
  airtable: {
    access: [
      read('airtable_read', 'data.records:read', 'schema.bases:read', 'user.email:read'),
      write('airtable_write', ['data.records:write'], {
        m: ALL,
        h: 'api.airtable.com',
        p: /^\/v0\/(?!meta\/)[^/]+\/[^/]+(\/[^/]+)?$/,
      }),
    ],
  },
  miro: {
    access: [
      read('miro_read', 'boards:read'),
      write('miro_write', ['boards:write'], { m: ALL, h: 'api.miro.com', p: /^\/v2\/boards/ }),
    ],
  },
  xero: {
    access: [
      read(
        'xero_read',
        'openid',
        'email',
        'profile',
        'offline_access',
        'accounting.invoices.read',
        'accounting.payments.read',
        'accounting.contacts.read',
        'accounting.settings.read',
      ),
      write('xero_write', ['accounting.invoices', 'accounting.payments', 'accounting.contacts'], {
        m: ['POST', 'PUT', 'DELETE'],
        h: 'api.xero.com',
        p: /^\/api\.xro\/2\.0\//,
      }),
    ],
    implies: {
      'accounting.invoices': ['accounting.invoices.read'],
      'accounting.payments': ['accounting.payments.read'],
      'accounting.contacts': ['accounting.contacts.read'],
    },
  },
  monday: {
    access: [
      read('monday_read', 'me:read', 'boards:read', 'users:read'),
      write('monday_write', ['boards:write']),
    ],
  },
};
