/*
 * Passes each request on to the SDK's Java moderation object, which is looked up anew for every
 * call. Some methods return what Java returns at once. The others go through ask, which keeps the
 * callbacks in answers and gives Java a listener, whose native entry later posts to the same
 * slots; filter does these steps by hand.
 */
#include "game/platform/storvex/KeywordFilter.h"

#include "game/platform/storvex/Operation.h"

namespace storvex {

namespace {

// The package is dotted because class names are built from it; the listener type has slashes
// because it goes into a JNI signature.
constexpr Service MODERATION{ "net.olvane.storvex.moderation", "KeywordFilter",
    "net/olvane/storvex/moderation/KeywordFilterListener" };

// Only the method's own parameters are listed, since ask appends the listener type and the void
// result. An "I" thus becomes (ILnet/olvane/storvex/moderation/KeywordFilterListener;)V.
constexpr Operation AUTHORIZE{ MODERATION, "authorize", "Ljava/lang/String;", "AuthorizeListener" };
constexpr Operation QUERY_XUID{ MODERATION, "queryXuid", "I", "QueryXuidListener" };
constexpr Operation REGISTER_XUID{ MODERATION, "registerXuid", "Ljava/lang/String;Ljava/lang/String;",
    "RegisterXuidListener" };
// The Java method is called queryKeywordList, unlike the C++ one, and its listener class follows
// the Java name.
constexpr Operation UPDATE_KEYWORD_LIST{ MODERATION, "queryKeywordList", "", "QueryKeywordListListener" };

}

std::string KeywordFilter::uuid() const
{
    return MODERATION.get().call<std::string>("getUuid", "()Ljava/lang/String;");
}

bool KeywordFilter::isAuthorized() const
{
    return MODERATION.get().call<bool>("isAuthorized", "()Z");
}

void KeywordFilter::resetAuthorization() const
{
    MODERATION.get().call("resetAuthorization", "()V");
}

void KeywordFilter::authorize(const std::string& text, std::function<void()> onSuccess, FailureCallback onFailure)
{
    ask(AUTHORIZE, answers.authorize, std::move(onSuccess), std::move(onFailure), text);
}

void KeywordFilter::queryXuid(std::function<void(const Xuid&)> onSuccess, FailureCallback onFailure, int selector)
{
    ask(QUERY_XUID, answers.queryXuid, std::move(onSuccess), std::move(onFailure), selector);
}

void KeywordFilter::registerXuid(const Xuid& xuid, std::function<void()> onSuccess, FailureCallback onFailure)
{
    ask(REGISTER_XUID, answers.registerXuid, std::move(onSuccess), std::move(onFailure), xuid.xuid(), xuid.xappid());
}

void KeywordFilter::sign(const std::string& text, std::string& signature) const
{
    // Without this test the assignment would overwrite the caller's signature even when there is
    // no service to sign.
    if (const auto service = MODERATION.get())
        signature = service.call<std::string>("sign", "(Ljava/lang/String;)Ljava/lang/String;", text);
}

void KeywordFilter::enableCache(bool enable) const
{
    MODERATION.get().call("setCacheEnabled", "(Z)V", enable);
}

void KeywordFilter::updateKeywordList(std::function<void()> onSuccess, FailureCallback onFailure)
{
    ask(UPDATE_KEYWORD_LIST, answers.updateKeywordList, std::move(onSuccess), std::move(onFailure));
}

// Doesn't use ask, because that sets a success and a failure callback while this answer has a
// single slot, and its listener has a type of its own.
void KeywordFilter::filter(const std::string& text, std::function<void(ResultType)> onChecked)
{
    const auto service = MODERATION.get();
    const auto listener = MODERATION.makeListener("FilterListener");
    if (!service || !listener)
        return;
    // Set before the call, since the SDK may answer from another thread before the call returns.
    answers.filter.set(std::move(onChecked));
    service.call(
        "filter", "(Ljava/lang/String;Lnet/olvane/storvex/moderation/FilteringResultListener;)V", text, listener);
}

bool KeywordFilter::isRestricted(const std::string& text) const
{
    return MODERATION.get().call<bool>("isRestricted", "(Ljava/lang/String;)Z", text);
}

}
