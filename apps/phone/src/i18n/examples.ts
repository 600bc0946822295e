// Interface texts that hold an example address or a quotation. Screens and translations import them from here, since a
// typing mistake in either place would lose the translation.

export const EXAMPLE_EMAIL = 'name@example.com';
export const INVALID_EMAIL = 'Enter a full email address, like name@example.com.';
export const EXAMPLE_SERVER = 'ruvo.example.com';
export const INVALID_SERVER = 'That isn’t a server address. Enter something like ruvo.example.com.';
export const DELETE_WORKSPACE =
  '"{name}" will be deleted. Its chats stay in your list and its todos stay in Calendar.';
export const DELETE_CHAT = '"{name}" and its messages will be removed. This can\'t be undone.';
