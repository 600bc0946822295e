export { PaymentHistoryScreen as default } from '#/features/payments/history/PaymentHistoryScreen';
