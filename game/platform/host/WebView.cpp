/*
 * Drives the host's web view through static Java methods. Both ways to show a page and the one to
 * post meet in openPage, which checks that the method exists, copies the headers into a Java map
 * and makes the call. Events come back through the callback slots.
 */
#include "game/platform/host/WebView.h"

#include "engine/base/Log.h"
#include "game/platform/host/HostActivity.h"

namespace {

namespace activity = korvan::activity;

// Both show methods share it: the four ints are x, y, width and height for one, but top, bottom,
// left and right for the other.
constexpr auto SHOW_SIGNATURE = "(Ljava/lang/String;IIIILjava/util/Map;)V";
constexpr auto POST_SIGNATURE = "(Ljava/lang/String;Ljava/lang/String;IIIILjava/util/Map;)V";

bool isThere(const char* method, const char* signature)
{
    if (activity::has(method, signature))
        return true;
    if (std::string_view(method).starts_with("show"))
        engine::logWarning("getStaticMethodInfo missing. [{}]", method);
    else
        engine::logWarning("getStaticMethodInfo missing.");
    return false;
}

void openPage(const char* method, const char* signature, const WebView::Headers& headers, const auto&... values)
{
    if (!isThere(method, signature))
        return;

    const engine::jni::Object map = engine::jni::construct("java/util/HashMap");
    if (!map) {
        engine::logWarning("Could not find HashMap class.");
        return;
    }
    for (const auto& [name, value] : headers)
        map.call("put", "(Ljava/lang/Object;Ljava/lang/Object;)Ljava/lang/Object;", name, value);
    // The map goes last, where both signatures expect it.
    activity::call(method, signature, values..., map);
}

}

void WebView::show(const std::string& url, engine::Point origin, engine::Size size, const Headers& headers) const
{
    // The casts drop fractions: 10.9 becomes 10.
    openPage(
        "showWebView", SHOW_SIGNATURE, headers, url, int(origin.x), int(origin.y), int(size.width), int(size.height));
}

void WebView::show(const std::string& url, Margins margins, const Headers& headers) const
{
    // Binds by position, so the names must keep the order of the fields in Margins.
    const auto [top, bottom, left, right] = margins;
    openPage("showWebViewWithMargins", SHOW_SIGNATURE, headers, url, top, bottom, left, right);
}

void WebView::post(const std::string& url, const std::string& body, Margins margins, const Headers& headers) const
{
    const auto [top, bottom, left, right] = margins;
    openPage("postWebViewWithMargins", POST_SIGNATURE, headers, url, body, top, bottom, left, right);
}

void WebView::dismiss() const
{
    if (isThere("dismissWebView", "()V"))
        activity::call("dismissWebView", "()V");
}

void WebView::goBack() const
{
    engine::logDebug("WebView::goBack");
}

void WebView::releaseCallbacks(const void* owner)
{
    // The bridge slot takes a message and so has another type, which keeps it out of this list.
    for (auto* slot : { &pageStarted, &pageFinished, &pageError, &dismissed })
        slot->release(owner);
    bridge.release(owner);
}
