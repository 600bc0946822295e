import ExpoModulesCore
import UIKit

public final class SwitcherModule: Module {
  private var isHidden = false
  private var cover: UIView?

  public func definition() -> ModuleDefinition {
    Name("Switcher")

    AsyncFunction("setHidden") { (isHidden: Bool) in
      self.isHidden = isHidden
    }.runOnQueue(.main)

    // The system takes its picture right after this. Sheets and whatever else is open lie below the cover.
    OnAppEntersBackground {
      guard self.isHidden, self.cover == nil, let window = SceneGeometry.keyWindow() else {
        return
      }
      let cover = UIView(frame: window.bounds)
      cover.autoresizingMask = [.flexibleWidth, .flexibleHeight]
      cover.backgroundColor = .systemBackground
      window.addSubview(cover)
      self.cover = cover
    }

    OnAppEntersForeground {
      self.cover?.removeFromSuperview()
      self.cover = nil
    }
  }
}
