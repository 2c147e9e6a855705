/*
 * Fills the status panel from the player's data. The layout is loaded once in init, and each show
 * writes the level, experience and month card before the panel becomes visible. The values aren't
 * followed while it is up, so a change appears at the next show.
 */
#include "game/ui/header/HomeStatusNode.h"

#include "engine/text/Label.h"
#include "game/base/StringResource.h"
#include "game/master/player/UserInfoLevelMaster.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "game/userdata/UserData.h"

namespace korvan {

using engine::Label;

namespace {

enum Tag { EXPERIENCE_BAR = 2, EXPERIENCE = 6, RANK = 8, MONTH_CARD = 14, FUEL_BAR = 17, FUEL_GROOVE = 18 };

constexpr size_t DATE_DIGITS = 8;

}

void HomeStatusNode::getRequiredAssets(AssetNames& files)
{
    files.insert(Resources::getPath(Resources::Layout::HomeStatus));
}

bool HomeStatusNode::init(const AssetToken& token)
{
    setCascadeOpacityEnabled(true);
    root = loadLayout(token, Resources::Layout::HomeStatus);
    // Nothing in this class fills these two parts of the layout.
    root->hideChildren({ FUEL_BAR, FUEL_GROOVE });
    addChild(root);
    return true;
}

void HomeStatusNode::show()
{
    updateExperience();
    updateMonthCard();
    setVisible(true);
}

// The highest level needs nothing more, and has a full bar.
void HomeStatusNode::updateExperience()
{
    const UserData* player = UserData::getInstance();
    auto level = player->getUserInfoLevelMaster();
    // Without a master for the level this is 0, which is treated like the highest level.
    const long needed = level ? level->getNextExperience() : 0;
    const long gained = player->getExperience();

    root->write(RANK, std::to_string(player->getLevel()));
    root->write(EXPERIENCE, needed > 0 ? tableText("dialog_experience_detail", std::max(needed - gained, 0L)) : "");
    // With 30 gained of 120 needed, the text gets 90 and the bar 25. Comparing first keeps a
    // needed value of 0 out of the division.
    root->child<ProgressBarNode>(EXPERIENCE_BAR)->setValue(gained >= needed ? 100 : 100.f * gained / needed);
}

void HomeStatusNode::updateMonthCard()
{
    const UserData* player = UserData::getInstance();
    // The first two characters are dropped and the next six are split in pairs, so ABCDEFGH gives
    // CD/EF/GH. A shorter string keeps the dashes, as substr would throw when started past its
    // end.
    const std::string date = player->getMonthCardExpiredDate();
    std::string text = "--/--/--";
    if (player->hasBuyMonthCard() && date.size() >= DATE_DIGITS)
        text = date.substr(2, 2) + "/" + date.substr(4, 2) + "/" + date.substr(6, 2);
    root->write(MONTH_CARD, text);
}

}
