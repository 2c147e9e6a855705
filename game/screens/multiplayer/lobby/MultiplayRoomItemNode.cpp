/*
 * Builds one row of the lobby's list from what the relay tells of a room. After loading the
 * layout, init hides the optional marks, and the setters then show what the room's properties call
 * for. setQuest has to run before setDifficulty, because it creates the clipping node whose
 * stencil setDifficulty swaps. The leader is read from the properties at once, but the picture is
 * put in later through setUnitNode.
 */
#include "game/screens/multiplayer/lobby/MultiplayRoomItemNode.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ClippingNode.h"
#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/battle/room/RoomKeys.h"
#include "game/battle/room/events/peerValues.h"
#include "game/battle/room/lobby/lobbyProperties.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/rooms/RoomMessageMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/master/story/SectionMaster.h"
#include "game/ui/UIUtil.h"
#include "game/ui/centerIn.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;
using Key = RoomKeys;

namespace {

// Tags of the nodes in the layout. A name without a number follows the one before it, so HOST_NAME
// is 4, DIFFICULTY 10 and LONG_BOX 30; a name put in between shifts those behind it up to the next
// number.
enum Tag {
    MESSAGE = 1,
    ONE_RIDER,
    TWO_RIDERS,
    HOST_NAME,
    THREE_RIDERS,
    BADGE_1 = 7,
    BADGE_2 = 9,
    DIFFICULTY,
    BADGE_3 = 12,
    QUEST_NAME,
    STORY = 15,
    INVASION,
    ADVENT,
    SHORT_BOX,
    LEADER_LEVEL,
    LEADER = 21,
    BUTTON = 23,
    YELLOW,
    BLUE,
    WHITE,
    BONUS = 28,
    SPECIAL,
    LONG_BOX,
};

constexpr int QUEST_NAME_Z = 13;
constexpr float ONE_LINE = 1136;
constexpr float PRESSED_HEIGHT = 1.25f;
constexpr float PRESS_SECONDS = 0.1f;

// The enum brought in below hides the tags of the same name, so STORY and SPECIAL need their Tag::
// prefix here, while INVASION and ADVENT do not.
int getMarkOf(QuestMaster::CategoryType category)
{
    using enum QuestMaster::CategoryType;
    switch (category) {
    case STORY:
    case SIDE_STORY: return Tag::STORY;
    case TENSEI: return INVASION;
    case KOURIN_LOW:
    case KOURIN_HIGH:
    case KOURIN_OTHER: return ADVENT;
    case OTHER:
    case SPECIAL: break;
    }
    return Tag::SPECIAL;
}

// A main story names its section in short form, a side story in full. An unknown scenario leaves
// its part of the text empty, and categories without a case of their own show the quest's bare
// name.
std::string describe(const QuestMaster& quest, const std::string& scenarioId, const std::string& sectionId)
{
    using enum QuestMaster::CategoryType;
    const auto section = SectionMaster::get(sectionId);
    const auto tellStory = [&](const std::string& place) {
        const auto scenario = ScenarioMaster::get(scenarioId);
        return tableText(
            "multiplay_room_story_quest_name", scenario ? scenario->getName() : "", place, quest.getName());
    };
    switch (quest.getCategoryType()) {
    case STORY: return tellStory(section->getNameShort());
    case SIDE_STORY: return tellStory(section->getName());
    case SPECIAL: return tableText("multiplay_room_special_quest_name", section->getName(), quest.getName());
    default: return quest.getName();
    }
}

}

void MultiplayRoomItemNode::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::ListRoom);
}

bool MultiplayRoomItemNode::init(const AssetToken& token, const relay::RoomInfo& room)
{
    roomNo = room.name;
    unit = lobbyProperties::readLeader(room.properties);
    layout = addLayout(*this, token, Resources::Layout::ListRoom);
    hideMarks();
    listenToButton();

    // The mark needs both a bonus room and a bonus left to earn: with 3 of 3 used, a bonus room
    // looks like any other.
    const UserData* player = UserData::getInstance();
    const bool hasBonusLeft =
        player->getMultiQuestAssistBonusCurrentCount() < player->getMultiQuestAssistBonusMaxCount();
    setRoomMemberNum(room.playerCount);
    layout->write(HOST_NAME, peer::playerName(room.properties.getText(Key::pRoomMasterNameKey)));
    setQuest(room.properties);
    setDifficulty(room.properties.getInt(Key::pRoomDifficultyKey));
    setRoomMessage(room.properties.getText(Key::pRoomMessageIdKey));
    setBonusSprite(hasBonusLeft && room.properties.getBool(Key::pRoomIsAssistBonusKey));
    return true;
}

