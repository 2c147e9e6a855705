/*
 * Sells units and materials together from two tabs, each with a box of its own. The choice spans
 * both boxes whichever tab is shown: getChosen feeds the sums, the warning and the confirmation,
 * and the two boxes share one limit through shareLimit. The sell button goes to the warning if
 * there are reasons to keep a unit, then to the confirmation and to sendRequest. A sale opens a
 * fresh scene on the same tab, while a refusal gives this one back to the player.
 */
#include "game/screens/units/UnitSellScene.h"

#include "game/app/ScreenFrame.h"
#include "game/app/openScreen.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/master/owned/reasonsToKeep.h"
#include "game/master/shops/rings/RingShopMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/voices/VoiceEngine.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/screens/units/reopenAfterSale.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/unitbox/followUnitCount.h"
#include "game/ui/units/UnitRareAndAbilityCheckDialog.h"
#include "game/ui/units/UnitSellOrEnhanceConfirmDialog.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {

// The currencies are left out, because init learns only at run time whether rings are paid and
// sets them in a copy.
constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0040, .layout = Resources::Layout::SellUnitSelect };

enum Tag { SORT_LABEL = 2, CAPACITY = 10, SELL = 16, CLEAR = 19, COINS = 23, RINGS = 33, UNUSED = 87 };

}

void UnitSellScene::getRequiredAssets(AssetNames& files)
{
    ControlableSceneBase::getRequiredAssets(files);
    UnitBoxControlLayer::getRequiredAssets(files);
    MaterialBoxControlLayer::getRequiredAssets(files);
    UnitRareAndAbilityCheckDialog::getRequiredAssets(files);
    UnitSellOrEnhanceConfirmDialog::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    LineMessageNode::getRequiredAssets(files);
    VoiceEngine::getRequiredContentAssets(files, VoiceEngine::START_SELL);
    VoiceEngine::getRequiredContentAssets(files, VoiceEngine::SHOW_COMPOSE);
    FRAME.addAssets(files);
}

void UnitSellScene::getRequiredContentAssets(AssetNames& files)
{
    UnitBoxControlLayer::getRequiredContentAssets(files, UserData::getInstance()->getUnitBox());
    MaterialBoxControlLayer::getRequiredContentAssets(files, UserData::getInstance()->getMaterialBox(false));
}

bool UnitSellScene::init(const AssetToken& assets)
{
    if (!ControlableSceneBase::init(assets))
        return false;

    // Has to be known before the frame is built, as it decides what the header shows. Later it
    // also picks the mode of the confirmation.
    paysRings = RingShopMaster::isRingOpen();
    ScreenFrame frame = FRAME;
    frame.currencies = paysRings ? HeaderNode::SC1_AND_RING : HeaderNode::SC1;
    layout = frame.build(*this, token).layout;
    layout->hideChildren({ UNUSED });
    followUnitCount(*layout->child<Label>(CAPACITY));
    layout->onTap(SELL, [this] { onSellPressed(); });
    layout->onTap(CLEAR, [this] { onClearPressed(); });
    setUpUnitSide(*layout,
        { .list = 12,
            .controlButton = 6,
            .filterLabel = 4,
            .activeTab = 39,
            .negativeTab = 40,
            .others = { 10, 11, 27, 28 },
            .activeBadge = 61,
            .negativeBadge = 51 },
        SORT_LABEL);
    setUpMaterialSide(*layout,
        { .list = 41,
            .controlButton = 86,
            .filterLabel = 84,
            .activeTab = 37,
            .negativeTab = 38,
            .others = { 88 },
            .activeBadge = 81,
            .negativeBadge = 71 });

    // The boxes come after the two sides, whose scroll views they are put into, and before all
    // that follows: updateLabels and shareLimit use both boxes without a check for null.
    addUnitBox();
    addMaterialBox();
    updateLabels();
    for (OwnedUnitGrid* list : std::initializer_list<OwnedUnitGrid*>{ units, stacks }) {
        // A renewed list may have lost some of its checks, so the limit is shared out anew and the
        // sums are written again, whichever of the two lists it was.
        list->setOnRenewed([this] {
            shareLimit(currentTab);
            updateLabels();
        });
    }
    tabSwitchedCallback = [this](Tab tab) { shareLimit(tab); };
    onSwitchTab(Tab::Units, false);
    contents = { layout };
    fadeContents = { units, stacks };
    setUpAnimation();
    return true;
}

