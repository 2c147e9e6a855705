/*
 * Lets the player pick whose unit comes along, or nobody, and hands the choice to the confirm
 * screen. Opening a tab sets currentSlot and fetches `candidates` anew. Once their pictures are
 * ready, showChoice() filters and sorts a copy of them into `shown`, and relayout() turns that
 * into rows. The rows are kept by supporter and reused until the next tab clears them.
 */
#include "game/screens/quest/QuestSupporterLayer.h"

#include "engine/actions/Actions.h"
#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/flow/SceneManager.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/quest/QuestConfirmLayer.h"
#include "game/screens/quest/lenders/listSupporters.h"
#include "game/screens/quest/pickedQuest.h"
#include "game/screens/shop/ShopStaminaRecoverConfirmDialog.h"
#include "game/screens/social/FriendFilter.h"
#include "game/screens/social/FriendSort.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/layout/tabs.h"
#include "game/ui/menu/MenuListLayer.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/userdata/friends/rentalSlots.h"
#include "game/userdata/quests/QuestSupporter.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { SORT_LABEL = 4, FILTER_LABEL = 6, CONTROL = 8, LIST = 10, NO_ROWS = 24 };
enum Z { DARK_Z, CONTENT_Z, HEADER_Z };

constexpr float FADE_SECONDS = 0.2f;

// By slot.
constexpr TabTags TABS[] = {
    { 13, { 12 }, { 13 } },
    { 15, { 14 }, { 15 } },
    { 17, { 16 }, { 17 } },
    { 19, { 18 }, { 19 } },
    { 21, { 20 }, { 21 } },
    { 23, { 22 }, { 23 } },
};

// Calls back once the pictures of all units that these lend are there, so that the other tabs open at once.
void preparePictures(const QuestSupporterLayer::Supporters& supporters, std::function<void(AssetToken)> onReady)
{
    AssetNames files;
    // The token that comes back replaces the layer's own in listCandidates(), so it has to cover
    // the layer's files too and not just the pictures.
    QuestSupporterLayer::getRequiredAssets(files);
    for (const auto& each : supporters) {
        for (const RentalUnitType slot : RENTAL_SLOTS)
            UnitNode::getRequiredContentAssets(files, each->getRentalUnit(slot));
    }
    AssetFileUtils::prepareAssets(files, onReady);
}

}

// Waits twice before anything appears, first for the files and then for the check of the rental
// units. The opener may be gone by then, hence whileAlive() around the second step.
void QuestSupporterLayer::openOver(Node& opener, bool replacesIt, const QuestChoice& choice)
{
    const auto show = [=, &opener](const AssetToken& token) {
        // An opener can still be alive and yet have left the stage, and then nothing may open over
        // it.
        if (!opener.isOnStage())
            return;
        const auto screen = create(token, choice);
        // In place of the opener, the fade that init() has started is cut short at full darkness,
        // and the opener stays hidden until this screen is about to go.
        if (replacesIt) {
            // The opener was as dark.
            screen->darkLayer->stopAllActions();
            screen->darkLayer->setOpacity(DIMMED);
            opener.setVisible(false);
            screen->setOnWillDismissCallback(whileAlive(&opener, [&opener] { opener.setVisible(true); }));
        }
        screen->show();
    };
    openScreen(&opener, filesOf<QuestSupporterLayer>(), [=, &opener](const AssetToken& token) {
        SceneManager::getInstance()->checkRentalUnitData(whileAlive(&opener, [show, token] { show(token); }));
    });
}

void QuestSupporterLayer::open(Node& opener, const QuestChoice& choice)
{
    openOver(opener, false, choice);
}

void QuestSupporterLayer::openInPlaceOf(Node& opener, const QuestChoice& choice)
{
    openOver(opener, true, choice);
}

void QuestSupporterLayer::getRequiredAssets(AssetNames& files)
{
    ControlableFriendLayerBase::getRequiredAssets(files);
    HeaderNode::getRequiredAssets(files);
    MenuListLayer::getRequiredAssets(files);
    SupporterRow::getRequiredAssets(files);
    ShopStaminaRecoverConfirmDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::QuestHelpSelect);
}

