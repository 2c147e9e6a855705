/*
 * Builds the card of one seat from a single layout, which holds the nodes for both an empty seat
 * and a rider; the overload of init decides which of them remain. Both overloads call build first,
 * which loads the layout, hides the notices and wires the deck buttons, and then show what their
 * case needs. The button callbacks are read at the moment of a press, so the owner can set them
 * after creation. The card also keeps the leader whose multi skill can be explained, for the room
 * layer to ask about on a touch.
 */
#include "game/screens/multiplayer/room/MultiplayRoomPlayerNode.h"

#include "engine/actions/Actions.h"
#include "engine/relay/Hashtable.h"
#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/battle/hud/BikeDisplayNode.h"
#include "game/battle/room/PhotonManager.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/units/ArtifactStatusScene.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/UIUtil.h"
#include "game/ui/centerIn.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/thumbnails/listenForPresses.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {

// Node tags of the deck layout, counted on from the last number given: ANYBODY_COMES is 2, READY
// 6, NAME 20, MULTI_SKILL 24 and LAST_DECK_LABEL 33.
enum Tag {
    HOST_WAITS = 1,
    ANYBODY_COMES,
    EMPTY_SEAT = 4,
    FRIENDS_COME,
    READY,
    BIKE = 10,
    INFO = 19,
    NAME,
    DECK_LABEL,
    DECK = 23,
    MULTI_SKILL,
    TAKEN_SEAT,
    RANK_TITLE = 28,
    RANK = 30,
    ORGANIZING = 32,
    LAST_DECK_LABEL,
    LAST_DECK = 35,
};

// Indexed by place in the party: the leader at place 0 goes to node 8, place 1 to node 14 and
// place 4 to node 11. showParty indexes both arrays by the player's lists without a bounds check,
// so neither may be shorter than its list.
constexpr int UNIT_TAGS[] = { 8, 14, 13, 12, 11 };
constexpr int ARTIFACT_TAGS[] = { 18, 17, 16 };
constexpr float BIKE_SCALE = 0.85f;
constexpr Point BIKE_ANCHOR{ -0.7f, -0.03f };
constexpr Color GREYED{ 140, 140, 140 };
constexpr const char* DOTS[] = { "", "・", "・・", "・・・" };
constexpr float DOT_SECONDS = 1;

}

void MultiplayRoomPlayerNode::getRequiredAssets(AssetNames& files)
{
    UnitNode::getRequiredAssets(files);
    ArtifactNode::getRequiredAssets(files);
    BikeDisplayNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::MultiRoomDeck4100);
}

void MultiplayRoomPlayerNode::build(const AssetToken& granted)
{
    token = granted;
    layout = addLayout(*this, token, Resources::Layout::MultiRoomDeck4100);
    layout->hideChildren({ HOST_WAITS, ANYBODY_COMES, FRIENDS_COME, READY, ORGANIZING });
    layout->onTap(DECK, [this] { callIfSet(onDeckPressed); });
    layout->onTap(LAST_DECK, [this] { callIfSet(onLatestQuestDeckPressed); });
}

// An empty seat

bool MultiplayRoomPlayerNode::init(const AssetToken& granted, bool isPublic)
{
    build(granted);
    layout->hideChildren({ TAKEN_SEAT, BIKE, NAME, RANK_TITLE, RANK, MULTI_SKILL, INFO });
    showDeckButtons(false);
    // Only the host is told whether friends or everybody can come. A guest gets one text for both
    // cases, whatever isPublic says.
    if (!PhotonManager::getInstance()->isRoomMaster())
        runWaitingText(ANYBODY_COMES, "multiplay_multi_room_deck.1.3");
    else if (isPublic)
        runWaitingText(ANYBODY_COMES, "multiplay_multi_room_deck.1.1");
    else {
        runWaitingText(HOST_WAITS, "multiplay_multi_room_deck.1.2");
        layout->child(FRIENDS_COME)->setVisible(true);
    }
    return true;
}

void MultiplayRoomPlayerNode::runWaitingText(int tag, const char* textKey)
{
    auto* label = layout->child<Label>(tag);
    label->setVisible(true);
    // One round takes five seconds: none, one, two and three dots stand for a second each, and the
    // extra delay after the loop holds the three dots for another second before the round starts
    // again.
    std::vector<Ref<Action>> steps;
    for (const char* dots : DOTS) {
        // The plain label pointer can be captured because the action runs on this very label. The
        // text is looked up anew at each step, with the dots as its argument.
        steps.push_back(actions::call([=] { label->setString(tableText(textKey, dots)); }));
        steps.push_back(actions::delay(DOT_SECONDS));
    }
    steps.push_back(actions::delay(DOT_SECONDS));
    label->runAction(actions::forever(actions::sequence(steps)));
}

// A rider

