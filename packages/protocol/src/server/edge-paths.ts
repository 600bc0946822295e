/** What the edge may pass on to a user's instance. Clients reach the same paths with "/u" in front. */
export const EDGE_ALLOWED_PREFIXES = [
  '/api/sessions',
  '/v1/runs',
  '/v1/models',
  '/v1/skills',
  '/v1/toolsets',
  '/api/jobs',
  '/health',
  '/v1/capabilities',
  '/ostrel-cloud/',
] as const;

export function edgePathAllowed(path: string): boolean {
  // URL parsers take "%2e%2e" for ".." and go up a folder.
  if (path.replace(/%2e/gi, '.').includes('..')) return false;
  return EDGE_ALLOWED_PREFIXES.some((prefix) => {
    if (!path.startsWith(prefix)) return false;
    const next = path.charAt(prefix.length);
    return prefix.endsWith('/') || next === '' || next === '/' || next === '?';
  });
}
