// The account service's records of workspaces: named groups of chats around one task.

/** As lists and events carry it. */
export interface Workspace {
  id: string;
  name: string;
  emoji?: string;
  color?: string;
  /** "general", "learning", "jobs", "coding", "research", "personal" or another. */
  kind: string;
  status: 'active' | 'paused' | 'done';
  pinned: boolean;
  archived: boolean;
  goal?: string;
  lastActiveAt: number;
  sessionCount: number;
  openTodos: number;
  /** Without one, no todo can be added. */
  todoListId?: string;
}

export interface WorkspaceDetail extends Workspace {
  brief: WorkspaceBrief;
  /** Sent back when the brief is saved, so that nobody's changes get lost. */
  briefVersion: number;
  todos: WorkspaceTodo[];
  log: WorkspaceLogEntry[];
}

/** What the assistant keeps in mind about the task. */
export interface WorkspaceBrief {
  summary: string;
  done: string[];
  facts: string[];
}

export interface WorkspaceTodo {
  id: string;
  title: string;
  done: boolean;
  /** "me", "ruvo" or another. */
  assignee: string;
  dueDate: string | null;
  /** The chat that it came from. */
  sessionId: string | null;
}

/** What one of the chats achieved. */
export interface WorkspaceLogEntry {
  sessionId: string;
  title: string;
  summary: string;
  next: string[];
  updatedAt: number;
}

/** The server proposes to put a chat into a workspace, or into a new one. */
export interface WorkspaceSuggestion {
  sessionId: string;
  workspace?: Workspace;
  newName?: string;
  newEmoji?: string;
  relatedSessionIds?: string[];
}
