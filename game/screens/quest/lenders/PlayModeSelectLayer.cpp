/*
 * Asks how a quest is to be ridden: alone or with others, and with others in a room or through the
 * lobby. A quest that allows both begins with the pair `modes`; otherwise the pair `rooms` comes
 * at once, and showsRooms tells which of the two is in use. A pair starts stacked at the centre
 * under its covers, slides apart, and slides together again before the next step runs. Slides,
 * pauses and the lesson hold `lock`, and while it is held neither a button nor the header's back
 * button does anything.
 */
#include "game/screens/quest/PlayModeSelectLayer.h"

#include "engine/actions/Actions.h"
#include "engine/scene/Director.h"
#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/master/quests/QuestMaster.h"
#include "game/screens/multiplayer/MultiplayMatchingScene.h"
#include "game/screens/multiplayer/MultiplayRoomSettingDialog.h"
#include "game/screens/quest/lenders/PlayModeSelectNode.h"
#include "game/screens/quest/pickedQuest.h"
#include "game/screens/quest/questRefusals.h"
#include "game/screens/shop/ShopStaminaRecoverConfirmDialog.h"
#include "game/screens/story/playStory.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { CENTRE = 2, SECOND_PLACE = 6, FIRST_PLACE };
enum Z { CONTENT_Z = 1, HEADER_Z = 6 };

constexpr float SLIDE_SECONDS = 0.25f;
constexpr float SLIDE_EASE = 3;
constexpr float PAUSE_SECONDS = 0.1f;
constexpr float LESSON_DELAY = 1;
constexpr char LESSON[] = "t_multi_03";

// Moving and uncovering take the same time, so a caller has to wait for SLIDE_SECONDS only once.
void slide(PlayModeSelectNode& button, Point to, int coverOpacity)
{
    button.runAction(actions::easeInOut(actions::moveTo(SLIDE_SECONDS, to), SLIDE_EASE));
    button.getNotDisplaySprite()->runAction(actions::fadeTo(SLIDE_SECONDS, coverOpacity));
}

}

void PlayModeSelectLayer::open(Node& opener, const QuestChoice& choice)
{
    // The choice is copied into the callback, so the caller's reference needn't last until the
    // token arrives.
    openScreen(
        &opener, filesOf<PlayModeSelectLayer>(), [choice](const AssetToken& token) { return create(token, choice); });
}

void PlayModeSelectLayer::getRequiredAssets(AssetNames& files)
{
    HeaderNode::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    PlayModeSelectNode::getRequiredAssets(files);
    MultiplayMatchingScene::getRequiredAssets(files);
    ShopStaminaRecoverConfirmDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::MultiIntro);
}

bool PlayModeSelectLayer::init(const AssetToken& granted, const QuestChoice& chosen)
{
    if (!ModalLayer::init())
        return false;
    token = granted;
    choice = chosen;
    buildHeader();
    buildButtons();
    return true;
}

void PlayModeSelectLayer::buildHeader()
{
    const auto header = HeaderNode::create(token);
    header->setCurrencyMode(HeaderNode::NONE);
    header->setHomeVisibility(false);
    header->setRefreshVisibility(false);
    header->setOnBackButtonClicked([this] {
        onBackButton();
        return true;
    });
    addChild(header, HEADER_Z);
}

void PlayModeSelectLayer::buildButtons()
{
    layout = addScreenLayout(*this, token, Resources::Layout::MultiIntro, CONTENT_Z);

    const auto add = [this](PlayModeSelectNode::Type type, void (PlayModeSelectLayer::*handler)()) {
        const auto button = PlayModeSelectNode::create(token, type, [this, handler] {
            // Asked at each tap and not when the button is made, so a button that is still enabled
            // stays without effect during a slide.
            if (!lock.isHeld())
                (this->*handler)();
        });
        button->setVisible(false);
        return layout->add(button, static_cast<int>(type));
    };
    using enum PlayModeSelectNode::Type;
    // Without single play `modes` is never filled, so nothing may open or close it then; show()
    // and onBackButton() see to that. The order within a pair counts: the first goes to
    // FIRST_PLACE, and rooms[0] is the button that the lesson points at.
    if (canRideAlone())
        modes = { add(SINGLE, &PlayModeSelectLayer::onSingleButton), add(MULTI, &PlayModeSelectLayer::onMultiButton) };
    rooms = { add(ROOM, &PlayModeSelectLayer::onRoomButton), add(LOBBY, &PlayModeSelectLayer::onLobbyButton) };
}

bool PlayModeSelectLayer::canRideAlone() const
{
    return choice.quest->getPlayType() == QuestMaster::PlayType::BOTH;
}

void PlayModeSelectLayer::show(Scene* scene)
{
    // The buttons were made invisible in init(), so the first pair is brought out only here, after
    // the layer itself is shown.
    ModalLayer::show(scene);
    if (canRideAlone())
        openAction(modes);
    else
        offerRooms();
}

void PlayModeSelectLayer::setEnabled(const Pair& pair, bool isEnabled)
{
    for (auto* button : pair)
        button->setEnable(isEnabled);
}

