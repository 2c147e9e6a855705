/*
 * Works out the platform and the parts of the url once, in the constructor, so that the questions
 * about visibility and the kind of link only compare stored values. A change to the platform words
 * must be matched in isVisible, which decides what each platform means on this device.
 */
#include "game/master/home/OtherMenuMaster.h"

#include "game/master/Vocabulary.h"
#include "game/net/HttpHeaderUtil.h"
#include "game/net/identity/RegisterUser.h"
#include "game/platform/sdk/TDAdTracking.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

namespace {

using enum OtherMenuMaster::Platform;

constexpr std::string_view AFTER_SCHEME = "://";

constexpr Word<OtherMenuMaster::Platform> PLATFORMS[] = {
    { "ios", IOS },
    { "android", ANDROID },
    { "google", GOOGLE },
    { "amazon", AMAZON },
    { "kddi", KDDI },
};

// An entry for a distribution channel borrows the code of a platform that shows it, or of one that hides it.
OtherMenuMaster::Platform platformOf(const std::string& text)
{
    // GOOGLE is shown by isVisible and AMAZON is hidden, so the two serve here as yes and no.
    if (text == "baidu")
        return TDAdTracking::getInstance()->HasLoginSystem() ? AMAZON : GOOGLE;
    if (text == "qihoo")
        return RegisterUser::getInstance()->getChannelId() == "qihoo" ? GOOGLE : AMAZON;
    return valueOf(PLATFORMS, text, ANY);
}

}

OtherMenuMaster::OtherMenuMaster(Source source)
    : JsonRow(std::move(source))
    , platform(platformOf(text("platform")))
{
    splitUrl();
}

void OtherMenuMaster::splitUrl()
{
    const std::string url = getUrl();
    const size_t schemeEnd = url.find(AFTER_SCHEME);
    if (schemeEnd == std::string::npos || url.find('?') < schemeEnd)
        return;

    const std::string rest = url.substr(schemeEnd + AFTER_SCHEME.size());
    scheme = url.substr(0, schemeEnd);
    host = rest.substr(0, rest.find_first_of("/?"));
    path = rest.substr(host.size());
}

std::vector<std::shared_ptr<Schedule>> OtherMenuMaster::getSchedules() const
{
    std::vector<std::shared_ptr<Schedule>> schedules;
    for (const std::string& id : texts("schedules"))
        schedules.push_back(Schedule::get(id));
    return schedules;
}

bool OtherMenuMaster::isVisible() const
{
    const bool isForThisDevice = platform == ANY || platform == ANDROID || platform == GOOGLE;
    const bool isIgnored = !getIgnoreVersion().empty() && getIgnoreVersion() == HttpHeaderUtil::getVersionName();
    return isForThisDevice && !isIgnored && Schedule::canPlay(texts("schedules"));
}

bool OtherMenuMaster::isHttpScheme() const
{
    // The web url counts only when there is no url; otherwise the scheme alone decides.
    return getUrl().empty() ? !getWebUrl().empty() : scheme == "http" || scheme == "https";
}

}
