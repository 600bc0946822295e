/**
 * The answer's body as a value; undefined when it is empty. A phone's HTTP client takes a body that broke off
 * for a whole one. So whatever isn't JSON where JSON was promised counts as a lost connection, and fails as
 * one does.
 */
export async function readJson<T>(response: Response, body = response.text()): Promise<T> {
  const text = await body;
  if (!text && !promisesJson(response)) return undefined as T;
  try {
    return JSON.parse(text);
  } catch (cause) {
    throw new TypeError('The answer broke off.', { cause });
  }
}

const promisesJson = ({ status, headers }: Response): boolean =>
  status !== 204 &&
  headers.get('content-length') !== '0' &&
  headers.get('content-type')?.includes('json') === true;
