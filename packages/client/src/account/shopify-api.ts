import type { ApiRequest } from '../client-options';

/** The calls of store operations. */
export class ShopifyApi {
  constructor(protected readonly api: ApiRequest) {}
}