// setQuest, setDifficulty and setRoomMessage may return early and only switch marks on, so
// whatever they might show has to start hidden. The riders are missing here because
// setRoomMemberNum hides them itself.
void MultiplayRoomItemNode::hideMarks()
{
    layout->hideChildren({ BADGE_1, BADGE_2, BADGE_3, DIFFICULTY, LEADER_LEVEL, STORY, SPECIAL, INVASION, ADVENT,
        SHORT_BOX, BONUS, WHITE, BLUE, YELLOW, MESSAGE });
}

// The row stretches under the finger. What a tap does is for the list.
void MultiplayRoomItemNode::listenToButton()
{
    auto* button = layout->child<Button>(BUTTON);
    // The button's own zoom would change the same scale as the stretch below.
    button->setZoomOnTouchDown(false);
    const auto stretchTo = [button](float height) {
        return [button, height](Control&, ControlEvent) {
            // A finger that goes down and up within a tenth of a second would otherwise leave two
            // actions pulling at the height.
            button->stopAllActions();
            button->runAction(actions::scaleTo(PRESS_SECONDS, 1, height));
        };
    };
    // Sliding off the button and back onto it counts like lifting and pressing, so the row does
    // not stay stretched under a finger that has left.
    button->addHandler(ControlEvent::TouchDown | ControlEvent::DragEnter, stretchTo(PRESSED_HEIGHT));
    button->addHandler(
        ControlEvent::DragExit | ControlEvent::TouchUpInside | ControlEvent::TouchUpOutside | ControlEvent::TouchCancel,
        stretchTo(1));
}

void MultiplayRoomItemNode::setUnitNode(Ref<Node> thumbnail)
{
    centerIn(layout->child(LEADER), std::move(thumbnail));
}

// Hides all three pictures first, so that one remains. Any count but 2 or 3, even 0, shows the
// single rider.
void MultiplayRoomItemNode::setRoomMemberNum(int count)
{
    layout->hideChildren({ ONE_RIDER, TWO_RIDERS, THREE_RIDERS });
    layout->child(count == 2 ? TWO_RIDERS : count == 3 ? THREE_RIDERS : ONE_RIDER)->setVisible(true);
}

// The name stands on one line, which a box cuts off.
void MultiplayRoomItemNode::setQuest(const relay::Hashtable& room)
{
    // These references keep the label and the box alive while they have no parent between leaving
    // the layout and joining the clipping node.
    Ref<Label> label = layout->child<Label>(QUEST_NAME);
    const Ref<Node> box = layout->child(LONG_BOX);
    for (const Ref<Node>& moved : { Ref<Node>(label), box })
        moved->detachFromParent();
    // Wide enough to keep a long name from wrapping; the box then cuts off what sticks out.
    label->setMaxLineWidth(ONE_LINE);
    // The clipping node takes over the label's tag, so from here on the label is reached through
    // the local reference and not by QUEST_NAME.
    questName = layout->add(ClippingNode::create(box), QUEST_NAME_Z, QUEST_NAME);
    questName->addChild(label);

    const auto quest = QuestMaster::get(room.getText(Key::pRoomQuestKey));
    // A quest that the tables don't know gets neither a name nor a mark, but the clipping node is
    // already in place for setDifficulty.
    if (!quest)
        return;
    label->setString(describe(*quest, room.getText(Key::pRoomScenarioKey), room.getText(Key::pRoomSectionKey)));
    layout->child(getMarkOf(quest->getCategoryType()))->setVisible(true);
}

// Its badge leaves less room for the name.
void MultiplayRoomItemNode::setDifficulty(int difficulty)
{
    // Below 1 there is no badge, and the name keeps the long box.
    if (difficulty < 1)
        return;
    layout->setChildrenVisible({ BADGE_1, BADGE_2, BADGE_3, DIFFICULTY }, true);
    layout->write(DIFFICULTY, std::to_string(difficulty));
    const Ref<Node> box = layout->child(SHORT_BOX);
    box->detachFromParent();
    // hideMarks has hidden this box with the rest, and a stencil has to be drawn to let anything
    // through.
    box->setVisible(true);
    questName->setStencil(box);
}

void MultiplayRoomItemNode::setRoomMessage(const std::string& messageId)
{
    const auto message = RoomMessageMaster::get(messageId);
    if (!message)
        return;
    // Indexed by the message's image type, so the order must follow that of the types: 0 is white,
    // 1 blue, 2 yellow.
    constexpr int BALLOONS[] = { WHITE, BLUE, YELLOW };
    auto* label = layout->child<Label>(MESSAGE);
    label->setString(message->getRoomMessage());
    label->setColor(message->getImageType() == RoomMessageMaster::WHITE ? Color::BLACK : Color::WHITE);
    label->setVisible(true);
    layout->child(BALLOONS[message->getImageType()])->setVisible(true);
}

void MultiplayRoomItemNode::setBonusSprite(bool visible)
{
    Node* mark = layout->child(BONUS);
    mark->setVisible(visible);
    if (visible)
        UIUtil::runUpDown(mark);
}

}
