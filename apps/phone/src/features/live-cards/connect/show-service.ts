import { goToPlace } from '#/design/headers/go-to-place';

/** Goes to a service's card among all of them. */
export const showService = (id: string) => goToPlace({ pathname: '/connections', params: { focus: id } });
