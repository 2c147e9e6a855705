/*
 * Lets the player choose who may join a room, its message and the quest's difficulty, and then
 * opens it. Each arrow button goes through addStepper() to a step method, which moves an index and
 * calls an update method to rewrite the layout. The recruit button reads messageIndex and
 * levelIndex; message and privacy are saved as soon as they change, the difficulty only on
 * recruiting. A player who hasn't cleared the tutorial quest is led by a story and a pointer to
 * that button.
 */
#include "game/screens/multiplayer/MultiplayRoomSettingDialog.h"

#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/campaigns/SpecialRewardUnitMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/rooms/RoomMessageMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/multiplayer/MultiplayMatchingScene.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/story/playStory.h"
#include "game/ui/centerIn.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/ui/widgets/optionSwitch.h"
#include "game/userdata/UserData.h"
#include "game/userdata/quests/QuestDifficultyAchievement.h"
#include "game/userdata/quests/recallDifficulty.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using Image = Resources::Image;

namespace {

// Numbers of nodes in the layout. A name without a number follows the one before it, so
// NEXT_MESSAGE is 24, LEVEL is 43 and BARRED_TEXT is 46; inserting a name before one of these
// would shift it.
enum Tag {
    RECRUIT_TEXT = 14,
    RECRUIT = 16,
    MESSAGE = 20,
    LEVEL_DOWN = 23,
    NEXT_MESSAGE,
    MESSAGE_CAPTION = 41,
    RANGE = 42,
    LEVEL,
    LEVEL_UP = 45,
    BARRED_TEXT,
    BARRED = 48,
    PREVIOUS_MESSAGE = 38,
};

// These move down by LOWERED_BY when the quest has no difficulties and the lower part is empty.
constexpr int UPPER_HALF[] = { 3, 39, 36, MESSAGE_CAPTION, RANGE, MESSAGE, PREVIOUS_MESSAGE, NEXT_MESSAGE };
constexpr float LOWERED_BY = 100;
constexpr int BARRED_OPACITY = 64;
constexpr float REWARD_SCALE = 0.8f;
constexpr SwitchLook WHO_MAY_JOIN{ Image::ButtonSwitch03Close, Image::ButtonSwitch03Open, Image::ButtonSwitch03Mask,
    Image::ButtonSwitch03Frame };
constexpr char LESSON[] = "t_multi_04";

// Null if no master has this id, which the callers take to mean that there is no reward.
std::shared_ptr<Unit2> makeReward(const std::string& rewardId)
{
    const auto reward = getNamed<SpecialRewardUnitMaster>(rewardId);
    return reward ? std::make_shared<Unit2>(reward->getMasterId(), 1, 1, 0) : nullptr;
}

}

// The nodes of one reward's place: the marks come and go with it, unit holds the thumbnail and
// rate takes the text.
struct MultiplayRoomSettingDialog::RewardTags {
    std::initializer_list<int> marks;
    int unit;
    int rate;
};

// The lobby's scene, to which it leads, brings the dialog's own files along.
void MultiplayRoomSettingDialog::getRequiredAssets(AssetNames& files)
{
    MultiplayMatchingScene::getRequiredAssets(files);
}

void MultiplayRoomSettingDialog::getOwnAssets(AssetNames& files)
{
    // The lobby's scene calls this for its own list, so it must not ask that scene for files in
    // turn.
    AbsDialog::getRequiredAssets(files);
    UnitNode::getRequiredAssets(files);
    addSwitchAssets(files, WHO_MAY_JOIN);
    addAssets(files, Resources::Layout::Modal73);
    NovelLayer::getRequiredContentAssets(files, LESSON);
}

void MultiplayRoomSettingDialog::getRequiredContentAssets(AssetNames& files, const QuestChoice& chosen)
{
    const auto offered = chosen.quest->getQuestDifficultyMaster();
    // Takes in the rewards of all the difficulties, not just the current one, because the arrows
    // switch between them without loading again.
    for (int level : offered ? offered->getDifficultyList() : std::vector<int>()) {
        for (const auto& id : offered->getDifficultyDetailMasterByDifficulty(level)->getSpecialRewardUnitMasterIds()) {
            if (const auto unit = makeReward(id))
                UnitNode::getRequiredContentAssets(files, unit);
        }
    }
}

void MultiplayRoomSettingDialog::open(const QuestChoice& chosen)
{
    openScreen(filesOf<MultiplayRoomSettingDialog>(chosen), [chosen](const AssetToken& token) {
        const auto dialog = create(token, chosen);
        // Has to happen before the dialog is returned to be shown, since the lesson hooks into the
        // end of its appearance.
        if (!UserData::getInstance()->isMultiPlayTutorialQuestCleared())
            dialog->startMultiPlayRoomSettingTutorial();
        return dialog;
    });
}

