/*
 * Runs the main screen of the garage, where the bike in the middle of the carousel decides what
 * the name, the marks and the three part panels show. A reload takes the list from
 * BikeGarageManager, sets the carousel and then fills the panels; a turn of the carousel only
 * fills the panels. The manager's current bike is the state they share: showBike sets it, and the
 * button actions read it. The buttons and short taps on the parts do nothing while a dialog is
 * open or the carousel moves, so they act on the bike that the player sees at rest.
 */
#include "game/screens/garage/top/BikeGarageTopScene.h"

#include "game/app/ScreenFrame.h"
#include "game/app/renewAfterRefetches.h"
#include "game/base/StringResource.h"
#include "game/battle/hud/BikeDisplayNode.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/screens/garage/flow/GarageSort.h"
#include "game/screens/garage/flow/garageFrame.h"
#include "game/screens/garage/parts/BikePartsDetailDialog.h"
#include "game/screens/garage/top/BikeCarousel.h"
#include "game/screens/garage/top/BikeDismantleConfirmDialog.h"
#include "game/screens/garage/top/BikeNameChangeDialog.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/story/playStory.h"
#include "game/ui/ZOrder.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using Panel = BikePartsInfoAggregationNode;

namespace {

enum Tag {
    SORT_ICON = 6,
    SUB_PARTS_2 = 8,
    SORT_LABEL = 9,
    SUB_PARTS_1 = 10,
    MAIN_PARTS = 12,
    TOTAL_LEVEL = 13,
    NAME = 16,
    SORT = 17,
    RENAME = 19,
    DISMANTLE = 20,
    IN_DECK = 28,
    TOTAL_LEVEL_FRAME = 29,
    SKIN = 31,
};

constexpr ScreenFrame FRAME = garageFrame(Resources::Layout::GarageTop);
constexpr char TUTORIAL[] = "t_bike_garage_00";

bool isInDeck(const BikeBox& bike)
{
    // A bike counts as used if one deck has its id. With no deck box the answer is false.
    const auto box = UserData::getInstance()->getDeckBox();
    return box
        && std::ranges::any_of(box->getDecks(), [&](const Deck& deck) { return deck.getBikeBoxId() == bike.getId(); });
}

// Without moving it on the screen.
void handOver(Ref<Node> part, Node& newParent)
{
    // The place must be read while the part still has its old parent. For example, with unscaled
    // parents at (100, 0) and (50, 0), a part at (10, 20) stands at (110, 20) in the world and
    // gets (60, 20) under the new one. Taking the part as a Ref by value keeps it alive between
    // the two parents.
    const Point place = part->getParent()->convertToWorldSpace(part->getPosition());
    part->removeFromParent();
    part->setPosition(newParent.convertToNodeSpace(place));
    newParent.addChild(part, ZOrder::TOP);
}

}

void BikeGarageTopScene::getRequiredAssets(AssetNames& files)
{
    FRAME.addAssets(files);
    BikeDisplayNode::getRequiredAssets(files);
    Panel::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    for (const auto& skin : BikeSkinMaster::getAll()) // with those that the player has yet to win
        BikePartsThumbnailNode::getRequiredContentAssets(files, skin);
}

// Any of the skins may be chosen while it is open, and any part fitted. The first visit begins with a story.
void BikeGarageTopScene::getRequiredContentAssets(AssetNames& files)
{
    addOwnedSkinAssets(files);
    // The stock is listed for main parts or for sub parts, so it takes both passes to cover what
    // can be fitted.
    for (const bool isMain : { true, false }) {
        for (const auto& entry : garageLists::listStock(isMain))
            Panel::getRequiredContentAssets(files, entry.parts);
    }
    for (const auto& bike : UserData::getInstance()->getBikeBoxList())
        addBikeAssets(files, *bike);
    // The condition is the same as in playTutorial and has to stay so, or the story would start
    // without its files.
    if (!UserSettings::isReadBikeGarageTutorialNovel(TUTORIAL))
        NovelLayer::getRequiredContentAssets(files, TUTORIAL);
}

