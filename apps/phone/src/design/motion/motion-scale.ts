/** The numbers from which everything that moves takes its pace. Durations and steps are milliseconds. */
export const motionScale = {
  t1: 120,
  t2: 200,
  t3: 320,
  t4: 480,
  out: [0.2, 0.8, 0.2, 1],
  in: [0.4, 0, 1, 1],
  spring: { damping: 14, stiffness: 260, mass: 0.8 },
  sheet: { damping: 28, stiffness: 300, mass: 0.9 },
  press: { damping: 20, stiffness: 400 },
  pressScale: 0.96,
  pressScaleRound: 0.9,
  stagger: 40,
} as const;