bool MultiplayRoomSettingDialog::init(const AssetToken& granted, const QuestChoice& chosen)
{
    // setupContent() reads these three, so they must be in place before it runs.
    quest = chosen;
    messages = RoomMessageMaster::getAll();
    messageIndex = UserSettings::getMultiplayRoomMessageIndex();
    if (!AbsDialog::init(granted, DIALOG_TYPE_CLOSE_ONLY))
        return false;
    moveCloseButtonToCorner();
    return true;
}

Ref<Node> MultiplayRoomSettingDialog::setupContent(LayoutLoader*)
{
    const auto root = loadLayout(token, Resources::Layout::Modal73);
    layout = root;
    // The switch means friends only while the setting means public, hence a negation both in
    // reading and in saving.
    addSwitch(token, *layout->child(RANGE), WHO_MAY_JOIN, !UserSettings::isMultiplayRoomPublic(),
        [](bool isForFriends) { UserSettings::setIsMultiplayRoomPublic(!isForFriends); });
    addStepper(PREVIOUS_MESSAGE, -1, &MultiplayRoomSettingDialog::stepRoomMessage);
    addStepper(NEXT_MESSAGE, 1, &MultiplayRoomSettingDialog::stepRoomMessage);
    addStepper(LEVEL_DOWN, -1, &MultiplayRoomSettingDialog::stepDifficulty);
    addStepper(LEVEL_UP, 1, &MultiplayRoomSettingDialog::stepDifficulty);
    layout->onTap(RECRUIT, [this] { onRecruitPressed(); });
    layout->hideChildren({ 5, 7, 9, 11, 12, 13, 15, 17, 19, 25, 26, 27, 29, 31, 33 }); // the rewards
    // The default for a quest without difficulties. It has to precede setupDifficulty(), which may
    // bar the button again for the recalled level.
    enableRecruiting(true);
    updateRoomMessage();
    setupDifficulty();
    return root;
}

void MultiplayRoomSettingDialog::addStepper(int tag, int direction, void (MultiplayRoomSettingDialog::*step)(int))
{
    auto* button = layout->child<Button>(tag);
    // Quick taps in a row are wanted here, each for one step.
    button->enableDoubleTapPrevension(false);
    button->addTapHandler([=, this] {
        MenuSound::play(MenuSound::DECIDE01);
        (this->*step)(direction);
    });
}

// The message

void MultiplayRoomSettingDialog::stepRoomMessage(int direction)
{
    // May leave the range by one; updateRoomMessage() brings it back.
    messageIndex += direction;
    updateRoomMessage();
}

void MultiplayRoomSettingDialog::updateRoomMessage()
{
    const int count = static_cast<int>(messages.size());
    // The choice goes round: with five messages, -1 becomes 4 and 5 becomes 0. A saved index of 7,
    // from a time when the list was longer, becomes 0 as well.
    messageIndex = messageIndex < 0 ? count - 1 : messageIndex >= count ? 0 : messageIndex;
    UserSettings::setMultiplayRoomMessageIndex(messageIndex);
    // An empty list has nothing to index, so the text is left as it is.
    if (count > 0)
        layout->write(MESSAGE, messages[messageIndex]->getRoomMessage());
}

// The difficulty

void MultiplayRoomSettingDialog::setupDifficulty()
{
    levels = quest.quest->getQuestDifficultyMaster();
    // An empty list counts as no difficulties at all, so that a non-null levels promises at least
    // one entry to the methods below.
    if (levels && levels->getDifficultyList().empty())
        levels = nullptr;
    layout->setChildrenVisible({ 34, 40, LEVEL, LEVEL_DOWN, LEVEL_UP }, levels != nullptr);
    if (!levels) {
        for (int tag : UPPER_HALF)
            layout->child(tag)->setPositionY(layout->child(tag)->getPositionY() - LOWERED_BY);
        return;
    }

    const auto& offered = levels->getDifficultyList();
    const int level = recallDifficulty(quest.quest->getID(), offered);
    // Turns the level into its place in the list: of 1, 3 and 5, level 3 gives index 1. The
    // recalled level must be among those offered, as a miss would give the list's size.
    levelIndex = static_cast<int>(std::ranges::find(offered, level) - offered.begin());
    updateDifficulty();
}

void MultiplayRoomSettingDialog::stepDifficulty(int direction)
{
    // Stops at the ends instead of going round as the messages do: with three levels, a step up
    // from index 2 stays at 2.
    levelIndex = std::clamp(levelIndex + direction, 0, static_cast<int>(levels->getDifficultyList().size()) - 1);
    updateDifficulty();
}

