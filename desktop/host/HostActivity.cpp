// The host's methods that the activity and its key store have on a phone.
#include "game/platform/host/HostActivity.h"
#include "desktop/host/Host.h"
#include "desktop/host/Signatures.h"
#include "game/platform/host/ActivityEntries.h"

#include <SDL.h>

#include <filesystem>

namespace desktop {

namespace {

using namespace signatures;

constexpr auto VERSION_NAME = "6.0.0";
constexpr auto VERSION_CODE = "600";
// openAddress() compares just the beginning, so the game can append parameters.
constexpr auto PARTNER_LINK_ADDRESS = "davozi://partner/authorize";

JavaValue millisecondsSinceBoot(const HostCall&)
{
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time); // unlike the steady clock, it runs on while the machine sleeps
    // Whole milliseconds, the rest cut off: 12 s and 345,678,901 ns give 12345.
    return time.tv_sec * 1000 + time.tv_nsec / 1'000'000;
}

JavaValue freeBytesAt(const std::string& folder)
{
    std::error_code failure;
    const auto space = std::filesystem::space(folder, failure);
    // The explicit 0 is needed because on failure std::filesystem::space sets its fields to the
    // largest number, which would look like endless room. `available` is what an ordinary user may
    // fill, which can be less than what is free.
    return failure ? 0 : space.available;
}

JavaValue copyToClipboard(const HostCall& call)
{
    // SDL's clipboard belongs to its video part. Where that isn't running, the text is dropped and
    // the game isn't told.
    if (SDL_WasInit(SDL_INIT_VIDEO))
        SDL_SetClipboardText(call.arguments[0].text().c_str());
    return {};
}

void grantPartnerLink(const HostCall&)
{
    // The token goes first, so that it is already there when the game hears of the success.
    callNative(KORVAN_ACTIVITY_ENTRY(setDavoziToken), "desktop-partner-token");
    callNative(KORVAN_ACTIVITY_ENTRY(setDavoziAuthStatus), "success");
}

void refusePartnerLink(const HostCall&)
{
    // The status alone: a refusal hands over no token.
    callNative(KORVAN_ACTIVITY_ENTRY(setDavoziAuthStatus), "denied");
}

}

void Host::defineDevice()
{
    // JNI finds a method by its name and signature together, so both must match what the game asks
    // for: (Ljava/lang/String;II)V takes a text and two ints and returns nothing. The values given
    // to always() are worked out once, here, while the free space and the uptime are measured at
    // each call. Host::setClock() later replaces the answer for the uptime.
    define(korvan::activity::CLASS_PATH,
        {
            { "getAppVersionName", GIVES_TEXT, always(VERSION_NAME) },
            { "getAppVersionCode", GIVES_TEXT, always(VERSION_CODE) },
            { "getActivity", "()Landroid/app/Activity;", always("the activity") },
            { "getDeviceName", GIVES_TEXT, always("Desktop") },
            { "getOsVersion", GIVES_TEXT, always("1.0") },
            { "getUserAgent", GIVES_TEXT, always(std::string("KorvanDesktop/") + VERSION_NAME) },
            { "getKorvanAssetDataDirectory", GIVES_TEXT, always(getAssetDataFolder()) },
            { "getKorvanJsonDirectory", GIVES_TEXT, always(getJsonFolder()) },
            { "getAvailableSize", GIVES_BOXED_LONG, [this](const HostCall&) { return freeBytesAt(deviceRoot); } },
            { "getElapsedRealTimeMilliseconds", GIVES_BOXED_LONG, millisecondsSinceBoot },
            { "powerSavingMode", TAKES_TEXT },
            { "copyClipboard", TAKES_TEXT, copyToClipboard },
            { "showLocalNotification", "(Ljava/lang/String;II)V" },
            { "cancelLocalNotification", "(I)V" },
        });
}

