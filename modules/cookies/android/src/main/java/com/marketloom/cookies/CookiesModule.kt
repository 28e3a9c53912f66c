package com.marketloom.cookies

import android.webkit.CookieManager
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/** The cookies that requests and web views share on Android. Domains are given as origins. */
class CookiesModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("MarketloomCookies")

    Function("set") { domain: String, name: String, value: String ->
      CookieManager.getInstance().setCookie(domain, "$name=$value; Path=/")
    }
  }
}