void MultiplayRoomSettingDialog::updateDifficulty()
{
    const auto& offered = levels->getDifficultyList();
    // Each arrow is hidden at its own end of the list, and with a single level both are.
    layout->child(LEVEL_DOWN)->setVisible(levelIndex > 0);
    layout->child(LEVEL_UP)->setVisible(levelIndex + 1 < std::ssize(offered));
    layout->write(LEVEL, tableText("dialog_modal38.3", offered[levelIndex]));
    // A level the player may not play yet can still be looked at with its rewards, but recruiting
    // for it is barred.
    enableRecruiting(QuestDifficultyAchievement::mayPlay(quest.quest->getID(), *levels, offered[levelIndex]));
    updateRewards();
}

void MultiplayRoomSettingDialog::enableRecruiting(bool enable)
{
    layout->setChildrenVisible({ RECRUIT_TEXT, RECRUIT }, enable);
    layout->setChildrenVisible({ BARRED_TEXT, BARRED }, !enable);
    layout->child(BARRED)->setOpacity(enable ? 255 : BARRED_OPACITY);
}

// There is room for two.
void MultiplayRoomSettingDialog::updateRewards()
{
    // A single reward has a place of its own; two share another pair of places.
    static const RewardTags ONLY{ { 7, 9, 11 }, 12, 5 };
    static const RewardTags FIRST{ { 19, 25, 26 }, 13, 17 };
    static const RewardTags SECOND{ { 29, 31, 33 }, 15, 27 };

    const int level = levels->getDifficultyList()[levelIndex];
    const auto ids = levels->getDifficultyDetailMasterByDifficulty(level)->getSpecialRewardUnitMasterIds();
    // All three places are updated each time, which clears those that the previous level filled.
    // One id goes to ONLY and empties the others; of three ids, the first two are shown.
    updateReward(ONLY, ids.size() == 1 ? ids[0] : "");
    updateReward(FIRST, ids.size() >= 2 ? ids[0] : "");
    updateReward(SECOND, ids.size() >= 2 ? ids[1] : "");
}

void MultiplayRoomSettingDialog::updateReward(const RewardTags& tags, const std::string& rewardId)
{
    const auto unit = makeReward(rewardId);
    // Comes before the early return, so that a place without a reward is hidden too.
    layout->setChildrenVisible(tags.marks, unit != nullptr);
    layout->setChildrenVisible({ tags.unit, tags.rate }, unit != nullptr);
    if (!unit)
        return;
    const auto thumbnail = UnitNode::create(token);
    thumbnail->abilityLabelHidden = true;
    thumbnail->setUnit(unit);
    thumbnail->setScale(REWARD_SCALE);
    centerIn(layout->child(tags.unit), thumbnail);
    // The id has a master here, or there would be no unit. The whole-number division drops the
    // rest: 1250 is shown as 12.
    const int rate = SpecialRewardUnitMaster::get(rewardId)->getAvailableDropRate() / 100;
    layout->write(tags.rate, tableText("dialog_modal40.11", rate));
}

// The way on

void MultiplayRoomSettingDialog::onRecruitPressed()
{
    // Taps while the dialog is closing would otherwise open a second room.
    if (isDismissing)
        return;
    MenuSound::play(MenuSound::DECIDE01);
    // Saved before the room is opened, so that the choice is already on record for this quest when
    // the next screen starts.
    if (levels)
        UserSettings::setQuestDifficulty(quest.quest->getID(), levels->getDifficultyList()[levelIndex]);
    // Without messages the index points at nothing, so an empty id is passed on.
    MultiplayMatchingScene::openRoom(
        quest, messages.empty() ? "" : messages[messageIndex]->getId(), UserSettings::isMultiplayRoomPublic());
    dismiss();
}

Rect MultiplayRoomSettingDialog::getRecruitButtonRect() const
{
    return layout->child(RECRUIT)->getWorldBoundingBox();
}

// The way out of the lesson is through it.
void MultiplayRoomSettingDialog::startMultiPlayRoomSettingTutorial()
{
    setCancelable(false);
    const auto pointAtButton = [this] {
        const auto pointer = TutorialLayer::create(getRecruitButtonRect());
        pointer->setCallback(whileAlive(this, [this] {
            // Marked as read on the tap, not at the end of the story, so a lesson broken off
            // before the tap stays unread.
            UserSettings::setReadMultiPlayTutorialNovel(LESSON);
            tapRecruitButton();
        }));
        addChild(pointer, ZOrder::MODAL);
    };
    // The pointer waits for the dialog to finish appearing and then for the story, so the button
    // is measured where it comes to rest.
    setEndShowCallback([=, this] { playStory(*this, ZOrder::TOP, LESSON, { .onFinished = pointAtButton }); });
}

}