bool QuestSupporterLayer::init(const AssetToken& granted, const QuestChoice& chosen)
{
    if (!ControlableFriendLayerBase::init(granted))
        return false;
    choice = chosen;
    setOpacity(0);
    // The dimming has a layer of its own, so that on the way out it can stay and fade while all
    // other children are already hidden.
    darkLayer = add(ColorLayer::create({ 0, 0, 0, 0 }), DARK_Z);
    darkLayer->runAction(actions::fadeTo(FADE_SECONDS, DIMMED));

    buildHeader();
    buildContent();
    // Has to follow buildContent(), which sets the root and the list that the next calls work on.
    // The first tab is the one of the quest's own slot.
    currentSlot = choice.quest->getRentalUnitType();
    markOpenTab(*root, TABS, currentSlot);
    listCandidates();
    return true;
}

void QuestSupporterLayer::buildHeader()
{
    const auto header = HeaderNode::create(token);
    header->setCurrencyMode(HeaderNode::NONE);
    header->setOnBackButtonClicked([this] {
        onBackButtonPressed();
        return true;
    });
    header->setOnHomeButtonClicked([this] { return goHomeFromMemories(*this); });
    addChild(header, HEADER_Z);
}

void QuestSupporterLayer::buildContent()
{
    root = addScreenLayout(*this, token, Resources::Layout::QuestHelpSelect, CONTENT_Z);
    // Hidden until relayout() knows whether there are rows, so the notice doesn't flash up while
    // pictures are loading.
    root->child(NO_ROWS)->setVisible(false);
    root->onTap(CONTROL, [this] { onControlPressed(); });
    setUpLabels(root->child<Label>(SORT_LABEL), root->child<Label>(FILTER_LABEL));
    root->addListener({ .onBegan = [this](const Touch& touch) { return touchTab(touch.location); } });
    buildList();
}

void QuestSupporterLayer::buildList()
{
    auto* scroll = childOf<FastScrollView>(root->child(LIST), 1);
    const auto menu = MenuListLayer::create(token);
    list = menu;
    list->setupScroll(scroll);
    list->setOnSelectedCallback([this](int, Node* row, Point) {
        // A row without a supporter is the one for riding alone.
        const auto& supporter = static_cast<SupporterRow*>(row)->getSupporter();
        if (supporter)
            onSupporterPressed(supporter);
        else
            onSkipSupporterPressed();
    });
    // Shows the unit that the supporter lends for the open tab. The row for riding alone has no
    // unit and answers false.
    list->setOnLongPressedCallback([this](int, Node* row) {
        const auto& supporter = static_cast<SupporterRow*>(row)->getSupporter();
        return supporter && UnitStatusScene::showUnitStatus(supporter->getRentalUnit(currentSlot), false, true);
    });
}

// True only if the touch opens another tab. Beside the tabs, or on the one that is open already,
// it answers false and the list stays as it is.
bool QuestSupporterLayer::touchTab(Point location)
{
    const auto touched = findTabAt(*root, TABS, location);
    if (!touched || RentalUnitType(*touched) == currentSlot)
        return false;
    onRentalElementPressed(RentalUnitType(*touched));
    return true;
}

void QuestSupporterLayer::onRentalElementPressed(RentalUnitType slot)
{
    MenuSound::play(MenuSound::DECIDE01);
    currentSlot = slot;
    markOpenTab(*root, TABS, currentSlot);
    listCandidates();
}

void QuestSupporterLayer::listCandidates()
{
    candidates = listSupporters(*choice.quest, currentSlot);
    // The row for riding alone is there if the quest permits it, or if no slot has anybody to lend
    // a unit. A tab that is empty while another slot has lenders gets the notice instead.
    // hasLenders() may have to go through all slots, so it is asked last, and only when this tab
    // is empty.
    canSkip = choice.quest->getFbsQuest().can_skip_supporter() || (candidates.empty() && !hasLenders(*choice.quest));
    preparePictures(candidates, whileAlive(this, [this](const AssetToken& granted) {
        token = granted;
        // The old rows were built with the former token and for the former slot, so none of them
        // may be reused.
        rows.clear();
        showChoice();
    }));
}