// Takes 0.35 seconds in all, 0.1 of pause and 0.25 of slide, before the buttons are enabled and
// `then` runs. `then` may be empty.
void PlayModeSelectLayer::openAction(const Pair& pair, Callback then)
{
    for (auto* button : pair) {
        button->setVisible(true);
        button->setPosition(layout->child(CENTRE)->getPosition());
        button->getNotDisplaySprite()->setOpacity(255);
    }
    // The hold is taken while the sequence is being built, not when its last step runs, so it
    // covers the pause and the slide as well.
    runAction(actions::sequence({
        actions::delay(PAUSE_SECONDS),
        actions::call([this, pair] {
            slide(*pair[0], layout->child(FIRST_PLACE)->getPosition(), 0);
            slide(*pair[1], layout->child(SECOND_PLACE)->getPosition(), 0);
        }),
        actions::delay(SLIDE_SECONDS),
        actions::call([pair, then, hold = lock.hold()] {
            setEnabled(pair, true);
            callIfSet(then);
        }),
    }));
}

// Unlike openAction() this calls `then` without asking whether it is set, so a caller has to pass
// one.
void PlayModeSelectLayer::closeAction(const Pair& pair, Callback then)
{
    for (auto* button : pair)
        slide(*button, layout->child(CENTRE)->getPosition(), 255);
    // `then` runs while this closure still has its hold. If it opens the other pair, that takes a
    // hold of its own, and no tap gets in between.
    runAction(actions::after(SLIDE_SECONDS, [pair, then, hold = lock.hold()] {
        for (auto* button : pair)
            button->setVisible(false);
        then();
    }));
}

void PlayModeSelectLayer::offerRooms()
{
    showsRooms = true;
    // The lesson has to wait for the end of the slide: openAction() enables the buttons there, and
    // the lesson disables them again.
    openAction(rooms, [this] {
        if (shouldStartTutorialRoomAndLobby())
            startTutorialRoomAndLobby();
    });
}

void PlayModeSelectLayer::onBackButton()
{
    if (lock.isHeld())
        return;
    // Worked out before the slide, because the callback clears showsRooms. From the rooms the way
    // back leads to the modes only if the quest has them; otherwise the layer closes.
    const bool returnsToModes = showsRooms && canRideAlone();
    closeAction(showsRooms ? rooms : modes, [this, returnsToModes] {
        showsRooms = false;
        if (returnsToModes)
            openAction(modes);
        else
            dismiss();
    });
}

void PlayModeSelectLayer::onSingleButton()
{
    chooseSupporter(*this, choice, true);
}

void PlayModeSelectLayer::onMultiButton()
{
    if (UserData::getInstance()->isMultiPlayTutorialQuestCleared())
        closeAction(modes, [this] { offerRooms(); });
    else
        offerMultiplayTutorial(token, goToMultiplayTutorial);
}

// Doesn't ask for the cleared tutorial quest as onLobbyButton() does, since the lesson for players
// who haven't cleared it ends in this very call. The decks are looked at only if the stamina
// suffices.
void PlayModeSelectLayer::onRoomButton()
{
    if (!checkStamina(token, choice.stamina) || !checkDecksAndBoxes(token))
        return;
    openAfterPause([this] { MultiplayRoomSettingDialog::open(choice); });
}

void PlayModeSelectLayer::onLobbyButton()
{
    if (!UserData::getInstance()->isMultiPlayTutorialQuestCleared())
        return offerMultiplayTutorial(token, goToMultiplayTutorial);
    if (!checkDecksAndBoxes(token))
        return;
    openAfterPause([this] { MultiplayMatchingScene::push({ .quest = choice, .playLobbyMusic = false }); });
}

void PlayModeSelectLayer::openAfterPause(Callback open)
{
    // Holding the lock through the pause keeps a second tap from opening the next screen twice.
    runAction(actions::after(PAUSE_SECONDS, [open, hold = lock.hold()] { open(); }));
}

bool PlayModeSelectLayer::shouldStartTutorialRoomAndLobby()
{
    const auto* player = UserData::getInstance();
    return player->isMultiPlayFeatureUnlocked() && !player->isMultiPlayTutorialQuestCleared();
}

// The player's first room. There is no way back out of the lesson but through it.
void PlayModeSelectLayer::startTutorialRoomAndLobby()
{
    setAndroidBackButtonEnabled(false);
    setEnabled(rooms, false);
    // The hold travels with this callback into the delayed action and on into the story, so the
    // buttons and the header's back button stay dead meanwhile.
    const auto onFinished = [this, hold = lock.hold()] { pointAtRoomButton(); };
    runAction(actions::after(
        LESSON_DELAY, [=, this] { playStory(*this, ZOrder::TOP, LESSON, { .onFinished = onFinished }); }));
}

void PlayModeSelectLayer::pointAtRoomButton()
{
    setEnabled(rooms, true);
    // The pointer is added to the scene and not to this layer, so it needs the rectangle in world
    // coordinates, and its callback has to check that the layer is still alive.
    const auto pointer = TutorialLayer::create(rooms[0]->getButtonRect());
    pointer->setCallback(whileAlive(this, [this] {
        // This mark isn't what ends the lessons: shouldStartTutorialRoomAndLobby() asks only for
        // the cleared tutorial quest.
        UserSettings::setReadMultiPlayTutorialNovel(LESSON);
        onRoomButton();
    }));
    runningScene()->addChild(pointer, ZOrder::MODAL);
}

}
