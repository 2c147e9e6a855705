#include "game/screens/other/UserNameDialog.h"

#include "game/app/SceneBase.h"
#include "game/base/StringResource.h"
#include "game/base/StringUtil.h"
#include "game/base/callIfSet.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/net/GameServerRequest.h"
#include "game/net/KeywordsList.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/player/chosenNames.h"
#include "game/userdata/player/isTeaching.h"

namespace korvan {

using namespace engine;

namespace {

// By the guided taps that have led there.
enum LessonPage { CHOOSE_NAME = 3, SEND_NAME = 4, HAS_NAME = 5 };

constexpr float CONFIRMED_NAME_SIZE = 38;
constexpr Point CONFIRMED_NAME_PLACE(380, 175);

Ref<Label> createNameLabel(const std::string& name)
{
    auto label = Label::createWithTrueTypeFont(name, "Arial", CONFIRMED_NAME_SIZE);
    label->setColor(Color::BLACK);
    label->setOutline({ 255, 255, 255, 255 }, 1);
    return label;
}

}

void UserNameDialog::getRequiredAssets(AssetNames& files)
{
    InputDialog::getRequiredAssets(files);
    TutorialLayer::getRequiredAssets(files);
}

bool UserNameDialog::shouldStartTutorial()
{
    return isTeaching(TutorialType::SUPPORTER);
}

bool UserNameDialog::init(const AssetToken& assets)
{
    if (!InputDialog::init(assets))
        return false;
    if (shouldStartTutorial())
        setCancelable(false);
    return true;
}

void UserNameDialog::ask()
{
    askForName(UserData::getInstance()->getName(), LONGEST_USER_NAME);
}

void UserNameDialog::onChangeNameClicked()
{
    MenuSound::play(MenuSound::DECIDE01);
    const std::string name = getText();
    if (StringUtil::hasLineCode(name) || isBlankName(name))
        return showNote(tableText("dialog_modal25.not_input"));
    if (name == UserData::getInstance()->getName() && !shouldStartTutorial())
        return dismiss();
    if (isTooLong())
        return; // the note says so already

    hideNote();
    if (KeywordsList::getInstance()->CheckKeyword(name) == KeywordsList::NO_HIT)
        onOkKeywordFilter(name);
    else
        onInvalidKeywordFilter();
}

void UserNameDialog::onOkKeywordFilter(const std::string& name)
{
    auto request = std::make_shared<GameServerRequest>("user/name");
    request->addParam("name", name);
    // The lesson's last tap counts when the server has the name. A home that found it counted would end the lesson.
    if (shouldStartTutorial())
        UserData::getInstance()->setTutorialPage(SEND_NAME);
    const auto onRefusal = whileAlive(this, [this](bool) {
        if (shouldStartTutorial())
            editBoxEditingDidEnd(field);
    });
    LoadingLayer::send(request, whileAlive(this, [=, this](GameServerRequest&) { confirm(name); }),
        [=](GameServerRequest& failed) { failed.handleErrors(onRefusal); });
}

void UserNameDialog::onInvalidKeywordFilter()
{
    showNote(tableText("dialog_modal25.3"));
    startTutorial();
}

// The name stands under the text in a font that has whatever a player may type.
void UserNameDialog::confirm(const std::string& name)
{
    if (shouldStartTutorial())
        UserData::getInstance()->setTutorialPage(HAS_NAME);
    auto notice =
        CommonDialog::createNotice(token, tableText("dialog_modal25.confirm", ""), [self = Ref<UserNameDialog>(this)] {
            callIfSet(self->getCallback(Choice::Ok));
            if (auto* scene = SceneBase::getRunning(); scene && shouldStartTutorial())
                scene->startTutorial();
        });
    auto label = createNameLabel(name);
    label->setPosition(CONFIRMED_NAME_PLACE);
    notice->addContentNode(label);
    notice->show();
    dismiss();
}

// The lesson

void UserNameDialog::onEnter()
{
    InputDialog::onEnter();
    if (!shouldStartTutorial())
        return;
    button->setEnabled(false);
    startTutorial();
}

void UserNameDialog::startTutorial()
{
    if (!shouldStartTutorial() || !field)
        return;
    UserData::getInstance()->setTutorialPage(CHOOSE_NAME);
    pointAt(field, [this] { field->beginEditing(); });
}

void UserNameDialog::editBoxEditingDidEnd(EditBox*)
{
    if (!shouldStartTutorial())
        return;
    if (isBlankName(getText()) || isTooLong())
        return startTutorial();
    button->setEnabled(true);
    pointAt(button, [this] { onChangeNameClicked(); });
}

void UserNameDialog::pointAt(const Node* target, Callback onTap)
{
    auto pointer = TutorialLayer::create(UIUtil::getGlobalBoundingRect(target));
    pointer->setCallback(std::move(onTap));
    addChild(pointer, ZOrder::LOADING);
}

}
