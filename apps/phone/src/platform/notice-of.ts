/*
 * Turns the library's request into the app's notice, with empty text for missing words.
 */
import type { NotificationRequest } from 'expo-notifications';
import type { Notice } from './notice';

export const noticeOf = ({ identifier, content }: NotificationRequest): Notice => ({
  id: identifier,
  title: content.title ?? '',
  body: content.body ?? '',
  data: content.data,
});
