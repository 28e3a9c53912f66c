import type { ConfigPlugin } from "expo/config-plugins";
import { withMainApplication } from "expo/config-plugins";

/**
 * OkHttp sends a request again by itself when a reused connection is cut before the answer begins,
 * and the broker can't tell a repeated order from a second one. It never does so with a body that says
 * it can be written only once. Reads have no body, and keep their retries.
 */
const interceptor = `
private object OneShotWrites : okhttp3.Interceptor {
  override fun intercept(chain: okhttp3.Interceptor.Chain): okhttp3.Response {
    val request = chain.request()
    val body = request.body ?: return chain.proceed(request)
    val oneShotBody = object : okhttp3.RequestBody() {
      override fun contentType() = body.contentType()
      override fun contentLength() = body.contentLength()
      override fun writeTo(sink: okio.BufferedSink) = body.writeTo(sink)
      override fun isOneShot() = true
    }
    return chain.proceed(request.newBuilder().method(request.method, oneShotBody).build())
  }
}
`;

/** React Native's networking and Expo's fetch both take their client from this factory. */
const factory = `
    OkHttpClientProvider.setOkHttpClientFactory {
      OkHttpClientProvider.createClientBuilder(this).addInterceptor(OneShotWrites).build()
    }`;

const providerImport = "import com.facebook.react.modules.network.OkHttpClientProvider\n";

function insertAfter(source: string, anchor: RegExp, addition: string) {
  if (!anchor.test(source)) throw new Error("MainApplication.kt has changed its form");
  return source.replace(anchor, (found) => found + addition);
}

const withOneShotWrites: ConfigPlugin = (config) =>
  withMainApplication(config, (application) => {
    const { contents } = application.modResults;
    if (contents.includes("OneShotWrites")) return application;
    const imported = insertAfter(contents, /^import com\.facebook\.react\..*\n/m, providerImport);
    application.modResults.contents =
      insertAfter(imported, /super\.onCreate\(\)/, factory) + interceptor;
    return application;
  });

export default withOneShotWrites;
