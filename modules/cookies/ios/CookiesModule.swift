import ExpoModulesCore

/** The cookies that requests send on iOS. Domains are given as origins. */
public class CookiesModule: Module {
  public func definition() -> ModuleDefinition {
    Name("MarketloomCookies")

    Function("set") { (domain: URL, name: String, value: String) in
      let properties: [HTTPCookiePropertyKey: Any] = [
        .originURL: domain,
        .path: "/",
        .name: name,
        .value: value
      ]
      if let cookie = HTTPCookie(properties: properties) {
        HTTPCookieStorage.shared.setCookie(cookie)
      }
    }
  }
}