bool BikeGarageTopScene::init(const AssetToken& granted)
{
    if (!SceneBase::init(granted))
        return false;
    const auto [root, header] = buildEntranceFrame(FRAME, *this, token);
    layout = root;
    carousel = layout->add(BikeCarousel::create(token, *layout));
    carousel->isTurnable = [this] { return !isShowingDialog(); };
    carousel->onTurned = [this] { showBike(); };
    addButton(RENAME, &BikeGarageTopScene::rename);
    addButton(DISMANTLE, &BikeGarageTopScene::dismantle);
    addButton(SKIN, &BikeGarageTopScene::changeSkin);
    addButton(SORT, &BikeGarageTopScene::sort);
    sortLabel = layout->child<Label>(SORT_LABEL);
    // The tap handler and sortLabel are set up before this, while the three nodes can still be
    // found by tag in the layout. Later code reaches the label through the pointer.
    for (const int tag : { SORT, SORT_ICON, SORT_LABEL })
        handOver(layout->child(tag), *header);
    // A reload works on the carousel and sortLabel, so both callbacks are registered after these
    // exist.
    BikeGarageManager::getInstance()->setStateEndCallback(this, [this] { reload(); });
    renewAfterRefetches(*this, token, [this] { reload(); });
    return true;
}

// Puts the same checks in front of the four actions. As a tap without a current bike ends here,
// rename, dismantle and changeSkin use that bike without looking for null.
void BikeGarageTopScene::addButton(int tag, void (BikeGarageTopScene::*onTapped)())
{
    layout->onTap(tag, [=, this] {
        if (isShowingDialog() || carousel->isMoving() || !BikeGarageManager::getInstance()->getCurrentBikeBox())
            return;
        if (tag != SORT) // which is silent on all screens of the garage
            MenuSound::play(MenuSound::DECIDE01);
        (this->*onTapped)();
    });
}

void BikeGarageTopScene::onEnter()
{
    SceneBase::onEnter();
    reload();
    // The flag is cleared at the first entry, so coming back to the same scene reloads it but
    // doesn't try the story again.
    if (std::exchange(isFresh, false))
        playTutorial();
}

void BikeGarageTopScene::playTutorial()
{
    // The story is marked as read when it has finished, not when it starts. If it's cut short
    // before that, a new scene plays it again.
    if (!UserSettings::isReadBikeGarageTutorialNovel(TUTORIAL))
        playStory(*this, ZOrder::DIALOG, TUTORIAL,
            { .onFinished = [] { UserSettings::setReadBikeGarageTutorialNovel(TUTORIAL); } });
}

// The bike at hand stays in the middle; after one that is gone comes the one before it.
void BikeGarageTopScene::reload()
{
    BikeGarageManager* garage = BikeGarageManager::getInstance();
    garage->updateDeckBox();
    const auto& bikes = garage->getBikeBoxList();
    const auto current = garage->getCurrentBikeBox();
    // Bikes are compared by id and not by pointer, so the current one is found even if the list
    // holds another object for it. Without a current bike nothing matches.
    const auto found =
        std::ranges::find_if(bikes, [&](const auto& bike) { return current && bike->getId() == current->getId(); });
    // If the middle was at index 3 and that bike is gone, index 2 is shown. At index 0 the result
    // stays 0 instead of -1.
    const int before = std::max(carousel->getCenterIndex() - 1, 0);
    carousel->show(bikes, found == bikes.end() ? before : static_cast<int>(found - bikes.begin()));
    // Needed even when the same bike stays in the middle, because its name, parts or place in a
    // deck may have changed.
    showBike();
}

void BikeGarageTopScene::showBike()
{
    BikeGarageManager* garage = BikeGarageManager::getInstance();
    const auto& bikes = garage->getBikeBoxList();
    // The carousel's index is used on the manager's list, so both must hold the same bikes. That's
    // why reload calls show before it comes here.
    const auto bike = bikes.empty() ? nullptr : bikes[carousel->getCenterIndex()];
    garage->setCurrentBikeBox(bike);
    sortLabel->setString(garage->getBikeBoxSortLabel());
    // The holders are emptied before the return for a missing bike, so an empty garage keeps no
    // panels of the last one. It also stops panels from piling up with each turn.
    for (const int holder : { MAIN_PARTS, SUB_PARTS_1, SUB_PARTS_2 })
        layout->child(holder)->removeAllChildren();
    layout->write(NAME, bike ? bike->getName() : "");
    layout->child(IN_DECK)->setVisible(bike && isInDeck(*bike));
    // The total level appears only while the bikes are sorted by it.
    const bool showsTotal = bike && BIKE_SORT.getType() == GarageSort::TOTAL_LEVEL;
    layout->setChildrenVisible({ TOTAL_LEVEL, TOTAL_LEVEL_FRAME }, showsTotal);
    if (!bike)
        return;
    layout->write(TOTAL_LEVEL, tableText("common_number3", bike->getTotalPartsLevel()));
    showParts(*bike);
}

