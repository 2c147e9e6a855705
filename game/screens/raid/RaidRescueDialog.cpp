#include "game/screens/raid/RaidRescueDialog.h"

#include "engine/controls/ControlSwitch.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/story/NovelLayer.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/raids/RaidDataObject.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

using Picture = Resources::Image;

enum Tag { MESSAGE = 7, FRIEND_SWITCH = 9, ALL_SWITCH = 13 };
enum Z { FRAME_Z = 1, SWITCH_Z = 2, STORY_Z = 2147483645, POINTER_Z };
constexpr float FINGER_SHIFT = -60;

}

void RaidRescueDialog::getRequiredAssets(AssetNames& names)
{
    AbsDialog::getRequiredAssets(names);
    CommonDialog::getRequiredAssets(names);
    addAssets(names, Resources::Layout::Modal80, Picture::ButtonSwitch01Frame, Picture::ButtonSwitch01Mask,
        Picture::ButtonSwitch01On, Picture::ButtonSwitch01Off, Picture::ButtonSwitchThumb);
    NovelLayer::getRequiredContentAssets(names, RaidDataObject::TutorialNovelIdRescueDialog);
}

bool RaidRescueDialog::init(const AssetToken& assetToken, bool asTutorial)
{
    isTutorial = asTutorial;
    isAllSwitchOn = UserSettings::getIsRaidRescueAll();
    isFriendSwitchOn = isTutorial || UserSettings::getIsRaidRescueFriend();
    if (!AbsDialog::init(assetToken))
        return false;

    setupButtons(DIALOG_TYPE_YES_NO);
    getYesLabel()->setString("OK");
    getNoLabel()->setString("キャンセル");
    getCancelButton()->setVisible(false);
    if (isTutorial)
        startTutorial();
    return true;
}

Ref<Node> RaidRescueDialog::setupContent(LayoutLoader* loader)
{
    auto content = loader->loadFromJson(token, Resources::Layout::Modal80);
    content->child<Label>(MESSAGE)->setString(tableText("dialog_send_raid_rescue"));
    addSwitch(*content->child(ALL_SWITCH), isAllSwitchOn);
    addSwitch(*content->child(FRIEND_SWITCH), isFriendSwitchOn);
    return content;
}

// An option that is on has its thumb at the left, which the control calls off.
void RaidRescueDialog::addSwitch(Node& holder, bool& option)
{
    const auto load = [this](Picture picture) { return Sprite::create(assetPath(token, picture)); };
    const auto frame = load(Picture::ButtonSwitch01Frame);
    const auto control = ControlSwitch::create({ .mask = load(Picture::ButtonSwitch01Mask),
        .on = load(Picture::ButtonSwitch01Off),
        .off = load(Picture::ButtonSwitch01On),
        .thumb = load(Picture::ButtonSwitchThumb) });
    if (!frame || !control)
        return;

    frame->setPosition(holder.getContentSize().center());
    holder.addChild(frame, FRAME_Z);
    control->setPosition(holder.getContentSize().center());
    control->setOn(!option);
    control->addHandler(ControlEvent::ValueChanged,
        [&option](Control& sender, ControlEvent) { option = !static_cast<ControlSwitch&>(sender).isOn(); });
    holder.addChild(control, SWITCH_Z);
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
    pointer->setCallback(whileAlive(this, [this] {
        MenuSound::play(MenuSound::DECIDE01);
        callIfSet(getCallback(Choice::Yes));
    }));
    addChild(pointer, POINTER_Z);
}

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
    LoadingLayer::send(request, [onSent = std::move(onSent)](GameServerRequest&) { callIfSet(onSent); });
}

void RaidRescueDialog::onYesClicked()
{
    UserSettings::setIsRaidRescueAll(isAllSwitchOn);
    if (!isTutorial)
        UserSettings::setIsRaidRescueFriend(isFriendSwitchOn);
    AbsDialog::onYesClicked();
}

}