void Host::defineOutsideWorld()
{
    // One answer serves four methods. It gives a bool, which openUrlWithResult declares as its
    // result, while the other three are declared void.
    const Answer open = [this](const HostCall& call) { return openAddress(call); };
    const Answer playVideo = scripted(
        Service::VIDEO,
        [this](const HostCall& call) {
            // The argument is the video's id, which completes the address. The end is reported at
            // once and whether or not a browser opened, so the game goes on without waiting for
            // someone to watch. With NO_ANSWER neither this nor the error is delivered.
            openInBrowser("https://www.youtube.com/watch?v=" + call.arguments[0].text());
            callNative(KORVAN_ACTIVITY_ENTRY(onYouTubeResult), "VIDEO_END");
        },
        [](const HostCall&) { callNative(KORVAN_ACTIVITY_ENTRY(onYouTubeResult), "PLAYER_ERROR"); });

    // The two rows for sendMail are overloads, told apart by their signatures.
    // getInstalledUrlScheme finds nothing until Host::script() replaces its answer for the partner
    // app.
    define(korvan::activity::CLASS_PATH,
        {
            { "openUrl", TAKES_TEXT, open },
            { "openUrlWithResult", "(Ljava/lang/String;)Z", open },
            { "showWebView", "(Ljava/lang/String;IIIILjava/util/Map;)V", open },
            { "showWebViewWithMargins", "(Ljava/lang/String;IIIILjava/util/Map;)V", open },
            { "postWebViewWithMargins", "(Ljava/lang/String;Ljava/lang/String;IIIILjava/util/Map;)V" },
            { "dismissWebView", PLAIN },
            { "playYouTube", TAKES_TEXT, playVideo },
            { "getInstalledUrlScheme", "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;", always("") },
            { "openGooglePlay", PLAIN },
            { "sendLine", TAKES_TEXT },
            { "sendTwitter", TAKES_TEXT },
            { "sendActionSend", TAKES_TEXT },
            { "sendMail", TAKES_TWO_TEXTS },
            { "sendMail", "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V" },
        });
}

void Host::defineKeyStore()
{
    const Answer resetKey = [this](const HostCall&) {
        key.reset();
        return JavaValue();
    };
    // Registering these touches no key: the id and the pair are read or made when the game first
    // calls for them. A signature that fails reaches the game as an empty text.
    defineSingleton("net/quorlith/velmoria/RegisterUser",
        {
            { "GetDeviceID", GIVES_TEXT, [this](const HostCall&) { return key.getDeviceId(); } },
            { "getPublicKey", GIVES_TEXT, [this](const HostCall&) { return key.getPublicKey(); } },
            { "getPrivateKey", GIVES_TEXT, [this](const HostCall&) { return key.getPrivateKey(); } },
            { "sign", "(Ljava/lang/String;)Ljava/lang/String;",
                [this](const HostCall& call) { return key.sign(call.arguments[0].text()); } },
            { "ResetKey", PLAIN, resetKey },
        });
}

// Like a phone with a browser and, once it is scripted, the partner app.
bool Host::openAddress(const HostCall& call) const
{
    const std::string url = call.arguments[0].text();
    // The partner's reply arrives while this call is still running. It depends on the script:
    // token and success, a denial, or nothing, which is also the case before the app is scripted.
    if (url.starts_with(PARTNER_LINK_ADDRESS))
        scripted(Service::PARTNER_APP, grantPartnerLink, refusePartnerLink)(call);
    if (!url.starts_with("davozi://"))
        return openInBrowser(url);

    // Locked only now, because scripted() above takes the same mutex to look up the outcome and
    // would block. What counts is that an entry exists, not which: scripted to NO_ANSWER, the app
    // opens and stays silent.
    std::lock_guard lock(outcomesMutex);
    return outcomes.contains(Service::PARTNER_APP);
}

// Only web addresses: any other scheme could start a program on this machine.
bool Host::openInBrowser(const std::string& url) const
{
    if (!url.starts_with("https://") && !url.starts_with("http://"))
        return false;
    // While the browser isn't in use, a web address counts as opened and nothing happens on the
    // screen. Otherwise SDL_OpenURL decides, which returns 0 for success.
    return !opensBrowser || SDL_OpenURL(url.c_str()) == 0;
}

}
