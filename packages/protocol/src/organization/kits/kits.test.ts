/*
 * Checks the parsed list of kits, the node list that the questionnaire workflows share, and the
 * defaults and name rule of the request that makes a teammate from a kit. Importing KITS already
 * parses the kits, so an invalid one fails this file before a test runs.
 */
import { expect, test } from 'vitest';
import { FromKitBody, KIT_IDS } from '../kit';
import { WorkflowGraph } from '../workflow-graph';
import { KITS, kitById } from './kits';
import { questionnaireNodes } from './questionnaire-nodes';
import { step } from './steps';

test('every kit is there once, whole, and in order', () => {
  // The comparison covers length and order, so a new kit has to take the same place in KITS as its
  // id has in KIT_IDS.
  expect(KITS.map(({ id }) => id)).toEqual(KIT_IDS);
  // The allow list is filled in by parsing when a kit leaves it out; a teammate starts with no
  // browser domains until somebody adds them.
  expect(KITS.every(({ agentTemplate }) => agentTemplate.browserDomains.allow.length === 0)).toBe(true);
  expect(kitById('finance-ap')?.agentTemplate.name).toBe('Ledger');
  expect(kitById('nothing')).toBeUndefined();
});

test('a questionnaire is reviewed before it goes anywhere', () => {
  const nodes = questionnaireNodes({ kind: 'manual' }, step('reply', 'notify', { channel: 'email' }));
  // The last step is appended after review, so review sits second from the end and takes its next
  // from that step's id, here reply.
  expect(nodes.at(-2)).toMatchObject({ id: 'review', next: ['reply'] });
  expect(WorkflowGraph.safeParse({ nodes }).success).toBe(true);
});

test('a teammate is made with what was chosen for it', () => {
  expect(FromKitBody.parse({ kitId: 'it-access' })).toEqual({
    kitId: 'it-access',
    spaceIds: [],
    connections: {},
  });
  // A single space has length 1, so a plain minimum length would let it through; the blank name
  // has to be refused all the same.
  expect(FromKitBody.safeParse({ kitId: 'it-access', name: ' ' }).success).toBe(false);
});
