export { PaymentMethodsScreen as default } from '#/features/payments/cards/PaymentMethodsScreen';
