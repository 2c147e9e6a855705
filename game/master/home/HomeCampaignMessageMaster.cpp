#include "game/master/home/HomeCampaignMessageMaster.h"

#include "game/Openers.h"
#include "game/master/Vocabulary.h"
#include "game/master/schema/gacha_rows.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

namespace {

using Type = HomeCampaignMessageMaster::Type;
using BalloonString = HomeCampaignMessageMaster::BalloonStringType;
using Animation = HomeCampaignMessageMaster::BalloonAnimationType;

constexpr Word<Type> TYPES[] = {
    { "unit", Type::UNIT },
    { "gacha", Type::GACHA },
    { "special_quest", Type::SPECIAL_QUEST },
    { "story", Type::STORY },
};

constexpr Word<BalloonString> BALLOON_STRINGS[] = {
    { "count", BalloonString::COUNT },
    { "period", BalloonString::PERIOD },
};

constexpr Word<Animation> ANIMATIONS[] = {
    { "updown", Animation::UPDOWN },
    { "blink", Animation::BLINK },
    { "puyopuyo", Animation::PUYOPUYO },
};

// A gacha's limit types.
constexpr int LIMITED_BY_PERIOD = 1;
constexpr int LIMITED_BY_COUNT = 2;
constexpr int LIMITED_BY_BOTH = 3;

}

Type HomeCampaignMessageMaster::getType() const
{
    return valueOf(TYPES, text("type"), Type::UNKNOWN);
}

BalloonString HomeCampaignMessageMaster::getBalloonStringType() const
{
    return valueOf(BALLOON_STRINGS, text("gacha_balloon_string_type"), BalloonString::NONE);
}

Animation HomeCampaignMessageMaster::getBalloonAnimationType() const
{
    return valueOf(ANIMATIONS, text("gacha_balloon_animation_type"), Animation::NONE);
}

bool HomeCampaignMessageMaster::shouldShowByGacha() const
{
    return shouldShowByGacha(Time::getInstance()->getCurrentTime());
}

bool HomeCampaignMessageMaster::shouldShowByGacha(long now) const
{
    return std::ranges::all_of(getVisibleGachaMasterIdList(),
        [now](const std::string& id) { return rows::Gacha2::find(id) && openers::shouldShowGacha(id, now); });
}

std::function<GachaHomePop()> HomeCampaignMessageMaster::getGachaHomePopSource() const
{
    auto silent = [] { return GachaHomePop(); };
    const std::vector<std::string> ids = getVisibleGachaMasterIdList();
    if (ids.empty() || !rows::Gacha2::find(ids.back()))
        return silent;

    const std::string id = ids.back();
    const int limit = openers::getGachaLimitType(id);
    if (getBalloonStringType() == BalloonString::COUNT && (limit == LIMITED_BY_COUNT || limit == LIMITED_BY_BOTH))
        return [id] { return GachaHomePop{ true, openers::getCountGachaRestCountString(id) }; };
    if (getBalloonStringType() == BalloonString::PERIOD && limit == LIMITED_BY_PERIOD)
        return [id] { return GachaHomePop{ false, openers::getWelcomeGachaTimeLimitString(id) }; };
    return silent;
}

}
