// When long work delays a frame, a browser still gives it a time from before that work. An animation that began meanwhile
// would run backwards, which flings a spring off the screen. So here no frame is older than the request for it.
const nextFrame = globalThis.requestAnimationFrame;

if (nextFrame) {
  globalThis.requestAnimationFrame = (draw) => {
    const requested = performance.now();
    return nextFrame((time) => draw(Math.max(time, requested)));
  };
}