void UnitSellScene::onEnter()
{
    ControlableSceneBase::onEnter();
    // A unit that was chosen may have been locked on its page.
    shareLimit(currentTab);
    updateLabels();
    // Clearing the flag while reading it keeps the voice to the first time this scene is entered.
    // onSold turns it off beforehand for the scene that follows a sale.
    if (std::exchange(playsEnterVoice, false))
        VoiceEngine::getInstance()->play(token, VoiceEngine::SHOW_COMPOSE);
}

void UnitSellScene::addUnitBox()
{
    units = UnitBoxControlLayer::create(token, unitSide.scrollView, UserData::getInstance()->getUnitBox());
    units->setShouldUpdateOnEnter(true);
    units->setCheckable(true);
    units->setGrayoutWithParty(true);
    units->setGrayoutWithFavorite(true);
    units->setOnUnitPressed([this](auto&&...) { updateLabels(); });
    units->setOnUnitLongPressed([](const auto& unit) { return UnitStatusScene::showUnitStatus(unit, true, false); });
    unitBoxControlable = units;
}

void UnitSellScene::addMaterialBox()
{
    stacks =
        MaterialBoxControlLayer::create(token, materialSide.scrollView, UserData::getInstance()->getMaterialBox(true));
    stacks->setShouldUpdateOnEnter(true);
    stacks->setCheckable(true);
    stacks->setGrayoutWithFavorite(true);
    stacks->setOnCountPressed([this](auto&&...) { updateLabels(); });
    stacks->setOnUnitLongPressed([](const auto& unit) { return UnitStatusScene::showUnitStatus(unit, true, false); });
    // Touches are off while the list scrolls by itself. The two callbacks belong together: without
    // the second one the scene would stay paused.
    stacks->setWillAutoScrollCallback([this] { setListenersPausedInSubtree(true); });
    stacks->setDidAutoScrollCallback([this] { setListenersPausedInSubtree(false); });
    materialBoxControlable = stacks;
}

void UnitSellScene::shareLimit(Tab shown)
{
    // The namespace is needed, since the plain name would find this method instead of the free
    // function for two boxes. Only the list on show is refreshed here; the other one gets its turn
    // through tabSwitchedCallback when its tab is opened.
    korvan::shareLimit(*units, *stacks);
    if (shown == Tab::Units)
        units->refresh();
    else
        stacks->refresh();
    updateBadgeVisible();
}

// Each entry of getChosen adds its price once, so the pieces of a stack count as often as they are
// listed there. Entries of 300 and 200 coins with 1 and 0 rings give 500 coins and 1 ring. The
// master is used unchecked, so each entry needs one.
UnitSellScene::Total UnitSellScene::calcTotal() const
{
    Total total;
    for (const auto& unit : getChosen()) {
        total.coins += unit->getPrice();
        total.rings += unit->getUnitMaster()->getRow().ring_price();
    }
    return total;
}

void UnitSellScene::updateLabels()
{
    const Total total = calcTotal();
    layout->write(COINS, CurrencyUtil::getFormatedSc1(total.coins));
    layout->write(RINGS, CurrencyUtil::getFormatedSc1(total.rings));
}

void UnitSellScene::onSellPressed()
{
    MenuSound::play(MenuSound::DECIDE01);
    stacks->resetCurrentIndex();
    // One copy of the choice serves all the tests below, so that the warning shows the very units
    // that were found worth keeping.
    const Units chosen = getChosen();
    if (chosen.empty())
        CommonDialog::create(token, tableText("dialog_error_zero_unit"))->show();
    else if (reasonsToKeep(chosen) != 0)
        warn(chosen);
    else
        openConfirmDialog();
}

