// Phones report correct frame times.
export {};
