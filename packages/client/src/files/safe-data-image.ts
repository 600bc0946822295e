/** Whether a data URL holds a picture that can run nothing: SVG can. */
export const isSafeDataImage = (url: string): boolean =>
  /^data:image\/(?:png|jpe?g|gif|webp|bmp);base64,[a-z0-9+/=\s]+$/i.test(url);