void UnitSellScene::onClearPressed()
{
    MenuSound::play(MenuSound::CANCEL);
    stacks->resetCurrentIndex();
    clearChecks();
    updateLabels();
}

void UnitSellScene::warn(const Units& chosen)
{
    using Dialog = UnitRareAndAbilityCheckDialog;
    // The units are captured by value, because the dialog is made only after its files are loaded,
    // when the caller's list is gone.
    openScreen(this, filesOf<Dialog>(chosen), [=, this](const AssetToken& granted) {
        const auto dialog = Dialog::create(granted);
        dialog->setUnits(chosen);
        dialog->setMode(Dialog::SELL_WARNING);
        // A yes to the warning doesn't sell yet. It leads to the same confirmation that a harmless
        // choice gets at once.
        dialog->setYesCallback(dialog->dismissAfter([this] { openConfirmDialog(); }));
        return dialog;
    });
}

void UnitSellScene::openConfirmDialog()
{
    using Dialog = UnitSellOrEnhanceConfirmDialog;
    // getChosen is asked twice: for the files to load, and for the copy that the dialog will show
    // once they are there.
    openScreen(this, filesOf<Dialog>(getChosen()), [this, chosen = getChosen()](const AssetToken& granted) {
        const auto dialog = Dialog::create(granted);
        dialog->setUnits(chosen);
        // The voice takes the scene's token and not the dialog's, because getRequiredAssets of the
        // scene has loaded it.
        VoiceEngine::getInstance()->play(token, VoiceEngine::START_SELL);
        const Total total = calcTotal();
        dialog->setMode(paysRings ? Dialog::SELL_RING : Dialog::SELL, total.coins, total.rings);
        dialog->setYesCallback(dialog->dismissAfter([this] { sendRequest(); }));
        return dialog;
    });
}

// Units go out one by one under their own ids, materials by kind and number: five pieces checked
// in one stack become a single object with the quantity 5. Either list may be empty, but
// onSellPressed lets no sale begin with both empty.
void UnitSellScene::sendRequest()
{
    std::vector<std::string> unitIds;
    for (const auto& unit : units->getCheckedUnits())
        unitIds.push_back(unit->getID());
    std::vector<JsonPtr> pieces;
    for (const auto& [unit, quantity] : stacks->getCheckedUnits())
        pieces.push_back(json::object({ { "unit_master_id", unit->getUnitMasterId() }, { "quantity", quantity } }));

    auto request = std::make_shared<GameServerRequest>("sell");
    request->addParam("sell_unit_ids", unitIds);
    request->addParam("sell_materials", pieces);
    LoadingLayer::send(request, whileAlive(this, [this](GameServerRequest&) { onSold(); }),
        whileAlive(this, [this](GameServerRequest& failed) { onRefused(failed); }));
    setListenersPausedInSubtree(true);
}

void UnitSellScene::onSold()
{
    clearChecks();
    // The tab is copied, since the callback works on the fresh scene and must not reach back into
    // this one. The voice has to be turned off before the fresh scene is entered, as onEnter reads
    // the flag.
    reopenAfterSale<UnitSellScene>(*this, token, [tab = currentTab](UnitSellScene& fresh) {
        fresh.setPlayEnterVoice(false);
        fresh.onSwitchTab(tab, false);
    });
}

void UnitSellScene::onRefused(GameServerRequest& request)
{
    // Touches were paused when the request was sent, and this is where they come back. It waits
    // until the errors are handled, so that nothing is pressed in the meantime. The checks are
    // left as they were.
    request.handleErrors(whileAlive(this, [this](bool) {
        setListenersPausedInSubtree(false);
        updateLabels();
    }));
}

// Both boxes are cleared whichever tab is shown, since the sums and the request take in the hidden
// one too.
void UnitSellScene::clearChecks()
{
    units->clearCheck();
    stacks->clearCheck();
}

}
