// A browser dates a frame that long work held up back to before that work. An animation begun meanwhile would run
// backwards in it, which flings a spring off the screen: no frame may be older than the wish for it.
const nextFrame = globalThis.requestAnimationFrame;

if (nextFrame) {
  globalThis.requestAnimationFrame = (draw) => {
    const asked = performance.now();
    return nextFrame((time) => draw(Math.max(time, asked)));
  };
}
