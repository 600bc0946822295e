/** What the desktop app of a computer reports about controlling its screen. */
export interface ComputerStatus {
  /** Whether it is set up there. */
  installed?: boolean;
  /** The person stopped it. */
  stopped?: boolean;
  ready?: boolean;
  supported?: boolean;
  /** What the system of the computer has granted. */
  permissions?: { accessibility?: boolean; screen_recording?: boolean };
  /** How many apps the assistant may use. */
  apps?: number;
  /** Whether the computer asks before each action. */
  approval?: boolean;
}

/** A computer that the assistant may work on. */
export interface Computer {
  id: string;
  /** Its device id, when that is another. */
  node_id?: string;
  name: string;
  os: string;
  platform?: 'macos' | 'mac' | 'windows' | 'linux' | 'other';
  online: boolean;
  last_seen?: string | number | null;
  /** What it can do, such as "terminal". */
  caps?: string[];
  /** False for a connected browser. */
  computer?: boolean;
  /** Of the software that connects it. */
  version?: string;
  /** Of the desktop app, while that runs. */
  app_version?: string;
  /** Who has its screen now. */
  screen?: { holder?: unknown };
  computer_control_supported?: boolean;
  computer_status?: ComputerStatus;
}
