import ExpoModulesCore
import QuickLook

public final class FilePreviewModule: Module {
  // The system asks it for the file, and doesn't hold on to it.
  private var source: OneFile?

  public func definition() -> ModuleDefinition {
    Name("FilePreview")

    AsyncFunction("show") { (url: URL) in
      guard QLPreviewController.canPreview(url as NSURL),
        let screen = self.appContext?.utilities?.currentViewController() else {
        throw Exception(name: "NoPreview", description: "The system has no preview of this file")
      }
      let source = OneFile(url)
      let preview = QLPreviewController()
      preview.dataSource = source
      self.source = source
      screen.present(preview, animated: true)
    }.runOnQueue(.main)
  }
}

private final class OneFile: NSObject, QLPreviewControllerDataSource {
  private let url: URL

  init(_ url: URL) {
    self.url = url
  }

  func numberOfPreviewItems(in controller: QLPreviewController) -> Int {
    return 1
  }

  func previewController(_ controller: QLPreviewController, previewItemAt index: Int) -> QLPreviewItem {
    return url as NSURL
  }
}
