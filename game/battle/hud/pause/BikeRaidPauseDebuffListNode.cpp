/*
 * Fills one row from a buff when the row is made: its description, what is left of it, and an
 * icon. The texts are written once, so a row doesn't count down; showing a later state takes a new
 * row.
 */
#include "game/battle/hud/pause/BikeRaidPauseDebuffListNode.h"

#include "game/assets/assetPath.h"
#include "game/base/saturatingInt.h"
#include "game/base/translated.h"
#include "game/battle/hud/buffs/BikeBuffNode.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { DESCRIPTION = 1, REMAINING = 5, ICON = 7 };

std::string describeRest(const BikeBuff& buff)
{
    const int seconds = saturatingInt(buff.getExpiration());
    switch (buff.getExpireType()) {
    // 75 seconds become "1:15", and 65 become "1:05".
    case SkillPeriodType::SECOND: return fmt::format("{}:{:02}", seconds / 60, seconds % 60);
    case SkillPeriodType::ACTION:
        // A buff good for 3 actions with 1 used shows 2; the format drops the zeros after the
        // point.
        return fmt::format("{:g} {}", buff.getExpiration() - static_cast<float>(buff.getUseCount()), translated("回"));
    default: return "";
    }
}

}

void BikeRaidPauseDebuffListNode::getRequiredAssets(AssetNames& names)
{
    BikeBuffNode::getRequiredAssets(names);
    addAssets(names, Resources::Layout::RaidPauseDebuffList);
}

bool BikeRaidPauseDebuffListNode::init(const AssetToken& token, const BikeBuff& buff)
{
    auto* layout = addLayout(*this, token, Resources::Layout::RaidPauseDebuffList);
    layout->write(DESCRIPTION, buff.getDescription());
    layout->write(REMAINING, describeRest(buff));
    // A buff without a look keeps its texts and just has no icon.
    if (const auto look = BuffLook::ofEnemyBuff(buff)) {
        const auto icon = BikeBuffNode::create(token);
        icon->show(*look);
        UIUtil::fitAddChild(layout->child(ICON), icon);
    }
    return true;
}

}
