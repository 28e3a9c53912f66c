package com.marketloom.uncaughterrors

import android.content.Context
import android.os.SystemClock
import com.facebook.react.bridge.ReactMarker
import com.facebook.react.bridge.ReactMarkerConstants
import expo.modules.core.interfaces.Package
import expo.modules.core.interfaces.ReactNativeHostHandler
import expo.modules.updatesinterface.UpdatesControllerRegistry

/**
 * So long after the first screen, expo-updates still answers an error itself: by a newer update, or by
 * the app's end.
 */
private const val RECOVERY_MS = 10_000

/**
 * Ends the app after an uncaught error, as React Native does by itself. With expo-updates linked,
 * nobody else does so, and an empty page would stay.
 */
private class UncaughtErrorsHandler : ReactNativeHostHandler {
  @Volatile
  private var shownAt: Long? = null

  init {
    ReactMarker.addListener { name, _, _ ->
      if (name == ReactMarkerConstants.CONTENT_APPEARED && shownAt == null) {
        shownAt = SystemClock.uptimeMillis()
      }
    }
  }

  override fun onReactInstanceException(useDeveloperSupport: Boolean, exception: Exception) {
    if (!isLeftToUpdates()) throw exception
  }

  private fun isLeftToUpdates(): Boolean {
    if (UpdatesControllerRegistry.controller?.get()?.isEnabled != true) return false
    val since = shownAt ?: return true
    return SystemClock.uptimeMillis() - since < RECOVERY_MS
  }
}

class UncaughtErrorsPackage : Package {
  override fun createReactNativeHostHandlers(context: Context): List<ReactNativeHostHandler> =
    listOf(UncaughtErrorsHandler())
}
