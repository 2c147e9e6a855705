/*
 * Fills one row of the supporter list from a SupportedUser record. The layout and a single
 * UnitNode are built once in init, and setSupportedUser then overwrites what they show, so a row
 * can be given another player later. The two asset functions list the files that the token passed
 * to init has to cover.
 */
#include "game/screens/home/arrival/supporters/HomeSupportUserNode.h"

#include "engine/text/Label.h"
#include "game/base/StringResource.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/widgets/shownName.h"
#include "game/userdata/friends/SupportedUser.h"

namespace korvan {

using engine::Label;

namespace {
// These must match the child tags in the layout file. NAME and FRIEND_LABEL count on from UNIT, so
// they are 4 and 5.
enum Tag { FRIEND_ICON = 1, UNIT = 3, NAME, FRIEND_LABEL, RANK = 11, DATE = 13 };
}

void HomeSupportUserNode::getRequiredAssets(AssetNames& files)
{
    UnitNode::getRequiredAssets(files);
    files.insert(Resources::getPath(Resources::Layout::StartingHelpInfo));
}

void HomeSupportUserNode::getRequiredContentAssets(AssetNames& files, const SupportedUser& user)
{
    if (user.getLeaderUnit())
        UnitNode::getRequiredContentAssets(files, user.getLeaderUnit());
}

bool HomeSupportUserNode::init(const AssetToken& token)
{
    node = addLayout(*this, token, Resources::Layout::StartingHelpInfo);
    setAnchorPoint({ 0.5f, 0.5f });

    unitNode = node->child(UNIT)->add(UnitNode::create(token));
    return true;
}

void HomeSupportUserNode::setSupportedUser(const SupportedUser& user)
{
    // A record may have no leader. The unit is then hidden, so that a reused row does not go on
    // showing the unit of the player before.
    unitNode->setVisible(user.getLeaderUnit() != nullptr);
    if (user.getLeaderUnit()) {
        unitNode->setUnit(user.getLeaderUnit());
        unitNode->setLevelLabelMode(UnitNode::LevelLabelMode::Level);
        unitNode->setOnLongPressed([](const auto& unit) { UnitStatusScene::showUnitStatus(unit, false, true); });
    }

    const std::string ago = LayoutLoader::getTimestampAgo(user.getLastAccessedAt());
    node->write(NAME, shownName(user.getName()));
    node->write(RANK, tableText("common_number", user.getLevel()));
    node->write(DATE, tableText("starting_Starting_Help_Info.13", ago));
    node->child(FRIEND_ICON)->setVisible(user.getFriend());
    node->child(FRIEND_LABEL)->setVisible(user.getFriend());
}

}
