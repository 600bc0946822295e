import { path, post } from '../calls/request-options';
import type { ApiRequest } from '../client-options';

/** The code host, through the account service. */
export const githubApi = (api: ApiRequest) => ({
  status: () => api('/v1/github/status'),
  repos: (query = '', page = 1) => {
    const wanted = query.trim();
    return api(path`/v1/github/repos?page=${page}` + (wanted && path`&q=${wanted}`));
  },
  pulls: (owner: string, repo: string, state = 'open') =>
    api(path`/v1/github/repos/${owner}/${repo}/pulls?state=${state}`),
  pull: (owner: string, repo: string, number: number) =>
    api(path`/v1/github/repos/${owner}/${repo}/pulls/${number}`),
  createPull: (owner: string, repo: string, body: object) =>
    api(path`/v1/github/repos/${owner}/${repo}/pulls`, post(body)),
  ci: (owner: string, repo: string, ref: string) =>
    api(path`/v1/github/repos/${owner}/${repo}/ci?ref=${ref}`),
  credential: (url: string) => api('/v1/github/git-credential', post({ url })),
  meters: () => api('/v1/usage/meters'),
});
