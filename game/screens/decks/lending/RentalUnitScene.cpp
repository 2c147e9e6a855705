/*
 * Shows the units that the player lends, slot by slot, and sends a change to the server when the
 * player leaves. A press on a slot opens RentalUnitSelectScene, which stores its choice on the
 * device and calls noteChange; on the return onEnter draws the slots anew. Back and home go
 * through saveAndThen, which sends if a change is noted. saveLeftChange sends a noted change
 * without leaving any screen. The note is shared by the static methods and outlives the scene.
 */
#include "game/screens/decks/RentalUnitScene.h"

#include "game/app/ScreenFrame.h"
#include "game/app/openScreen.h"
#include "game/app/renewAfterRefetches.h"
#include "game/app/web/WebViewLayer.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/decks/lending/RentalUnitSelectScene.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/thumbnails/listenForPresses.h"
#include "game/userdata/UnsavedChange.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/RentalUnit.h"
#include "game/userdata/friends/rentalSlots.h"

namespace korvan {

using namespace engine;

namespace {

constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0240, .layout = Resources::Layout::SupportSelect };

// FIRST_SLOT is 2, and the slots follow it in the order of RentalUnitType: the type with the value
// 3 is child 5.
enum Tag { HELP = 1, FIRST_SLOT };
enum SlotTag { SKILL_LEVEL = 4, LEVEL = 6, EMPTY = 15, THUMBNAIL = 17 };
constexpr int ELEMENT_MARKS[] = { 13, 12, 11, 10, 9, 14 }; // by slot

// Made at the first use and never destroyed, so it can be used until the program ends.
UnsavedChange<RentalUnit>& change()
{
    static auto* change = new UnsavedChange<RentalUnit>;
    return *change;
}

// Reads the lent units at the moment of the call, so call it when sending. If there are none, the
// parameter is an empty object.
std::shared_ptr<GameServerRequest> describeSave()
{
    const auto lent = UserData::getInstance()->getRentalUnit();
    auto request = std::make_shared<GameServerRequest>("rental_unit");
    request->addParam("rental_unit", lent ? lent->toJson() : json::object());
    return request;
}

}

void RentalUnitScene::getRequiredAssets(AssetNames& files)
{
    FRAME.addAssets(files);
    UnitNode::getRequiredAssets(files);
    WebViewLayer::getRequiredAssets(files);
    addAssets(files, Resources::Layout::SupportParts);
}

void RentalUnitScene::getRequiredContentAssets(AssetNames& files)
{
    for (const auto& unit : UserData::getInstance()->getUnitBox())
        UnitNode::getRequiredContentAssets(files, unit);
}

bool RentalUnitScene::init(const AssetToken& granted)
{
    if (!SceneBase::init(granted))
        return false;
    const auto [root, header] = FRAME.build(*this, token);
    layout = root;
    header->setOnBackButtonClicked([this] {
        goBack();
        return true;
    });
    header->setOnHomeButtonClicked([this] {
        if (!isBusy)
            saveAndThen([] { HomeScene::returnToHome(); });
        return true;
    });
    root->onTap(HELP, [this] {
        MenuSound::play(MenuSound::DECIDE01);
        WebViewLayer::showPage(token, WebViewLayer::RENTAL_UNIT_HELP);
    });
    for (const RentalUnitType type : RENTAL_SLOTS)
        addSlot(type);
    contents = { root };
    setUpAnimation();
    renewAfterRefetches(*this, token, [this] { showLentUnits(); });
    return true;
}

// A long press belongs to the thumbnail and a short one to the slot. Both end with a lift, so
// isLongPress tells the slot which one it was.
void RentalUnitScene::addSlot(RentalUnitType type)
{
    listenForPresses(*layout->child(FIRST_SLOT + static_cast<int>(type)),
        {
            .isListening =
                [this] {
                    // Clears the mark of an earlier long press, which would otherwise swallow this
                    // one.
                    isLongPress = false;
                    return !isBusy && !isShowingDialog();
                },
            .onLiftedInside =
                [this, type] {
                    if (!isLongPress)
                        openSelection(type);
                },
        });
}

