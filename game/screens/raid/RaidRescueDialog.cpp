/*
 * Lets the player choose whom to call and sends the choice to the server. The two flags are loaded
 * before the base is initialised, so they are ready when setupContent binds the switches to them.
 * From then on the switches write straight into the flags, and getRescueTarget turns the pair into
 * one word when the request is made. The settings are stored only when Yes is clicked, so a
 * cancelled choice is forgotten. In a tutorial, a story runs first and a pointer then takes the
 * tap for Yes.
 */
#include "game/screens/raid/RaidRescueDialog.h"

#include "game/app/SceneBase.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/base/translated.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/story/NovelLayer.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/ui/widgets/optionSwitch.h"
#include "game/userdata/raids/RaidDataObject.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { MESSAGE = 7, FRIEND_SWITCH = 9, ALL_SWITCH = 13 };
// The pointer comes one above the story, so it isn't covered by it.
enum Z { STORY_Z = 2147483645, POINTER_Z };
constexpr float FINGER_SHIFT = -60;
constexpr int RAID_IS_OVER = 10650113;

}

void RaidRescueDialog::getRequiredAssets(AssetNames& names)
{
    AbsDialog::getRequiredAssets(names);
    CommonDialog::getRequiredAssets(names);
    addAssets(names, Resources::Layout::Modal80);
    addSwitchAssets(names);
    NovelLayer::getRequiredContentAssets(names, RaidDataObject::TutorialNovelIdRescueDialog);
}

bool RaidRescueDialog::init(const AssetToken& assetToken, bool asTutorial)
{
    isTutorial = asTutorial;
    isAllSwitchOn = UserSettings::getIsRaidRescueAll();
    // The tutorial starts with friends switched on, whatever the player has stored.
    isFriendSwitchOn = isTutorial || UserSettings::getIsRaidRescueFriend();
    if (!AbsDialog::init(assetToken, DIALOG_TYPE_YES_NO))
        return false;
    getYesLabel()->setString("OK");
    getNoLabel()->setString(translated("キャンセル"));
    disableCloseButton();
    if (isTutorial)
        startTutorial();
    return true;
}

Ref<Node> RaidRescueDialog::setupContent(LayoutLoader* loader)
{
    auto content = loader->loadFromJson(token, Resources::Layout::Modal80);
    content->write(MESSAGE, tableText("dialog_send_raid_rescue"));
    // The switch widget counts the other way round: a flag that is true is passed as false, and a
    // widget that reports true sets the flag to false. Both negations must stay together. The
    // closures keep pointers to this dialog's members, so they mustn't outlive it.
    for (auto [place, option] : { std::pair(ALL_SWITCH, &isAllSwitchOn), { FRIEND_SWITCH, &isFriendSwitchOn } })
        addSwitch(token, *content->child(place), OPTION_SWITCH, !*option, [=](bool isOn) { *option = !isOn; });
    return content;
}

void RaidRescueDialog::startTutorial()
{
    setAndroidBackButtonEnabled(false);
    const auto onStatus = whileAlive(this, [this](NovelLayer::StatusCommand status) {
        if (status == NovelLayer::FINISHED)
            pointAtYes();
    });
    const auto story = NovelLayer::create(token, RaidDataObject::TutorialNovelIdRescueDialog, onStatus, true);
    if (!story)
        return;
    addChild(story, STORY_Z);
    story->playNovel();
}

void RaidRescueDialog::pointAtYes()
{
    const auto pointer = TutorialLayer::create(UIUtil::getGlobalBoundingRect(getYesButton()));
    pointer->addFingerPoint(FINGER_SHIFT, 0);
    // This runs the opener's callback directly and not onYesClicked, so a tap on the pointer
    // stores no settings. It also has to play the sound itself.
    pointer->setCallback(whileAlive(this, [this] {
        MenuSound::play(MenuSound::DECIDE01);
        callIfSet(getCallback(Choice::Yes));
    }));
    addChild(pointer, POINTER_Z);
}

// The flag for all players, taken alone, leaves friends out: only that one gives "not_friend",
// only the other gives "friend", and it takes the two together for "both".
std::string RaidRescueDialog::getRescueTarget() const
{
    if (isAllSwitchOn)
        return isFriendSwitchOn ? "both" : "not_friend";
    return isFriendSwitchOn ? "friend" : "";
}

void RaidRescueDialog::sendRescueRequest(const std::string& raidId, Callback onSent)
{
    auto request = std::make_shared<GameServerRequest>("raid/rescue");
    request->addParam("raid_id", raidId);
    request->addParam("rescue_target", getRescueTarget());
    // This refusal leads home, which would lose a ride that isn't reported yet. Such a ride goes on to its own end.
    const auto onFailure = [](GameServerRequest& refused) {
        if (refused.hasError(RAID_IS_OVER) && !SceneBase::mayReturnToTitle())
            CommonDialog::createNotice(nullptr, tableText("api_raid_battle_limit_is_already_expired"))->show();
        else
            refused.handleErrors(nullptr);
    };
    // Neither handler holds the dialog, so the answer can be dealt with even if it has been
    // dismissed meanwhile.
    LoadingLayer::send(request, [onSent = std::move(onSent)](GameServerRequest&) { callIfSet(onSent); }, onFailure);
}

void RaidRescueDialog::onYesClicked()
{
    UserSettings::setIsRaidRescueAll(isAllSwitchOn);
    // In a tutorial this flag was forced on, and storing it would overwrite the player's own
    // choice. Storing comes before the base's handling, as the opener's callback dismisses the
    // dialog.
    if (!isTutorial)
        UserSettings::setIsRaidRescueFriend(isFriendSwitchOn);
    AbsDialog::onYesClicked();
}

}