bool MultiplayRoomPlayerNode::init(const AssetToken& granted, const SeatedPlayer& player)
{
    build(granted);
    layout->hideChildren({ EMPTY_SEAT });
    layout->write(NAME, player.name);
    layout->write(RANK, std::to_string(player.level));
    layout->child(READY)->setVisible(player.isReady);
    layout->child(ORGANIZING)->setVisible(player.isOrganizing);
    showDeckButtons(player.canEditDeck);
    showMultiSkill(player.units[0]);
    showParty(player);
    showBike(player.bike);
    return true;
}

void MultiplayRoomPlayerNode::showBike(const std::shared_ptr<BikeSkinMaster>& skin)
{
    auto* bike = layout->child(BIKE)->add(BikeDisplayNode::create(token, skin));
    bike->setQavVisiblity(true, true, false, true);
    bike->setScale(BIKE_SCALE);
    bike->setAnchorPoint(BIKE_ANCHOR);
}

void MultiplayRoomPlayerNode::showParty(const SeatedPlayer& player)
{
    for (int place = 0; place < std::ssize(player.units); ++place) {
        // A place without a unit gets no thumbnail and keeps what the layout shows there; the
        // places after it do not move up.
        if (player.units[place])
            showUnit(player, place);
    }
    for (int slot = 0; slot < std::ssize(player.artifacts); ++slot) {
        const auto& artifact = player.artifacts[slot];
        if (!artifact)
            continue;
        const auto thumbnail = ArtifactNode::create(token);
        thumbnail->setArtifact(artifact);
        UIUtil::fixScaleToNode(layout->child(ARTIFACT_TAGS[slot]), thumbnail);
        // The artifact is captured by value, since player is only a reference and may be gone when
        // somebody presses.
        listenForPresses(*thumbnail, { .onHeld = [artifact] {
            MenuSound::play(MenuSound::DECIDE01);
            ArtifactStatusScene::show(artifact, false);
            return true;
        } });
    }
}

void MultiplayRoomPlayerNode::showUnit(const SeatedPlayer& player, int place)
{
    const auto thumbnail = UnitNode::create(token);
    thumbnail->setUnit(player.units[place]);
    Node* holder = layout->child(UNIT_TAGS[place]);
    // The leader is centred in its holder and carries the multi skill icon; the other units are
    // fitted to the size of theirs.
    if (place == 0) {
        thumbnail->setMultiSkillIconSpriteVisible();
        centerIn(holder, thumbnail);
    } else {
        UIUtil::fixScaleToNode(holder, thumbnail);
    }
    // Unlike the artifacts, units open their status only if the player's data permits it. The
    // handler copies the unit and the flag, so it does not depend on player either.
    if (player.canBeLookedAt)
        listenForPresses(*thumbnail, { .onHeld = [unit = player.units[place], isOther = player.isRemote] {
            UnitStatusScene::showUnitStatus(unit, false, isOther);
            return true;
        } });
}

Button* MultiplayRoomPlayerNode::getMultiSkillInfoButton() const
{
    return layout->child<Button>(INFO);
}

void MultiplayRoomPlayerNode::showMultiSkill(const std::shared_ptr<Unit2>& leader)
{
    // A missing leader, a missing master and a missing skill all end in the same state: no unit
    // kept, a substitute text and a grey button.
    const auto skill = leader && leader->getUnitMaster() ? leader->getUnitMaster()->getMultiSkillMaster() : nullptr;
    // The rule others rely on: if this is set, its master and its multi skill exist.
    multiSkillUnit = skill ? leader : nullptr;
    layout->write(MULTI_SKILL, skill ? skill->getName() : tableText("multiplay_not_exist_multi_skill"));
    // Disabling the button does not keep the window closed, because the room layer compares
    // touches with the button's area itself. The null multiSkillUnit does that.
    getMultiSkillInfoButton()->setEnabled(skill != nullptr);
    getMultiSkillInfoButton()->setColor(skill ? Color::WHITE : GREYED);
}

void MultiplayRoomPlayerNode::showDeckButtons(bool visible)
{
    layout->setChildrenVisible({ DECK, DECK_LABEL }, visible);
    // For false the quest is not looked up at all, as the condition stops at visible.
    layout->setChildrenVisible({ LAST_DECK, LAST_DECK_LABEL }, visible && latestQuestDeckEnabled());
}

// For invasions and the like, once the player knows the way.
bool MultiplayRoomPlayerNode::latestQuestDeckEnabled()
{
    const auto quest = QuestMaster::get(PhotonManager::getInstance()->getRoomOffer().getText(RoomKeys::pRoomQuestKey));
    // Compares by the order of the enum, so TENSEI and the categories with higher values count. A
    // new category's position in the enum decides whether it gets this button.
    return quest && quest->getCategoryType() >= QuestMaster::CategoryType::TENSEI
        && UserData::getInstance()->isQuestCleared(quest->getID());
}

}
