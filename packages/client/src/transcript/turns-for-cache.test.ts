/*
 * Checks that what was typed into fields for secrets is masked, both in turns written to the
 * device and in steps as they are shown, while ordinary text stays readable. The steps are built
 * by hand and their order matters: secretsIn walks them once, carrying along the last look at the
 * page and the focused field, so a look must come before the typing that it explains. The last
 * test covers what else the cache leaves out: inline pictures and results nested too deeply.
 */
import type { JsonRecord } from '@ruvo/protocol/values/json-record';
import { expect, it } from 'vitest';
import { emptyAnswer, userTurn } from './new-turns';
import { looksBefore } from './page-looks';
import { describeTool } from './tool-descriptions';
import { parseToolResult } from './tool-results';
import type { ToolStep, TurnApproval } from './turns';
import { turnsForCache } from './turns-for-cache';
import { withoutTypedSecrets } from './typed-secrets';

/**
 * The result is given as raw text and parsed as a tool's output would be. Equal calls get equal
 * ids.
 */
const step = (name: string, args: JsonRecord, result = 'ok', preview: string | null = null): ToolStep => ({
  id: `${name}${JSON.stringify(args)}`,
  name,
  args,
  preview,
  status: 'done',
  endedAt: null,
  textOffset: 0,
  result: parseToolResult(result),
});

it('keeps no secret that was typed into a page', () => {
  // The typing steps learn their field in different ways: from a selector, from the snapshot's
  // label for e4, from the focus left on e4 when no field is named, or from the script itself. The
  // last step follows a script whose focus has no secret name, so its text must survive.
  const steps = [
    step('browser_type', { selector: '#password', text: 'hunter2' }, '{"typed":"hunter2"}', 'type hunter2'),
    step('browser_snapshot', {}, '{"snapshot":"textbox \\"One-time code\\" [ref=e4]"}'),
    step('browser_type', { ref: 'e4', text: '998877' }),
    step('browser_type', { text: 'Tr0ub4dor&3' }),
    step('mcp_x1_browser_type', { selector: '#pin', text: '4711' }),
    step('browser_exec', { code: 'fill("#user", "ann")\nfill("#pass", "swordfish")' }),
    step('browser_exec', { code: 'js("document.pass.value = \'opensesame\'")' }),
    step('browser_type', { text: 'green tea' }),
  ];
  // These steps go into a later turn: e4 is still named by the snapshot in the turn before, and a
  // page repeats a text typed there. Both are caught only because secrets are gathered over all
  // turns first.
  const later = [
    step('browser_type', { ref: 'e4', text: '665544' }),
    step('browser_text', {}, 'Hi, hunter2'),
  ];
  // An approval repeats the typed text outside the steps, so it has to be masked as well.
  const approval: TurnApproval = {
    runId: 'run',
    requestId: 'ask',
    command: 'type hunter2',
    description: '',
    choices: [],
    state: 'approved',
  };
  const typing = { ...emptyAnswer(), steps, approvals: [approval] };
  const turns = [userTurn('Log in'), typing, { ...emptyAnswer(), steps: later }];
  const kept = turnsForCache(turns);
  const written = JSON.stringify(kept);
  for (const secret of ['hunter2', '998877', '665544', '4711', 'Tr0ub4dor', 'swordfish', 'opensesame'])
    expect(written).not.toContain(secret);
  expect(written).toContain('green tea');
  const [typed] = kept[1]?.steps ?? [];
  expect(describeTool('browser_type', typed?.args).target).toBe('“••••••••”');
  // Masking goes into a copy; the turn handed in keeps its own steps array.
  expect(turns[1]?.steps).toBe(steps);

  const shown = withoutTypedSecrets([...steps, ...later]);
  const told = shown.map(({ name, args, preview }) => describeTool(name, args, preview).target).join();
  expect(told).toContain('green tea');
  expect(told).not.toMatch(/hunter2|998877|665544|4711|Tr0ub4dor/);
  // A step whose arguments hold no secret comes back as the same object, and a list without
  // secrets as the same list.
  expect(shown[1]).toBe(steps[1]);
  const harmless = steps.slice(-1);
  expect(withoutTypedSecrets(harmless)).toBe(harmless);
});

