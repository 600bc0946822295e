import type { Scene } from './scene';

export const fileEdits: Scene = {
  cue: 'tidy up',
  shows: 'changes in files, which can be undone; ask twice for one that depends on another',
  play: async (ruvo) => {
    await ruvo.say('I’ll sort the notes of the trip.');
    for (const [path, diff] of EDITS) await ruvo.edit(path, diff);
    await ruvo.say('Done: one list instead of two, and the map is in the same folder.');
  },
};

const PACKING = 'notes/trip/packing.md';

const EDITS = [
  [
    PACKING,
    `--- a/${PACKING}
+++ b/${PACKING}
@@ -1,5 +1,6 @@
 # Packing
-- Coat
-- Umbrella
+- Light jacket, because the forecast promises warm evenings and not more than a little wind from the river
+- Sun hat
+- Tickets
 - Camera
 
 See you there!
`,
  ],
  [
    'notes/trip/places.md',
    `new file mode 100644
--- /dev/null
+++ b/notes/trip/places.md
@@ -0,0 +1,2 @@
+# Places
+- The castle at sunset
`,
  ],
  [
    'notes/old-list.md',
    `deleted file mode 100644\n--- a/notes/old-list.md\n+++ /dev/null\n@@ -1 +0,0 @@\n-- Coat\n`,
  ],
  ['notes/trip/map.png', 'new file mode 100644\nBinary files /dev/null and b/notes/trip/map.png differ\n'],
] as const;
