package ai.ruvo.switcher

import android.os.Build
import android.view.WindowManager.LayoutParams.FLAG_SECURE
import expo.modules.kotlin.functions.Queues
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

class SwitcherModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("Switcher")

    AsyncFunction("setHidden") { isHidden: Boolean ->
      val activity = appContext.throwingActivity
      if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.TIRAMISU) {
        activity.setRecentsScreenshotEnabled(!isHidden)
      } else if (isHidden) {
        // Before Android 13 nothing less than this helps: it forbids screenshots, too.
        activity.window.addFlags(FLAG_SECURE)
      } else {
        activity.window.clearFlags(FLAG_SECURE)
      }
    }.runOnQueue(Queues.MAIN)
  }
}