it('hides what fields for secrets got, wherever that can be told', () => {
  const look = step('browser_snapshot', {}, '{"snapshot":"textbox \\"Password\\" [ref=e4]"}');
  const typed = { ref: 'e4', text: 'hunter2' };
  const turns = [
    { ...emptyAnswer(), id: 'looks', steps: [look] },
    { ...emptyAnswer(), id: 'talks' },
    { ...emptyAnswer(), id: 'types', steps: [step('browser_type', typed, '{"typed":"hunter2"}')] },
  ];
  // The look is found past a turn that has no steps. The typing turn has none of its own, so
  // without it nothing would name e4.
  const before = looksBefore(turns).get('types');
  expect(before).toBe(look);
  const inAnyTurn = withoutTypedSecrets(turns[2]?.steps ?? [], before);

  // The page that comes back with the typing already uses e4 for a link. Labels are taken from the
  // page before the step as well as after it, so "Password" still counts.
  const next = '{"snapshot":"link \\"Your loans\\" [ref=e4]"}';
  const onItsWayOut = withoutTypedSecrets([look, step('browser_type', typed, next)]);
  // In a call with several quoted texts the last is the typed one and the others name the field.
  // Parentheses within quotes must not end the call early.
  const inScripts = withoutTypedSecrets([
    step('browser_exec', { code: 'fill("#cvv", "123")' }),
    step('browser_exec', { code: 'fill("#pass", "ab(c)d")' }),
  ]);
  const inSpanish = withoutTypedSecrets([
    step('browser_snapshot', {}, '{"snapshot":"textbox \\"Contraseña\\" [ref=e4]"}'),
    step('browser_type', typed),
  ]);
  // The JSON breaks off in the middle of the snapshot, and the fields listed before the break must
  // still be found.
  const whole = '{"snapshot":"textbox \\"Name\\" [ref=e3]\\ntextbox \\"Password\\" [ref=e4]\\nlink';
  const cut = { ...parseToolResult(whole), partial: { sessionId: 's', messageId: '7', bytes: 9 } };
  const onLongPages = withoutTypedSecrets([{ ...look, result: cut }, step('browser_type', typed)]);
  const shown = [...inAnyTurn, ...onItsWayOut, ...inScripts, ...inSpanish, ...onLongPages];
  expect(JSON.stringify(shown.map(({ args, result }) => [args, result]))).not.toMatch(/hunter2|123|ab\(c/);
});

// The secret is typed without naming a field, so only the earlier steps tell where it went. In the
// last row, Tab moves the focus from e3 to the next ref in the snapshot, e4, which is the
// password.
it.each<[string, ToolStep[]]>([
  ['pressed', [step('browser_click', { ref: 'e4' }), step('browser_type', { text: 'hunter2' })]],
  [
    'found by its place',
    [step('browser_click', { selector: '#pwd' }), step('browser_type', { text: 'hunter2' })],
  ],
  [
    'pressed, and named only by the press',
    [step('browser_click', { x: 4, y: 2 }, 'ok', 'Password'), step('browser_type', { text: 'hunter2' })],
  ],
  [
    'pressed by a script',
    [step('browser_exec', { code: 'click("#pwd")' }), step('browser_exec', { code: 'type_text("hunter2")' })],
  ],
  [
    'reached by a key',
    [
      step('browser_type', { ref: 'e3', text: 'ann' }),
      step('browser_press', { key: 'Tab' }),
      step('browser_type', { text: 'hunter2' }),
    ],
  ],
])('hides what is typed into the field that was %s before, and nothing after it', (_, steps) => {
  const fields =
    'textbox \\"Name\\" [ref=e3]\\ntextbox \\"Password\\" [ref=e4]\\ntextbox \\"City\\" [ref=e5]';
  const look = step('browser_snapshot', {}, `{"snapshot":"${fields}"}`);
  // Clicking e5 moves the focus off the password field; if it stayed there, the city would be
  // masked too.
  const next = [step('browser_click', { ref: 'e5' }), step('browser_type', { text: 'Hamburg' })];
  const shown = JSON.stringify(withoutTypedSecrets([look, ...steps, ...next]).map(({ args }) => args));
  expect(shown).not.toContain('hunter2');
  expect(shown).toContain('"text":"Hamburg"');
});

it('knows fields for secrets by their names in many languages, and takes no others for such', () => {
  // The typed word is harmless in itself, so only the field's label can cause it to be masked.
  const isHidden = (label: string) => {
    const look = step('browser_snapshot', {}, JSON.stringify({ snapshot: `textbox "${label}" [ref=e4]` }));
    const shown = withoutTypedSecrets([look, step('browser_type', { ref: 'e4', text: 'blue' })]);
    return shown[1]?.args?.text !== 'blue';
  };
  // The Turkish labels in capitals depend on İ and ı being replaced by a plain i before matching,
  // which the "i" flag doesn't do.
  const secret = [
    'Pincode|Eenmalige code|Pinkod|Engångskod|Åtkomstkod|Kode akses|Kata sandi baru|Mã truy cập',
    'Şifreniz|ŞİFRE|PİN|Parola|Onay kodu|Tek kullanımlık kod|TEK KULLANIMLIK KOD|kod jednorazowy|kod dostępu',
    'Nova senha|Código de acesso|Código de confirmação|Codice di accesso|Одноразовый код|Код из SMS|Код із SMS',
    'पिन दर्ज करें|सीवीवी|패스워드|핀번호|암호 확인|パスワード|校验码|認證碼|確認碼|รหัสผ่าน|รหัสยืนยัน|พิน',
    'كلمة مرور جديدة|الرمز السري|رمز|رمز دوم|پسورد|סיסמת כניסה|Repite tu clave|Kartenprüfnummer|Cryptogramme|ПІН|动态码',
  ].flatMap((labels) => labels.split('|'));
  // These labels come close to secret ones: "Autoclave" contains "clave", but not at the start of
  // a word.
  const harmless = [
    'รหัสไปรษณีย์|รหัสสินค้า|รหัสส่วนลด|พินัยกรรม|पिन कोड|पिनकोड|암호화폐|SanDisk',
    'Cerca per parola chiave|Cerca una parola|Resenha|O que desenhar?|Palabras clave|الرمز البريدي|رمزارز|کد پستی|Autoclave',
  ].flatMap((labels) => labels.split('|'));
  // The filter keeps the order, so this one comparison fails both for a secret label that is
  // missed and for a harmless one that is taken.
  expect([...secret, ...harmless].filter(isHidden)).toEqual(secret);
});

it('keeps no pictures, and nothing that can’t be written', () => {
  const picture = `data:image/png;base64,${'A'.repeat(5000)}`;
  // Valid JSON, but nested so deeply that a recursive walk or JSON.stringify may run out of stack.
  const deep = `${'['.repeat(20_000)}${']'.repeat(20_000)}`;
  const steps = [
    step('read_file', {}, JSON.stringify({ image: picture, image_url: 'https://a/b.png' })),
    step('read_file', {}, deep),
  ];
  const [turn] = turnsForCache([{ ...emptyAnswer(), steps }]);
  expect(JSON.stringify(turn).length).toBeLessThan(1500);
  // Only the inline picture is dropped: a link takes little room and stays.
  expect(turn?.steps[0]?.result?.images).toEqual(['https://a/b.png']);
});
