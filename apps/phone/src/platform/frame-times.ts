// Phones date their frames rightly.
export {};
