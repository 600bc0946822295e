// How people say yes, in every language that the app speaks beside English. Each text is a pattern of whole words; only
// where a language has no blanks between them, a word may begin after any letter. Longer ones stand first.

interface ApprovalWords {
  /** Say yes, whatever follows. */
  first: string[];
  /** Say yes when nothing else is said before the next pause. */
  alone: string[];
  /** Go with a yes, and are none: "please", "then", "send". */
  beside: string[];
  /** May say yes in the middle of a sentence. */
  anywhere: string[];
}

/** By language, without a region. */
export const APPROVAL_WORDS: ReadonlyMap<string, ApprovalWords> = new Map(
  Object.entries({
    ar: {
      first: [
        'أوك',
        'على راسي|نعم|أجل|أيو[اه]|آه|طيب|حسنا|تمام|ماشي|أكيد|بالتأكيد|طبعا|بالطبع|أوكي|أوكيه|بلى',
      ],
      alone: [
        'إن شاء الله|إي والله|على طول|حاضر|ممكن|يالله|مضبوط|معلوم',
        '(?:لا|ما في|مافي|مفيش|ما فيه?) (?:مانع|مشكلة)|على بركة الله|لم لا|ليش لا|ليه لا|من عيوني',
        'ولا يهمك|أريد ذلك|أي|إيه|يلا|خلاص|زين|تم|واخا|صافي|أبشر|تفضلي?|جيد|ممتاز|صحيح|صح|كمل|تابع|استمر',
        'أريد',
      ],
      beside: [
        'الأمر|(?:نفذ|ادفع|اشتر|احجز|أرسل|ابعت|اطلب)ي?',
        'من فضلك|لو سمحت|مرة واحدة|شكرا|رجاء|أرجوك|يا|الآن|حالا|بس|جدا|أنا|إذن',
      ],
      anywhere: [
        'قم بذلك|استمر في ذلك|اعملي? كده|سوي كذا',
        'افعلي? (?:ذلك|هذا)|امض قدما|(?:أرسل|ابعت|احجز|اشتر|ادفع|اطلب|نفذ)ي? الآن',
        '[وف]?(?:أ|ن|ت)?وافق(?:ي|وا)?|موافق(?:ة|ون)?|(?:ال)?موافقة|أؤكد|أكدي?|(?:ال)?تأكيد|أقبل',
        '(?:ال)?قبول|قبلت|اسمحي?|أسمح|مسموح|(?:ال)?سماح|اعتمدي?|أعتمد|وقعي?|أوقع|أصرح|افعلها|اعملها|سويها',
        'أكملي?|(?:أرسل|ابعت|احجز|اشتر|ادفع|اطلب|نفذ)ي?(?:ه|ها|هم)',
      ],
    },
    de: {
      first: [
        'jawoll|okidoki',
        'alles klar|in ordnung|geht klar|ja|jaja|jawohl|jap|jep|jup|jo|joa|klar|genau|einverstanden',
        'abgemacht',
      ],
      alone: [
        'ist (?:gut|okay)|weiter so|fahr fort|zulassen|zugelassen|abgesegnet|los',
        'auf jeden fall|von mir aus|warum nicht|kein problem|klingt gut|sicher|gern|gerne|natürlich|passt',
        'stimmt|gut|perfekt|super|prima|unbedingt|logo|freilich|selbstverständlich|meinetwegen',
      ],
      beside: [
        'weiter|fortfahren|darfst|du|es|(?:be)?zahlen|kaufen|buchen|bestellen|(?:ab)?senden|abschicken|ausführen',
        'bitte|danke|schön|ach|na|aber|dann|doch|jetzt|sehr|so|das|schon|sofort|gleich|ich|habe|bin',
        'machen|mach',
      ],
      anywhere: [
        'lass(?:e|en sie)? (?:es|das|sie|ihn) zu|führ(?:e|en sie)? (?:es|das) aus',
        'kannst du (?:gerne? )?machen|gib (?:es|das|sie|ihn) frei|stimme (?:dem )?zu',
        'mach(?:e|en sie)? (?:es|das|mal|weiter)',
        '(?:gut|gerne?|sicher|passt),? (?:bitte )?(?:mach|tu|schick|send|buch|zahl|bezahl|kauf|bestell)(?:e|en)?',
        '(?:schick|send|buch|zahl|bezahl|kauf|bestell)(?:e|en sie)? (?:es|das|sie|ihn|jetzt)',
        "so machen wir|(?:schick|buch|kauf|bestell|zahl)'s|tu (?:es|das)|leg los|nur zu|los geht'?s",
        '(?:genehmig|bestätig|erlaub|autorisier|akzeptier|unterschreib)(?:e|en|t|st)?|genehmigung',
        "bestätigung|freigeben|freigegeben|zustimmen|einverstanden|annehmen|mach'?s|tu'?s",
      ],
    },
    es: {
      first: ['de acuerdo|por supuesto|desde luego|está bien|sí|sip|vale|claro|perfecto|órale|ándale|okey'],
      alone: [
        'con gusto|afirmativo',
        '(?:sin|no hay) problema|por qué no|eso es|así es|cómo no|lo quiero|suena bien|me parece|si|bueno',
        'bien|dale|venga|sale|va|genial|estupendo|correcto|exacto|seguro|obvio|hecho|listo|conforme',
        'procede|continúa|sigue',
      ],
      beside: [
        'puedes|continuar|proceder|(?:compra|paga|reserva|manda|firma|envia)r?|envía',
        'por favor|gracias|muchas|muy|que|pues|ya|ahora|mismo|entonces|estoy|todo',
      ],
      anywhere: [
        'mi permiso|doy (?:mi )?(?:permiso|consentimiento)|(?:haz|realiza) el pago|(?:aprueb|apruéb|autoríz|confírm|acépt|permít|ejecút)[ae]l[oae]s?',
        'haz el pedido|haga el pedido|paga(?:r)? ahora',
        '(?:si|bueno|dale|bien),? (?:haz|envía|manda|reserva|paga|compra|pide)',
        '(?:apr[ou]e?b|autori[zc]|confirm|acept)(?:ar|o|a|e|é|ado|ada)|aprobación|autorización|fírmalo',
        'permit(?:ir|o|e|ido)|adelante|hazlo|hágalo',
        '(?:envía|mánda|resérva|pága|cómpra|píde|enviar|mandar|reservar|pagar|comprar|pedir|hacer)(?:lo|la|los|las)',
      ],
    },
    fa: {
      first: ['بله|بلی|آره|آری|باشه|باشد|حتما|البته|اوکی|اوکیه|چشم|حله|قبوله?'],
      alone: [
        'برو جلو|صد ?در ?صد|معلومه|اوهوم|مجازه|(?:مشکل|اشکال) نداره',
        'چرا که نه|خوب است|درست است|بزن بریم|(?:مشکلی|اشکالی|مانعی) (?:نیست|نداره|ندارد)|چرا نه|قبول کن',
        'خوب|خب|خوبه|درسته|صحیح|عالی|عالیه|همینه|ایول|آها|اهوم|برو|بفرما|بفرمایید|مجاز',
      ],
      beside: [
        'ارسال(?: کن)?|سفارش بده|ثبت کن',
        'می ?کنم|(?:رزرو|پرداخت) کن|لطفا|ممنون|ممنونم|مرسی|متشکرم|همین|الان|حالا|دیگه|پس|خیلی|که|من|بفرست',
        'بخر|بکن',
      ],
      anywhere: [
        'همین کارو بکن|رضایت (?:می ?دم|می ?دهم|دارم)',
        'قبول(?:ه| است| دارم| می ?کنم)|همین کار (?:رو |را )?(?:بکن|کن)',
        '(?:این|اون|همین) ?(?:رو|را) (?:بفرست|بخر|رزرو|پرداخت|سفارش)|می ?پذیرم|انجامش? (?:بده|بدید|بدهید)',
        'ادامه (?:بده|بدید|بدهید)|(?:رزروش|پرداختش|سفارشش) (?:کن|بده)|تأیید\\p{L}*|تایید\\p{L}*',
        'موافق\\p{L}*|پذیرفت\\p{L}*|پذیرش|اجازه|مجوز|امضا\\p{L}*|بفرستش|بخرش',
      ],
    },
    fr: {
      first: [
        "tout à fait|bien sûr|ça marche|c'est bon|oui|ouais|ouaip|ouep|d'accord|d'acc|entendu|volontiers",
        'carrément|absolument|évidemment',
      ],
      alone: [
        'aucun problème|fais ça|feu vert|affirmatif',
        "ça me va|pas de (?:problème|souci)|je veux bien|avec plaisir|pourquoi pas|c'est parti|ça roule",
        'va pour|tout accepter|parfait|exact|exactement|si|super|nickel|bien|bon|certainement|vendu|banco',
        'go|allez|impeccable',
      ],
      beside: [
        '(?:tu peux|vous pouvez)(?: y aller)?|continue[rz]?|poursuis|envo(?:ie|yer)|ach(?:ète|eter)|pa(?:ie|ye|yer)|réserver?|lance',
        "s'il (?:te|vous) pla[iî]t|je suis|merci|alors|donc|maintenant|mais|très|beaucoup|c'est|ben|sûr",
      ],
      anywhere: [
        'je permets|permettre|(?:mon|ton) accord|donne la permission|procède(?:z)? au paiement',
        'pass(?:e|ez) la commande|(?:vas|allez)[- ]y|(?:fais|faites)[- ]le|pa[iy](?:e|ez) maintenant',
        'le (?:faire|payer|réserver)|(?:approuv|autoris|confirm|accept|valid|sign)(?:er|e|es|ez|é|ée)',
        'approbation|autorisation|(?:envo[iy]|réserv|pa[iy]|achèt|achet|command)(?:e|ez)-(?:le|la|les)',
        "l'(?:envoyer|acheter)",
      ],
    },
    he: {
      first: [
        'בוודאי|בודאי|וודאי|ודאי',
        'או קיי|מאה אחוז|אין בעיה|כן|בטח|בסדר|אוקיי?|ברור|כמובן|סבבה|בהחלט|לגמרי',
      ],
      alone: [
        'יש לך רשות|חיובי',
        'למה לא|טוב|נכון|יאללה|קדימה|סגור|מעולה|מצוין|יופי|אחלה|בשמחה|ברצון|אפשר|מותר|רוצה|אהה|אהמ',
      ],
      beside: [
        'מצידי|מצדי|קנה|שלם|לקנות|לשלם|לשלוח|להזמין|להמשיך|קבל|מקבלת?|קיבלתי',
        'בבקשה|תודה|רבה|אני|זה|עכשיו|אז|נו|כבר|גמור|מאוד|תעשה|תעשי|עשה|המשך|תמשיך|תמשיכי|שלח|תשלח|תשלחי',
        'תזמין|תזמיני|תקנה|תקני|תשלם|תשלמי',
      ],
      anywhere: [
        '(?:תעשה|תעשי|עשה|בצע) זאת|תאפשרי?',
        'לך על זה|(?:תעשה|תעשי|עשה|תבצע|תבצעי|בצע) (?:את )?(?:זה|ההזמנה)',
        '(?:תשלח|שלח|תזמין|הזמן|תקנה|קנה|תשלם|שלם|תשלחי|תזמיני|תקני|תשלמי) (?:את זה|אותו|אותה|אותם|עכשיו|כבר)',
        'קבלת ההצעה|[והל]?(?:אשר|תאשר|תאשרי|מאשר|מאשרת|אישור|מאושר)|מסכימ?ה?|מסכים|הסכמה|מרשה|לאפשר|אושר',
        'אישרתי|חתום|תחתום|תחתמי',
      ],
    },
    hi: {
      first: ['बेशक', 'जी हाँ|ओ के|हाँ|हा|हाँजी|ठीक|बिल्कुल|बिलकुल|ज़रूर|ओके|सहमत|haan|han|theek|thik'],
      alone: [
        'कोई (?:दिक्कत|समस्या|परेशानी) नहीं',
        'कोई बात नहीं|क्यों नहीं|हो जाए|जी|अच्छा|सही|चलो|चलेगा|बढ़िया|पक्का|यस|मानें',
      ],
      beside: [
        'जारी रख(?:ो|ें|िए)|(?:भुगतान|पेमेंट|बुक|ऑर्डर)(?: कर(?:ो|ें|िए| दो| दें))?|(?:भेज|खरीद)(?:ो|ें|िए)|कीजिए|करें',
        '(?:कर|भेज|खरीद|बुक कर|मँगा|मंगवा|ऑर्डर कर|पे कर) (?:दो|दीजिए|दीजिये|दें|लो|लीजिए)|थैंक यू',
        'शुरू करो|प्लीज़|कृपया|धन्यवाद|शुक्रिया|थैंक्स|तो|ही|अभी|है|हैं|भी|ऐसा|hai|करो',
      ],
      anywhere: [
        'आज्ञा है|रज़ामंद|कंफर्म|एप्रूव|अलाउ|अलाऊ',
        '(?:ऐसा|वैसा|यही|वही) (?:ही )?कर(?:ो|ें|िए)?|साइन कर|आगे बढ़(?:ो|ें|िए|िये)',
        '(?:इसे|इसको|उसे|उसको|ये|यह) (?:कर|भेज|खरीद|बुक|मँगा|मंगवा|ऑर्डर)|मंज़ूर\\p{L}*\\p{M}*|स्वीकार',
        'स्वीकृत|स्वीकृति|पुष्टि|अनुमति|इजाज़त|अप्रूव|कन्फर्म|एक्सेप्ट|हस्ताक्षर|अनुमोदन',
      ],
    },
    id: {
      first: [
        'okelah|okey|iyalah',
        'ya|iya|iyah|yap|yup|yoi|oke|okei|baik|baiklah|tentu|setuju|sip|silakan|silahkan',
      ],
      alone: [
        'bolehlah|gaspol|hajar',
        '(?:tidak|nggak|gak|enggak|tak) (?:masalah|apa-apa|papa)|kenapa tidak|terima(?! kasih)|boleh|bisa',
        'betul|benar|pasti|siap|mantap|bagus|cocok|mau|jadi|ayo|yuk|gas|gaskan|lanjut|lanjutkan|izinkan',
        'terserah',
      ],
      beside: [
        'lakukan|teruskan|eksekusi|(?:beli|bayar|pesan|kirim)kan|beli|bayar|pesan',
        'terima kasih|kalau begitu|tolong|makasih|deh|dong|banget|aja|saja|lah|kok|sekarang|begitu|sudah',
        'saya|semua|kerjakan|jalankan|kirim',
      ],
      anywhere: [
        '(?:kasih|beri|berikan) izin',
        '(?:di|meng|saya )?konfirmasi(?:kan)?|(?:saya|aku) terima|tanda ?tangani|buat pesanan',
        '(?:lakukan|lanjutkan|teruskan|jalankan) (?:saja|aja|itu|sekarang)',
        '(?:kirim|pesan|beli|bayar|booking)(?:kan|lah)? (?:saja|aja|sekarang|deh)',
        '(?:me|ny|meny|di)?(?:setujui|etujui)|persetujuan|setuju|(?:di|meng)?izinkan|diterima',
      ],
    },
    it: {
      first: [
        'okei',
        "va bene|sì|d'accordo|certo|certamente|esatto|volentieri|perfetto|senz'altro|assolutamente|okay",
      ],
      alone: [
        "non c'è problema|con piacere|bene così|affermativo",
        'come no|perché no|ci sto|affare fatto|nessun problema|mi va|mi sembra|lo voglio|si|bene',
        'benissimo|ottimo|giusto|sicuro|naturalmente|ovvio|ovviamente|dai|vai|avanti|procedi|prego|fatto',
      ],
      beside: [
        'puoi|continua|procedere|(?:continu|compr|pag|invi|prenot)are|permett(?:o|i|ere)|esegui',
        'per favore|per piacere|grazie|mille|allora|pure|ora|adesso|subito|ma|che|molto|sono|eh|tutto',
        'tutti|manda|invia|prenota|paga|compra',
      ],
      anywhere: [
        'lo faccia|il mio permesso|(?:do|hai) il (?:mio )?consenso|acconsento',
        "fai (?:pure|così)|(?:vai|vada) (?:pure|avanti)|procedi pure|fa(?:i|cci)? l'ordine",
        '^si,? (?:invia|manda|prenota|paga|compra|ordina|fai)',
        '(?:invia|manda|spedisci|prenota|paga|compra|ordina|prendi|fa)(?:r?l[oaie]| (?:ora|adesso|subito|pure))',
        '(?:approv|autorizz|conferm|accett|firm)(?:o|a|i|are|ato|ata|al[oa]|iamo)|approvazione',
        'autorizzazione|consent(?:o|i|ire|ito)|fallo',
      ],
    },
    ja: {
      first: [
        'はい|ええ(?!っ?と)|うん(?!と)|もちろん|オッケー|オーケー|おっけー|おけ|了解|承知|わかりました|分かりました|イエス|(?:いい|良い|大丈夫)です(?!か)',
      ],
      alone: [
        'それに(?:する|します)|賛成|決定|決めた|合って(?:い)?ます',
        'いい(?!え)|良い|よし|大丈夫|どうぞ|そう|その通り|そのとおり|構(?:わない|いません)|かま(?:わない|いません)|わかった|分かった|結構|確認',
        '問題(?:ない|ありません|なし)|やろう|採用',
      ],
      beside: [
        '送信|支払って|支払う|支払い?|実行|する|(?:やっ|いっ)ちゃって',
        'お願い(?:いた|致)?(?:し)?(?:ます)?|おねがい(?:し)?(?:ます)?|よろしく|宜しく|ありがとう(?:ございます)?|ください|下さい|です|します|ます|しました|した',
        'して|それで|じゃあ|では|ぜひ|是非|すぐ|今|すべて|よ|ね|な|やって|進めて|続けて|続行|送って|買って|購入|予約|注文|払って|頼む|頼みます',
      ],
      anywhere: [
        'それで(?:いこう|いきましょう)',
        '承認|同意|許可|承諾|了承|確定|署名|サインして|受け入れ|それで(?:いい|良い|お願い|進めて|送って|予約|注文)|そうして(?:ください|下さい|くれ)?',
        '(?<!どう)やって(?:ください|下さい|おいて|しまって)|進めて|実行して|注文を確定|(?:それ|これ)を?(?:送って|買って|予約して|払って|注文して)',
        '今すぐ(?:送|買|予約|払|支払|注文)',
      ],
    },
    ko: {
      first: [
        '오케|오키도키|찬성',
        '네|네네|넵|넹|예|옙|응|웅|그래|그래요|좋아|좋아요|좋습니다|좋지|좋죠|오케이|오키|콜|그럼요|당연하지|당연하죠|당연히|알겠(?:어|어요|습니다)|알았어|알았어요|물론',
        '물론이지|물론이죠|물론입니다|맞아|맞아요|맞습니다|동의',
      ],
      alone: [
        '확인했(?:어|어요|습니다)|그러(?:세요|자|지 뭐)',
        '문제 없어요?|어|그럼|괜찮아|괜찮아요|괜찮습니다|확인|예스|계속|진행|문제없어|문제없어요|상관없어요?|그렇지|그렇죠',
      ],
      beside: [
        '(?:계속하|보내)세요|결제|결제할게요?|진행시켜|실행|실행해|하자|가자|고고|돼|돼요|됩니다|되지|그걸로|할게요?|주문해줘',
        '(?:해|하세요|보내|예약해|결제해|구매해|주문해|사|계속해|처리해) ?(?:줘|줘요|주세요|주십시오|도 ?돼|도 ?돼요|도 ?됩니다)?|부탁해|부탁해요|부탁드려요',
        '부탁드립니다|부탁합니다|감사합니다|고마워|고마워요|고맙습니다|제발|지금|바로|빨리|좀|그냥|그렇게|모두',
      ],
      anywhere: [
        '(?:그거|그걸|이거|이걸|그것을|이것을|지금 바로) ?(?:보내|예약|결제|구매|주문|사 ?줘|해 ?줘|해 ?주)\\p{L}*',
        '(?:그렇게|그대로) ?(?:해|하|보내)\\p{L}*(?: ?주세요| ?줘)?|진행(?:해|하)\\p{L}*(?: ?주세요| ?줘)?',
        '(?:승인|동의|허가|허락|허용|수락|서명|확정)\\p{L}*',
      ],
    },
    nl: {
      first: [
        'okee',
        '(?:dat )?is goed|in orde|ja|jaja|jawel|jazeker|jep|jup|jo|oké|oke|zeker|akkoord|natuurlijk',
        'tuurlijk|klopt',
      ],
      alone: [
        'lijkt me goed|(?:vind ik|ik vind het) goed|mee eens',
        'geen probleem|waarom niet|komt goed|klinkt goed|ga door|goed|prima|graag|top|toppie|perfect',
        'uitstekend|best|mooi|vooruit|precies|inderdaad|mag|afgesproken|helemaal|uiteraard|absoluut',
        'doorgaan',
      ],
      beside: [
        'verder|ga|kopen|koop|betaal|betalen|boek|boeken|stuur|verstuur|versturen|bestel|bestellen|uitvoeren|afrekenen',
        'dank je|dank u|van mij|alsjeblieft|alstublieft|dankjewel|dankuwel|bedankt|hoor|maar|dan|nu|dat',
        'het|is|heel|wel|toch|ik|ben|alles|doen',
      ],
      anywhere: [
        'voer (?:het|dit|dat) uit',
        'sta (?:het |dit )?toe|keur (?:\\p{L}+ )?goed|ga (?:je|uw) gang',
        'ga (?:er)?(?:maar )?(?:door|verder|voor)|plaats de bestelling|doe (?:het|dat|dit|maar)|toe maar',
        'reken af',
        '(?:stuur|verstuur|verzend|boek|reserveer|koop|betaal|bestel) (?:het|dat|dit|hem|ze|die|nu|maar)',
        'goedkeur(?:en|ing)|goedgekeurd|bevestiging|toestemming|akkoord|toestaan|toegestaan',
        '(?:bevestig|accepteer|autoriseer|onderteken)(?:en|t|d)?|accepteren|autoriseren|bevestigd',
        'geaccepteerd',
      ],
    },
    pl: {
      first: [
        'w porządku|zgadza się|zgadzam się|jak najbardziej|tak|jasne|oczywiście|pewnie|zgoda|okej|oki',
        'spoko',
      ],
      alone: [
        'jasna sprawa|nie ma sprawy|dlaczego nie|pozwól|pozwolenie|jestem za|nie mam nic przeciwko',
        'nie ma problemu|może być|niech będzie|bez problemu|czemu nie|no|poproszę|dobra|dobrze|super',
        'świetnie|git|luz|mhm|aha|chętnie|owszem|ano|racja|dokładnie|naturalnie|można|dawaj|dajesz|śmiało',
        'zezwól|działaj',
      ],
      beside: [
        'możesz|zrobić|idź|dalej|kup|kupuję|zapłać|płacę|zarezerwuj|zamów|zamawiam|wykonaj|uruchom',
        'proszę|dzięki|dziękuję|bardzo|to|że|już|teraz|więc|ale|jest|wszystko|wyślij|kontynuuj',
      ],
      anywhere: [
        'masz pozwolenie',
        '(?:wyrażam )?zgodę|zrób (?:to|tak)|do dzieła|złóż zamówienie',
        '(?:wyślij|zarezerwuj|kup|zapłać|zamów) (?:to|go|ją|je|teraz)',
        '(?:zatwierdz|zatwierdź|potwierdz|potwierdź|akcept|zaakcept|autoryz|podpis|podpisz|zezwal|zezwól)\\p{L}*',
        'pozwalam|przyjmuję|przyjmij|dozwol\\p{L}*|rób|wysyłaj|kupuj|rezerwuj|płać|zamawiaj',
      ],
    },
    pt: {
      first: [
        'com certeza|isso mesmo|tá bom|está bem|está bom|sim|claro|certo|combinado|fechado|perfeito',
        'positivo',
      ],
      alone: [
        'pode deixar|liberado|topo|afirmativo',
        'boa(?! tarde| noite)|por que não|pode ser|bom(?! dia)|isso aí|tudo (?:bem|certo)|vamos lá',
        'sem problemas?|parece bom|pode|ótimo|exato|exatamente|correto|isso|tá|beleza|valeu|vamos|bora',
        'show|joia|tranquilo|uhum|aham|quero|lógico|óbvio',
      ],
      beside: [
        'vai|lá|deixa|prosseguir|(?:compr|pag|reserv|envi|mand|continu|liber|execut)(?:ar|a|e)|pague|executar',
        'por favor|por mim|obrigad[oa]|então|agora|já|né|mesmo|que|aí|muito|é|eu|tudo|faz|faça|manda',
      ],
      anywhere: [
        'permita|dou permissão|(?:você )?tem (?:minha )?permissão',
        'v(?:á|ai) em frente|siga em frente|fa(?:z|ça) (?:isso|o pedido)|de acordo|manda (?:ver|bala)',
        'pode (?:ir|fazer|mandar|enviar|reservar|pagar|comprar|pedir|prosseguir|seguir|continuar)',
        '(?:envi[ae]|mand[ae]|reserv[ae]|pag(?:a|ue)|compr[ae]|pe[çd][ae])(?:-[oa]s?| (?:isso|agora|logo|já))',
        '(?:aprov|autoriz|confirm|aceit|assin)(?:ar|o|a|e|ado|ada|ei|amos)|aprovação|autorização|concordo',
        'permit(?:ir|o|e|ido)|prossiga|faça-o',
      ],
    },
    ru: {
      first: [
        'да|ага|угу|ок|окей|конечно|разумеется|ладно|хорошо|соглас(?:ен|на|ны)|договорились|естественно',
      ],
      alone: [
        'не вопрос|почему нет|допустим|прими|устраивает|позвол(?:яю|ить|ь)',
        'почему бы и нет|не против|не возражаю|с удовольствием|(?:без|нет) проблем|давай|давайте|можно',
        'можешь|можете|идет|годится|пойдет|сойдет|подходит|верно|именно|точно|правильно|отлично|супер',
        'класс|добро|валяй|поехали|погнали|вперед|есть|хочу|пусть|принять',
      ],
      beside: [
        'за|меня|продолжить|отправить|(?:купи|оплати|выполни|запусти)(?:ть)?|оплачиваю|бронирую|забронир(?:уй|овать)|зака(?:жи|зать)|подписать|выполняй|запускай',
        'пожалуйста|спасибо|ну|а|же|тогда|сейчас|уже|так|и|все|я|очень|большое|вот|будет|это|бы|сделай',
        'отправь',
      ],
      anywhere: [
        'можешь (?:отправлять|бронировать|покупать|оплачивать|платить|делать|заказывать)',
        '(?:сделай|отправь|отошли|забронируй|купи|оплати|закажи|оформи)(?:те)? (?:это|так|его|ее|их|сейчас|заказ)',
        '(?:подтвер|одобр|разреш|соглас|авториз|подпиш|подписыва|утвер)\\p{L}*|принимаю|принято',
        '(?:делай|действуй|продолжай|приступай|отправляй|посылай|бронируй|покупай|оплачивай|заказывай|оформляй)(?:те)?',
        'плати|платите|бери|берите',
      ],
    },
    sv: {
      first: [
        'jajamensan',
        'det (?:är|går) bra|ja|jaa|jaja|jo|jodå|japp|jepp|jajamän|jadå|javisst|visst|absolut|självklart',
        'okej|givetvis|naturligtvis',
      ],
      alone: [
        'inget problem|håller med|lugnt',
        'inga problem|varför inte|låter bra|bra|gärna|kör|toppen|perfekt|fint|klart|precis|stämmer|kanon',
        'mm|varsågod|tillåt|avgjort',
      ],
      beside: [
        'gå vidare|iväg|du|får|göra|fortsätta|köpa|verkställ|utför|genomför',
        'för all del|jag vill|tack|snälla|så|då|nu|det|är|blir|mycket|väl|men|helt|alla|skicka|boka|köp',
        'betala|beställ|fortsätt',
      ],
      anywhere: [
        'slutför köpet|tillåte(?:t|lse)',
        'går med på|sätt (?:i gång|igång)|skriv under|gör (?:det|så)|kör (?:på|hårt|vidare|det|så|till)',
        'lägg (?:beställningen|ordern)|(?:skicka|boka|köp|betala|beställ) (?:det|den|dem|nu)',
        'godkän\\p{L}*|bekräfta\\p{L}*|bekräftelse|acceptera\\p{L}*|signera\\p{L}*|auktorisera\\p{L}*',
        'samtyck\\p{L}*|tillåt(?:er|s)?',
      ],
    },
    th: {
      first: [
        '(?<!ไม่)ใช่(?!ไหม|มั้ย|หรือ|รึ)|โอเค|ตกลง|แน่นอน|เออ|อืม|ถูกต้อง|เห็นด้วย|ไม่มีปัญหา|จัดไป|เยส',
        'ได้(?:เลย|ครับ|ค่ะ|จ้า|สิ)|^(?:ครับผม|ครับ|ค่ะ|จ้า|จ้ะ)',
      ],
      alone: ['ไม่ขัดข้อง|ไฟเขียว|ยังไงก็ได้|แล้วแต่|สบายมาก|อือ', '(?<!ไม่)(?:ได้|เอา|ดี)|ลุย|เยี่ยม|รับทราบ|ยินดี|ตามนั้น'],
      beside: [
        'ดำเนินการ|ชำระเงิน|จ่ายเงิน|เริ่ม|เชิญ|ผ่าน|ถูก|อยู่|หมด',
        'ขอบคุณ|กรุณา|โปรด|เลย|ครับผม|ครับ|ค่ะ|คะ|นะ|จ้า|จ้ะ|สิ|ก็|แล้ว|ที|ให้|หน่อย|ด้วย|งั้น|แหละ',
        'ทั้งหมด|มาก|ทำ|ส่ง|จอง|ซื้อ|จ่าย|สั่ง|โอน|ไป|ต่อ',
      ],
      anywhere: [
        'อนุมัติ|ยืนยัน|ยอมรับ|อนุญาต|เห็นชอบ|ยินยอม|ลงนาม|เซ็น(?:เลย|ชื่อ)|ดำเนินการ(?:เลย|ต่อ)|ตอบรับ',
        '(?:ทำ|ส่ง|จอง|ซื้อ|จ่าย|สั่ง|โอน|จัด|ลุย|เอา)(?:มัน|อันนี้|อันนั้น)?(?:ไป|ได้)?เลย',
      ],
    },
    tr: {
      first: [
        'hay hay|hı hı|evet|tamam|tamamdır|olur|peki|tabii|tabi|elbette|kesinlikle|kabul|anlaştık|okey',
        'aynen|he',
      ],
      alone: [
        'niye olmasın|sıkıntı yok|izin(?: var)?|katılıyorum|uyar|hayhay',
        'iyi olur|neden olmasın|(?:sorun|problem) (?:değil|yok)|iyi|güzel|harika|süper|doğru|öyle|uygun',
        'uygundur|memnuniyetle|hadi|haydi|devam|buyur|buyurun|oldu|olsun|isterim|istiyorum',
      ],
      beside: [
        'satın al|rezerve et|rezervasyon yap|sipariş ver|ödemeyi yap|ayırt|çalıştır|başlat|bakalım|bana',
        'teşekkür ederim|sağ ol|o zaman|sipariş et|lütfen|teşekkürler|ki|şimdi|hemen|çok|da|de|tümünü|yap',
        'başla|gönder|yolla|al|öde',
      ],
      anywhere: [
        '(?:yap|al|gönder|öde) (?:bunu|onu|gitsin)|imzalı\\p{L}*',
        '(?:bunu|onu|hemen|şimdi) (?:yap|gönder|yolla|al|satın al|öde|ayırt|rezerve et|sipariş et)',
        '(?:kabul|izin) (?:ed|et|ver)\\p{L}*|devam (?:et|edin|edebilirsin)|öyle yap|gönder gitsin',
        'siparişi (?:ver|tamamla)|(?:onay|imzala|yetkilendir|doğrula)\\p{L}*',
        '(?:yap|gönder|al|öd[ey]|ödey)(?:e|a)bilirsin(?:iz)?',
      ],
    },
    uk: {
      first: [
        'так|ага|угу|ок|окей|звичайно|звісно|авжеж|аякже|атож|гаразд|добре|згод(?:а|ен|на|ні)|домовились',
        'домовилися|да',
      ],
      alone: [
        'не питання|чому (?:б )?ні|уперед|прийми|влаштовує',
        'чому б і ні|не проти|не заперечую|(?:із|з) (?:радістю|задоволенням)|без проблем|давай|давайте',
        'можна|можеш|можете|підходить|вірно|точно|саме|правильно|чудово|супер|клас|вперед|поїхали|еге',
        'файно|хай|нехай|йде|хочу|прийняти',
      ],
      beside: [
        'за|мене|продовжити|відправ|надіслати|(?:відправи|купи|оплати|сплати)(?:ть|ти)?|заплати|заброн(?:юй|ювати)|замов|замовити|підписати|викон(?:уй|ай|ати)|запус(?:кай|ти)',
        'будь ласка|певна річ|прошу|дякую|ну|а|ж|тоді|зараз|вже|і|все|я|дуже|це|буде|зроби|надішли',
      ],
      anywhere: [
        'дозвіл|погодити|даю згоду',
        '(?:зроби|надішли|відправ|забронюй|купи|оплати|замов|оформи)(?:те)? (?:це|так|його|її|їх|зараз|замовлення)',
        '(?:підтвер|схвал|затвер|дозвол|дозволь|погодж|авториз|підпиш|підпису)\\p{L}*|приймаю|прийнято',
        'згод(?:а|ен|на)',
        '(?:продовжуй|надсилай|відправляй|бронюй|купуй|оплачуй|замовляй|оформляй|дій)(?:те)?|роби|робіть',
        'плати|платіть|бери|беріть',
      ],
    },
    vi: {
      first: [
        'ờ|okê',
        'ừ hử|đồng ý|tất nhiên|dĩ nhiên|đương nhiên|nhất trí|ô kê|vâng|dạ|ừ|ừm|ừa|được|oke|ok',
      ],
      alone: [
        'không (?:thành )?vấn đề|hợp lý',
        'không (?:sao|vấn đề gì|có vấn đề gì)|chắc chắn|sẵn sàng|tiếp tục|tiến hành|sao không|cho phép|có',
        'đúng|phải|chuẩn|ổn|tốt|hay|tuyệt|chốt|mời|muốn',
      ],
      beside: [
        'tự nhiên|(?:mua|đặt|gửi)(?! được)|thanh toán|trả tiền|ký|thực hiện|triển khai|triển|chuyển khoản|chuyển tiền|lắm|đó',
        'làm ơn|cảm ơn|cám ơn|tất cả|xin|ạ|nhé|nha|nhá|đi|rồi|luôn|thôi|vậy|chứ|thế|em|anh|chị|bạn|cứ',
        'ngay',
      ],
      anywhere: [
        '(?:làm|gửi|đặt|đặt hàng|mua|thanh toán|trả tiền|chuyển) (?:đi|luôn|nó|ngay)',
        'cứ (?:thế|làm|gửi|đặt|mua|trả|thanh toán|tiếp tục)|xác nhận|phê duyệt|(?<!trình )duyệt|chấp nhận',
        'chấp thuận|cho phép|[uủ]y quyền|đồng ý|ký (?:đi|luôn|tên)|chốt(?: đơn)?|tiến hành',
      ],
    },
    zh: {
      first: [
        '嗯+|是的|没问题|沒問題|冇問題|当然|當然|没错|沒錯|好(?:啊|呀|吧|嘞|噠|哒|滴)',
        '(?:好的?|行|可以|得)(?:就|那|马上|馬上|现在|現在|直接|发|發|订|訂|预订|預訂|买|買|付|下单|下單|继续|繼續|做吧)',
      ],
      alone: [
        '为什么不|為什麼不|有何不可|[听聽]你的|[随隨]你|不反[对對]|[赞贊]成|必[须須]的?|正[确確]|通[过過]|准[了许許]|[许許]可|交[给給]你了|就(?:它|[这這][个個])|[欧歐]克',
        '(?<![不你您])(?:都?可以|都?行|都?好|对|對|是)|妥|得|係|要|成交|成|确定|確定|确认|確認|继续|繼續|执行|執行|允许|允許|接受|照办|照辦|来吧|來吧|随便|隨便',
        '(?:去|发送?|發送?|送|订|訂|买|買|付款?|办|辦|做|下单|下單)吧|就(?:这|這)(?:样|樣|么办|麼辦)|(?:我)?(?:不介意|没意见|沒意見)',
      ],
      beside: [
        '[买買](?:它|下[来來])?|[购購][买買]|付[款钱錢]|支付|[预預][订訂]|下[单單訂]|[发發]出去?|寄出去?|送出|[传傳]送|提交|[转轉][账帳]|[结結][账帳]|[匯汇]款|[开開]始|照做|嘞',
        '谢谢|謝謝|多谢|多謝|麻烦(?:你|您)?了?|麻煩(?:你|您)?了?|拜托|拜託|请|請|那|就|也|全部|现在|現在|马上|馬上|我|的|吧|啊|呀|哦|喔|噢|啦|喇|了|嘛|哈|呢',
        '咯|嘅|㗎|哎|唉|很|发送|發送',
      ],
      anywhere: [
        '同意|批准|核准|授权|授權|允许|允許|确认|確認|接受|签字|簽字|签署|簽署|签名|簽名|放行|提交(?:订单|訂單)|就(?:这样|這樣|这么|這麼)(?:办|辦|做|定|吧)',
        '(?:发|發|发送|發送|订|訂|买|買|付|付款|支付|办|辦|做|寄|下单|下單|执行|執行|继续|繼續)吧',
        '(?:现在|現在|马上|馬上|立即|立刻)(?:付|支付|买|買|购买|購買|订|訂|发|發|下单|下單)|把(?:它|这个|這個|那个|那個)(?:发|發|订|訂|买|買|付|寄|送)',
      ],
    },
  }),
);
