import { sampleCard } from './live-card-samples';

/** A card as an assistant draws it for somebody who writes Arabic. */
export const ARABIC_CARD = sampleCard({
  title: 'القطار الليلي إلى هامبورغ',
  subtitle: 'الجمعة 8 يناير',
  state: 'محجوز مؤقتًا',
  tone: 'warning',
  glyph: 'calendar',
  summary: 'سرير في القطار الليلي يوم الجمعة مقابل 129 يورو.',
  body: [
    { type: 'callout', tone: 'info', title: 'بقي سريران فقط', md: 'سيرتفع السعر **الليلة**.' },
    {
      type: 'stat',
      items: [
        { label: 'السعر', value: '129 €', delta: '−12 €', tone: 'success' },
        { label: 'المدة', value: '11 س 48 د' },
      ],
    },
    {
      type: 'keyvalue',
      items: [
        { k: 'القطار', v: 'NJ 490' },
        { k: 'المغادرة', v: 'الجمعة 22:40، فيينا' },
        { k: 'الوصول', v: 'السبت 10:28، هامبورغ ألتونا' },
      ],
    },
    {
      type: 'timeline',
      items: [
        { time: '22:40', title: 'فيينا', detail: 'الرصيف 8، العربات الأمامية' },
        { time: '10:28', title: 'هامبورغ ألتونا' },
      ],
    },
    {
      type: 'progress',
      steps: [
        { label: 'مقارنة القطارات', status: 'done' },
        { label: 'حجز سرير', detail: 'لمدة 20 دقيقة', status: 'running' },
        { label: 'الدفع', status: 'pending' },
      ],
    },
    {
      type: 'choice',
      id: 'class',
      label: 'كيف تريد أن تنام؟',
      options: [
        { id: 'seat', label: 'في مقعد', detail: 'الأرخص، والأقل نومًا' },
        { id: 'berth', label: 'في سرير بمقصورة مشتركة' },
      ],
      value: 'berth',
    },
    {
      type: 'form',
      id: 'traveller',
      fields: [
        { id: 'name', kind: 'text', label: 'الاسم على التذكرة', required: true, value: 'ليلى حداد' },
        { id: 'news', kind: 'toggle', label: 'أخبرني عن التأخير', value: true },
      ],
    },
    {
      type: 'price_breakdown',
      items: [
        { label: 'السرير', amount: '117.00 €' },
        { label: 'الدراجة', amount: '12.00 €' },
      ],
      total: { amount: '129.00 €' },
    },
  ],
  actions: [
    { id: 'later', label: 'لاحقًا', style: 'secondary' },
    { id: 'book', label: 'احجز', style: 'primary' },
  ],
});
