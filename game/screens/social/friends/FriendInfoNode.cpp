/*
 * Fills one row with a player's leader unit, name, level and last visit. The layout is built once
 * in init; a setter then writes one player into it, so the same row can be filled again for
 * another. setFriend goes through setFriendRequest and adds the favourite mark. setSortType reads
 * the unit that the setter has placed, so it has to come afterwards.
 */
#include "game/screens/social/friends/FriendInfoNode.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/unitbox/showSortedValue.h"
#include "game/ui/widgets/shownName.h"
#include "game/userdata/friends/Friend.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { UNIT = 1, NAME = 2, DAVOZI = 3, RANK = 6, LAST_VISIT = 10 };

constexpr auto MARK = Resources::Image::DAVOZI38;

}

void FriendInfoNode::getRequiredAssets(AssetNames& files)
{
    UnitNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::FriendInfoInfo, MARK);
}

void FriendInfoNode::getRequiredContentAssets(AssetNames& files, const Player& player)
{
    UnitNode::getRequiredContentAssets(files, player->getLeaderUnit());
}

bool FriendInfoNode::init(const AssetToken& granted)
{
    token = granted;
    root = addLayout(*this, token, Resources::Layout::FriendInfoInfo);

    const auto mark = AssetFileUtils::getSprite(token, Resources::getPath(MARK));
    Node* place = root->child(DAVOZI);
    // Half the size of the layout's node centres the mark in it. As a child of that node it is
    // shown and hidden along with it.
    mark->setPosition({ place->getContentSize().width / 2, place->getContentSize().height / 2 });
    place->addChild(mark);

    unitNode = root->child(UNIT)->add(UnitNode::create(token));
    unitNode->setOnLongPressed([](const auto& held) { UnitStatusScene::showUnitStatus(held, false, true); });
    return true;
}

void FriendInfoNode::updateToken(const AssetToken& newToken)
{
    token = newToken;
    unitNode->updateToken(newToken);
}

void FriendInfoNode::setFriend(const std::shared_ptr<Friend>& shown, bool isLinked)
{
    setFriendRequest(shown, isLinked);
    unitNode->setFavoriteSpriteVisibility(shown->isFavorite());
}

void FriendInfoNode::setFriendRequest(const Player& shown, bool isLinked)
{
    player = shown;
    unitNode->setUnit(player->getLeaderUnit());
    unitNode->setLevelLabelMode(UnitNode::LevelLabelMode::Level);
    root->child(DAVOZI)->setVisible(isLinked);
    root->write(NAME, shownName(player->getName()));
    root->write(RANK, tableText("common_number", player->getLevel()));
    root->write(LAST_VISIT, LayoutLoader::getTimestampAgo(player->getLastAccessedAt()));
}

void FriendInfoNode::setSortType(FriendBoxSortType type)
{
    // This may be empty, for an order that has no counterpart among units. Such an order falls
    // back to the level, just as rarity does.
    const auto ofUnit = toUnitBoxSortType(type);
    // Every picture shows the rarity by its frame already.
    const bool isShown = ofUnit && ofUnit != UnitBoxSortType::RARITY;
    showSortedValue(*unitNode, unitNode->getUnit(), isShown ? *ofUnit : UnitBoxSortType::LEVEL);
}

bool FriendInfoNode::containsPointInDavoziNode(Point location) const
{
    // A hidden mark never counts as hit, so a tap at its place is left to the row itself.
    const Node* mark = root->child(DAVOZI);
    return mark->isVisible() && UIUtil::containLocation(mark, location);
}

}