void QuestSupporterLayer::showChoice()
{
    // Works on a copy: a filter that is loosened later finds everybody again in `candidates`,
    // without a new list and a new draw of strangers.
    shown = candidates;
    FriendFilter::filter(shown, filterTypes, currentSlot, choice.quest, choice.scenario);
    FriendSort::sort(shown, currentSlot, sortType, isInReverse);
    relayout();
}

void QuestSupporterLayer::relayout()
{
    MenuListLayer::Nodes nodes;
    // The row for riding alone stands on top and isn't part of `shown`, so places in the list are
    // then one higher than those in `shown`. logChoice() reckons with that.
    if (canSkip)
        nodes.push_back(getRow(nullptr));
    for (const auto& supporter : shown)
        nodes.push_back(getRow(supporter));
    root->child(NO_ROWS)->setVisible(nodes.empty());
    list->setupList(std::move(nodes), true);
}

Ref<SupporterRow> QuestSupporterLayer::getRow(const std::shared_ptr<QuestSupporter>& supporter)
{
    // Null is a key like any other and stands for the row for riding alone. The bare pointers are
    // sound as keys because each row keeps its supporter alive, so no address can come up again
    // while it is in the map.
    auto& row = rows[supporter.get()];
    if (!row)
        row = SupporterRow::create(token, supporter, currentSlot, *choice.quest);
    // Also needed for a row that is reused, since the order may have changed since it was made.
    row->showSortedValue(sortType);
    return row;
}

void QuestSupporterLayer::onSupporterPressed(const std::shared_ptr<QuestSupporter>& supporter)
{
    MenuSound::play(MenuSound::DECIDE01);
    logChoice(*supporter);
    // The slot is noted in the supporter, which then goes on to the confirm screen inside
    // `choice`.
    supporter->setCurrentRentalUnitType(currentSlot);
    choice.supporter = supporter;
    QuestConfirmLayer::openInPlaceOf(this, choice);
}

void QuestSupporterLayer::onSkipSupporterPressed()
{
    MenuSound::play(MenuSound::DECIDE01);
    // `choice` is a member and may still hold somebody picked earlier.
    choice.supporter = nullptr;
    QuestConfirmLayer::openInPlaceOf(this, choice);
}

// The neighbours tell afterwards whether the finger had meant another row.
void QuestSupporterLayer::logChoice(const QuestSupporter& chosen) const
{
    const auto place = std::ranges::find(shown, &chosen, &std::shared_ptr<QuestSupporter>::get) - shown.begin();
    const auto unitAt = [this](long index) {
        // "0" stands for a missing neighbour, above the first supporter or below the last.
        return index >= 0 && index < std::ssize(shown) ? shown[index]->getRentalUnit(currentSlot)->getID() : "0";
    };
    // With the row for riding alone on top, the third supporter has place 2 and row 3; without it
    // both are 2. The order of the five values below is fixed: row, place, the unit above, the
    // chosen one, the one below.
    const long row = place + canSkip;
    auto* log = BikeLoggerManager::getInstance();
    for (const std::string& value :
        { std::to_string(row), std::to_string(place), unitAt(place - 1), unitAt(place), unitAt(place + 1) })
        log->appendTempBikeLogData(BikeLogTag::SUPPORTER_CHOSEN, value);
    log->pushTempBikeLogData(BikeLogTag::SUPPORTER_CHOSEN);
}

void QuestSupporterLayer::onBackButtonPressed()
{
    // Brings the opener back before the fade, so that it shows through as the darkness lifts. The
    // callback is taken off first, or dismiss() would run it a second time.
    const Callback showOpener = getOnWillDismissCallback();
    setOnWillDismissCallback({});
    callIfSet(showOpener);
    for (const auto& child : getChildren())
        child->setVisible(child == darkLayer);
    // The fade from init() may still be running and would work against this one.
    darkLayer->stopAllActions();
    darkLayer->runAction(actions::sequence({ actions::fadeTo(FADE_SECONDS, 0), actions::call([this] { dismiss(); }) }));
}

}
