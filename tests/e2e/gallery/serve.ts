// Serves the gallery's build for all its tests.
import { startLocalService } from '@ruvo/local-service/start';

export default async function serveGallery() {
  const build = process.env.GALLERY_BUILD;
  if (!build || process.env.GALLERY_URL) return;
  const service = await startLocalService({ port: 0, web: build, quiet: true });
  process.env.GALLERY_URL = service.url;
  return service.close;
}
