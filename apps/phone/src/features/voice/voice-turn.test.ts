/*
 * Checks which spoken texts become a message marked "[voice]" and which are held back, with the
 * reason: nothing was said, an approval is waiting, or the words sound like a yes. The words for
 * yes are loaded once before the tests and stay in their module, so the test for the time before
 * they arrive needs a fresh copy of it.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { LANGUAGES } from '#/i18n/languages';
import { fetchApprovalWords } from './looks-like-approval';
import { isVoiceMessage, toVoiceTurn } from './voice-turn';

// Any language but English loads the words of all; "en" would return without loading.
beforeAll(() => fetchApprovalWords('de'));

const turn = (text: string, lang = 'en-US', approvalPending = false) => {
  const result = toVoiceTurn(text, { approvalPending, lang });
  return result.ok ? result.message : result.reason;
};

// "confirmation" and "approvals" pass because ENGLISH allows no letter right after a phrase. "Can
// you confirm the time?" is held back although it asks: looksLikeApproval tries ENGLISH before it
// looks for question marks.
test.each([
  ["  what's   the weather  ", "[voice] what's the weather"],
  ['[VOICE] hello', '[voice] hello'],
  ['[voice]', 'empty'],
  [' ', 'empty'],
  ['yes please', '[voice] yes please'],
  ["What's my confirmation number?", "[voice] What's my confirmation number?"],
  ['approvals', '[voice] approvals'],
  ['Okay!!', 'looks_like_approval'],
  ['Yes, send the mail', 'looks_like_approval'],
  ['Book it for Friday', 'looks_like_approval'],
  ['Can you confirm the time?', 'looks_like_approval'],
  ['I accept', 'looks_like_approval'],
])('"%s" becomes %s', (heard, result) => {
  expect(turn(heard)).toBe(result);
});

// Without the waiting approval, the question about the weather would be sent.
test('a waiting approval lets nothing through, whatever is said', () => {
  expect(turn('yes', 'en-US', true)).toBe('approval_pending');
  expect(turn('What is the weather?', 'en-US', true)).toBe('approval_pending');
});

// Each row has a language, texts that are a yes, and two lists of texts to send, split at "|".
// Outside the English patterns, a text is a yes if it has no question mark and no letters remain
// once the words for yes and those beside them are taken out: "Ja, buch den Flug" still has "buch
// den Flug". Chinese words may touch what follows, as in "好的订机票", but Hangul ones may not, so the
// start of "네이버" is no yes.
test.each([
  [
    'ar-EG',
    'نعم، من فضلك|حاضر|حسنًا|أيوه تمام',
    'نعم، احجز الرحلة',
    'أي مطعم قريب من هنا؟|نعمان متى عيد ميلاده',
  ],
  [
    'de-AT',
    'Mach das|Lass es zu|Ja, gerne|Okay, do it',
    'Ja, buch den Flug',
    'Wie wird das Wetter?|Jahrestage im Mai',
  ],
  [
    'es-MX',
    'Sí, hazlo|Apruébalo|Si|Claro que sí',
    'Sí, reserva el vuelo',
    '¿Qué tiempo hace hoy?|Si llueve, avísame|Vale, y cuánto cuesta',
  ],
  ['fa-IR', 'بله، لطفا|تأیید می‌کنم', 'باشه پرواز رو رزرو کن', 'فردا هوا چطور است؟|باشگاه کی باز می‌شود'],
  [
    'fr-CA',
    'Vas-y|Feu vert|D’accord.|Bien sûr, merci',
    'Oui, réserve le vol',
    "Quel temps fait-il ?|S'il pleut, préviens-moi|Bon, trouve-moi un train pour Lyon",
  ],
  ['he-IL', 'כן, בבקשה|בוודאי|מאשרת', 'כן, תזמין את הטיסה', 'מה מזג האוויר מחר?|כנסים בתל אביב השבוע'],
  ['hi-IN', 'जी हाँ|हां कर दीजिए|ज़रूर', 'हाँ, फ्लाइट बुक करो', 'कल मौसम कैसा रहेगा?|सुबह अलार्म सेट कर दो'],
  [
    'id-ID',
    'Iya, boleh|Okelah|Oke deh',
    'Ya, pesan tiketnya',
    'Yang mana restoran terdekat?|Apa yang harus saya lakukan?',
  ],
  [
    'it-IT',
    'Sì, grazie|Acconsento|Va bene, procedi',
    'Va bene prenota il volo',
    'Che tempo fa domani?|Siamo in ritardo',
  ],
  [
    'ja-JP',
    'はい、お願いします|はいお願いします|いいですよ',
    'はい飛行機を予約して',
    '明日の天気は？|いいえ|いい天気ですか',
  ],
  [
    'ko-KR',
    '네, 해 주세요|네 해주세요|그래 좋아',
    '그래, 엄마한테 메일 보내',
    '내일 날씨 어때?|네이버 열어 줘',
  ],
  [
    'nl-NL',
    'Ja hoor|Oké, boek het',
    'Goed, boek de vlucht',
    'Wat voor weer wordt het?|Goedemorgen|Januari is vol',
  ],
  ['pl-PL', 'Tak, proszę|No dobra', 'Tak, zarezerwuj lot', 'Jaka będzie jutro pogoda?|Taksówka na ósmą'],
  [
    'pt-BR',
    'Sim, por favor|Dou permissão|Pode ser',
    'Pode reservar o hotel',
    'Pode me dizer a previsão?|Simone chegou?|Bom dia',
  ],
  [
    'ru-RU',
    'Да, давай|Не вопрос|Ну да|Идёт',
    'Да забронируй рейс',
    'Какая завтра погода?|Нет|Вес нетто|Дата отпуска',
  ],
  [
    'sv-SE',
    'Ja tack|Inget problem|Kör på',
    'Ja, boka flyget',
    'Hur blir vädret?|Januari, vad händer då?|Hitta en bra restaurang',
  ],
  ['th-TH', 'ใช่ครับ|ได้เลยค่ะ|ครับ', 'ใช่ครับ จองเที่ยวบิน', 'พรุ่งนี้ฝนตกไหมครับ|ไม่ใช่|สวัสดีครับ|ได้ยินเสียงฉันไหม'],
  [
    'tr-TR',
    'Evet, lütfen|İzin var|İyi olur',
    'Tamam uçuşu al',
    'Yarın hava nasıl olacak?|Tamamlanan işleri göster',
  ],
  ['uk-UA', 'Так, давай|Не питання|Гаразд', 'Так, забронюй рейс', 'Яка завтра погода?|Таксі на восьму'],
  ['vi-VN', 'Vâng ạ|Được rồi', 'Vâng, đặt vé đi', 'Có mưa ngày mai không?|Mở trình duyệt'],
  [
    'zh-CN',
    '可以|准了|好的，谢谢|没问题，发吧',
    '好的订机票',
    '是否下雨|付款方式有哪些|买行李箱|好的天气|可以告诉我明天的天气吗|你好|不行',
  ],
  ['zh-TW', '對|沒問題|就這樣吧', '好，訂機票', '對面有什麼|行程安排給我看看'],
  ['da-DK', 'Ok', 'Ja, bestil det', 'Hvad er klokken?'],
])('in %s "%s" is a yes, and "%s|%s" is sent', (lang, approvals, ...others) => {
  // Each result carries its text, so that a failure shows which one it was.
  const turns = (texts: string) => texts.split('|').map((text) => `${text}: ${turn(text, lang)}`);
  expect(turns(approvals)).toEqual(approvals.split('|').map((text) => `${text}: looks_like_approval`));
  const sent = others.join('|');
  expect(turns(sent)).toEqual(sent.split('|').map((text) => `${text}: [voice] ${text}`));
});

// Asks toVoiceTurn about five button labels in each language of LANGUAGES and keeps those it would
// send, so a failure lists the labels that aren't recognized as a yes.
test("what the app's own buttons call a yes is sent in no language", async () => {
  const texts = [...LANGUAGES].map(async ([lang, { ui }]) => [lang, (await ui()).texts()] as const);
  const sent = (await Promise.all(texts)).flatMap(([lang, words]) =>
    ['Yes', 'OK', 'Approve', 'Accept', 'Allow']
      .map((button) => words[button]!)
      .filter((label) => toVoiceTurn(label, { approvalPending: false, lang }).ok),
  );
  expect(sent).toEqual([]);
});

// beforeAll has filled the first copy of the module; after the reset, the import gives one without
// words. English can be judged even then, as its patterns are in the module itself.
test('nothing else is sent until the words for yes are here', async () => {
  vi.resetModules();
  const { canJudge, fetchApprovalWords: fetch } = await import('./looks-like-approval');
  expect([canJudge('en-GB'), canJudge('it-IT')]).toEqual([true, false]);
  await fetch('it-IT');
  expect(canJudge('it-IT')).toBe(true);
});

// The mark needs no blank after it, but its case counts here, while toVoiceTurn also takes
// "[VOICE]" and writes it small.
test('a message says that it was spoken', () => {
  expect([isVoiceMessage('[voice]hi'), isVoiceMessage('[Voice] hi')]).toEqual([true, false]);
});