void RentalUnitScene::onEnter()
{
    SceneBase::onEnter();
    // openSelection has set this. Without the reset the slots, back and home would stay dead after
    // the return.
    isBusy = false;
    showLentUnits();
}

void RentalUnitScene::showLentUnits()
{
    for (const RentalUnitType type : RENTAL_SLOTS)
        showLentUnit(type);
}

void RentalUnitScene::showLentUnit(RentalUnitType type)
{
    const auto lent = UserData::getInstance()->getRentalUnit();
    const auto unit = lent ? lent->getRentalUnit(type) : nullptr;
    const auto parts = loadLayout(token, Resources::Layout::SupportParts);
    // Of the marks just the slot's own stays visible: for the type with the value 2 that is child
    // 11.
    for (const RentalUnitType other : RENTAL_SLOTS)
        parts->child(ELEMENT_MARKS[static_cast<int>(other)])->setVisible(other == type);

    const auto thumbnail = UnitNode::create(token);
    thumbnail->setUnit(unit);
    thumbnail->setOnLongPressed([this](const auto& held) {
        // Takes the result of showUnitStatus, so if that is false, the lift still opens the
        // selection. The same goes for an empty slot, where nothing is held.
        if (held && !isBusy)
            isLongPress = UnitStatusScene::showUnitStatus(held, true, false);
    });
    parts->child(THUMBNAIL)->addChild(thumbnail);
    const bool hasSkill = unit && unit->getUnitMaster()->getSkillMaster();
    parts->write(LEVEL, unit ? std::to_string(unit->getLevel()) : "");
    parts->write(SKILL_LEVEL, hasSkill ? std::to_string(unit->getSkillLevel()) : "");
    // An empty slot keeps the text that the layout has here.
    if (unit)
        parts->write(EMPTY, "");

    Node* slot = layout->child(FIRST_SLOT + static_cast<int>(type));
    // This runs at every entry and after refetches, so the old parts must go or they would pile
    // up.
    slot->removeAllChildren();
    slot->addChild(parts);
}

void RentalUnitScene::openSelection(RentalUnitType type)
{
    // Set before the animation, so that a second press during it can't open a second screen.
    isBusy = true;
    MenuSound::play(MenuSound::DECIDE01);
    playPushAnimation([type] { openScreen<RentalUnitSelectScene>(type); });
}

void RentalUnitScene::onAndroidBackKeyPressed()
{
    if (isShowingDialog())
        return SceneBase::onAndroidBackKeyPressed();
    if (!isBackKeyAllowed() || isBusy)
        return;
    playBackKeySound();
    goBack();
}

void RentalUnitScene::goBack()
{
    if (!isBusy)
        saveAndThen([] { Director::getInstance().popScene(); });
}

void RentalUnitScene::noteChange()
{
    change().note();
}

// Without a noted change it leaves at once and sends nothing.
void RentalUnitScene::saveAndThen(Callback leave)
{
    if (!change())
        return leave();

    // The note is dropped when the answer comes, not when the request goes out, so until then the
    // change still counts as unsaved. If the scene that runs now is gone by then, whileAlive keeps
    // leave from running.
    LoadingLayer::send(describeSave(), whileAlive(runningScene(), [leave](GameServerRequest&) {
        change().forget();
        leave();
    }));
}

void RentalUnitScene::saveLeftChange()
{
    // A save that is under way must not be sent twice.
    if (!change() || change().isBeingSaved())
        return;
    // Has to come before describeSave, which reads the lent units as they are at that moment.
    change().restore();
    HttpClient::getInstance()->send(
        describeSave(), [finish = change().finishSave()](GameServerRequest&) { finish(); }, {});
}

}
