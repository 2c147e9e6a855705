/*
 * Reads the type and balloon fields of a home campaign message, decides from its gachas whether it
 * can show, and prepares the text of its balloon. The word tables map row strings to enums, and a
 * string that they lack falls back to UNKNOWN or NONE. Both gacha questions start from the same id
 * list: showing asks about every id, the balloon only about the last.
 */
#include "game/master/home/HomeCampaignMessageMaster.h"

#include "game/master/Vocabulary.h"
#include "game/master/gacha/GachaUtil.h"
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
    return shouldShowByGacha(Time::now());
}

bool HomeCampaignMessageMaster::shouldShowByGacha(long now) const
{
    // An empty list passes, so a message that names no gacha isn't held back here. A single gacha
    // that can't be shown is enough to hide the message.
    return std::ranges::all_of(getVisibleGachaMasterIdList(),
        [now](const std::string& id) { return GachaUtil::shouldShowGacha(rows::Gacha2::find(id), now); });
}

std::function<GachaHomePop()> HomeCampaignMessageMaster::getGachaHomePopSource() const
{
    auto silent = [] { return GachaHomePop(); };
    const std::vector<std::string> ids = getVisibleGachaMasterIdList();
    // The empty check has to come first, since back() on an empty vector is undefined.
    const auto gacha = ids.empty() ? nullptr : Gacha2::get(ids.back());
    if (!gacha)
        return silent;

    using enum Gacha2::LimitType;
    const Gacha2::LimitType limit = gacha->getLimitType();
    // The gacha is captured, so no table lookup is repeated, while the text is made anew at each
    // call. A WELCOME_PERIOD_AND_COUNT gacha speaks only when the row asks for COUNT; with PERIOD
    // it stays silent.
    if (getBalloonStringType() == BalloonString::COUNT && (limit == COUNT || limit == WELCOME_PERIOD_AND_COUNT))
        return [gacha] { return GachaHomePop{ true, GachaUtil::getCountGachaRestCountString(gacha->getRow()) }; };
    if (getBalloonStringType() == BalloonString::PERIOD && limit == WELCOME_PERIOD)
        return [gacha] {
            const std::string timeLeft = GachaUtil::getWelcomeGachaTimeLimitStringFormat(gacha->getRow());
            return GachaHomePop{ false, timeLeft };
        };
    return silent;
}

}