void BikeGarageTopScene::showParts(const BikeBox& bike)
{
    // The main part can't be exchanged, so a tap explains that, while a long press opens its
    // details.
    const auto mainPanel = Panel::create(token, bike.getBikeMainParts(), Panel::MAIN);
    mainPanel->setPressedCallback([this] { say("dialog_bike_main_parts_not_change"); });
    mainPanel->setLongPressedCallback([part = bike.getBikeMainParts()] { BikePartsDetailDialog::open(part); });
    addPanel(MAIN_PARTS, mainPanel);

    const auto& subParts = bike.getBikeSubPartsList();
    for (const auto slot : { Panel::SUB_1, Panel::SUB_2 }) {
        const size_t index = slot - Panel::SUB_1;
        const auto part = index < subParts.size() ? subParts[index] : nullptr;
        const auto panel = part ? Panel::create(token, part, slot) : Panel::createEmptySubParts(token, slot);
        // Sub parts are fitted in order. With none, the first slot has index 0 and 0 > 0 is false,
        // so it opens the selection; the second has 1 > 0 and asks for the first to be filled.
        // With one part, 1 > 1 is false and the second slot opens the selection too.
        const bool isFirstEmpty = index > subParts.size();
        panel->setPressedCallback([=, this] {
            if (isFirstEmpty)
                say("dialog_bike_sub_parts1_empty");
            else
                selectParts(slot);
        });
        // An empty slot has no details to open, so it gets no long press.
        if (part)
            panel->setLongPressedCallback([part] { BikePartsDetailDialog::open(part); });
        addPanel(slot == Panel::SUB_1 ? SUB_PARTS_1 : SUB_PARTS_2, panel);
    }
}

void BikeGarageTopScene::addPanel(int holder, Panel::Made panel)
{
    layout->child(holder)->addChild(std::move(panel));
}

void BikeGarageTopScene::selectParts(int slot)
{
    // The panels don't go through addButton, so the check is made again here.
    if (isShowingDialog() || carousel->isMoving())
        return;
    BikeGarageManager* garage = BikeGarageManager::getInstance();
    // The slot is stored before the scene opens, as the call that opens it doesn't carry the slot.
    garage->setCurrentSelectParts(
        slot == Panel::SUB_1 ? BikeGarageManager::SUB_PARTS_1 : BikeGarageManager::SUB_PARTS_2);
    garage->showBikePartsSelectScene();
}

void BikeGarageTopScene::say(const char* textKey)
{
    if (!isShowingDialog() && !carousel->isMoving())
        CommonDialog::create(token, tableText(textKey))->show();
}

void BikeGarageTopScene::rename()
{
    BikeNameChangeDialog::open(BikeGarageManager::getInstance()->getCurrentBikeBox());
}

// The last bike stays. Nothing is said of it: there is no other to compare it with.
void BikeGarageTopScene::dismantle()
{
    BikeGarageManager* garage = BikeGarageManager::getInstance();
    if (garage->getBikeBoxList().size() < 2)
        return;
    if (isInDeck(*garage->getCurrentBikeBox()))
        say("dialog_bike_organization_not_dismantle");
    else
        BikeDismantleConfirmDialog::open(garage->getCurrentBikeBox(), garage->getBikeBoxList().size());
}

void BikeGarageTopScene::changeSkin()
{
    BikeGarageManager* garage = BikeGarageManager::getInstance();
    const auto skin = garage->getCurrentBikeBox()->getBikeSkinMaster();
    // A bike may have no skin, in which case an empty id is passed on.
    garage->showBikeSkinSelectScene(skin ? skin->getId() : "", false);
}

void BikeGarageTopScene::sort()
{
    // The chosen value isn't needed here: reload reads the list again and finds the current bike
    // by its id, so that bike stays in the middle at its new index.
    BikeGarageManager::getInstance()->showBikeBoxSortDialog([this](const std::string&) { reload(); });
}

}
