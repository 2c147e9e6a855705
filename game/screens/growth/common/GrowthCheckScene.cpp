/*
 * Shows the materials and the price, and leads from the start button through the checks, the
 * request and the show to the subclass's result screen. `init` fills the costs, builds the nodes
 * from them and listens for touches and for new player data. After a tap, `findObstacle`, then the
 * question about rare materials, then `onMaterialsAgreed` have their say; `send` and `playShow`
 * are there for the subclass to go on with. The lock ties it together: questions, request and show
 * hold it, and the start button, the long presses and the leaving on new data all ask it first.
 */
#include "game/screens/growth/common/GrowthCheckScene.h"

#include "engine/actions/Actions.h"
#include "game/assets/assetPath.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/owned/addUsedUnits.h"
#include "game/master/owned/reasonsToKeep.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/voices/VoiceEngine.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/Press.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/dialogs/askToAgree.h"
#include "game/ui/followRefetches.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/units/showMaterial.h"
#include "game/ui/widgets/UIBackgroundNode.h"

namespace korvan {

using namespace engine;

namespace {
constexpr auto BACKGROUND = Resources::Background::Bg0051;
constexpr float FADE_SECONDS = 0.5f;
// These run from 1 to 3, so the show, added at `EvolveShow::Z` (9), covers the header as well.
enum Level { BACKGROUND_Z = 1, LAYOUT_Z, HEADER_Z };
}

void GrowthCheckScene::getRequiredAssets(AssetNames& files)
{
    // The dialogs and the show are created later with this screen's own token, so their files have
    // to be collected here too.
    UIBackgroundNode::getRequiredAssets(files);
    HeaderNode::getRequiredAssets(files);
    UnitNode::getRequiredAssets(files);
    EvolveShow::getRequiredAssets(files);
    UnitSellOrEnhanceConfirmDialog::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    VoiceEngine::getRequiredContentAssets(files, VoiceEngine::START_EVOLVE);
    addAssets(files, BACKGROUND);
}

void GrowthCheckScene::getMaterialAssets(AssetNames& files, const std::vector<std::string>& kinds)
{
    for (const std::string& kind : kinds) {
        // A thumbnail needs a unit even for a kind of which the player has none, so one is made
        // from the kind alone.
        const Unit unit = makeDisplayUnit(kind);
        UnitNode::getRequiredContentAssets(files, unit);
        // The master can be null; then only the thumbnail's own files are asked for.
        if (const auto known = unit->getUnitMaster())
            files.insert(known->getImagePath());
    }
}

bool GrowthCheckScene::init(const AssetToken& granted, const Look& look, Costs toPay)
{
    if (!SceneBase::init(granted))
        return false;
    // Must come before `addFrame` and `showMaterials`: the first writes the price from the costs,
    // the second reads kinds, materials and counts.
    costs = std::move(toPay);
    addFrame(look);
    showMaterials(look);
    listenForLongPresses();
    contents = { node };
    setUpAnimation();
    followRefetches(*this, [this] {
        // While the lock is held the news is only noted, so that the screen isn't popped from
        // under a request or the show. After a failed request, `send` makes up for it.
        isOutdated = true;
        if (!lock.isHeld())
            leaveIfOutdated();
    });
    return true;
}

// The list below knows what the player has now.
void GrowthCheckScene::leaveIfOutdated()
{
    if (isOutdated)
        Director::getInstance().popScene();
}

void GrowthCheckScene::addFrame(const Look& look)
{
    bgNode = addBackdrop(*this, token, BACKGROUND, BACKGROUND_Z);

    node = addScreenLayout(*this, token, look.layout, LAYOUT_Z);

    headerNode = add(HeaderNode::create(token), HEADER_Z);
    headerNode->setTitleImage(look.title);
    headerNode->setCurrencyMode(HeaderNode::SC1);
    headerNode->setOnBackButtonClicked([this] { return lock.isHeld() || isShowingDialog(); });

    okButton = node->child<Button>(look.startTag);
    okButton->addTapHandler([this] { onStartPressed(); });
    node->write(look.priceTag, CurrencyUtil::getFormatedSc1(costs.coins));
}

void GrowthCheckScene::showMaterials(const Look& look)
{
    // Goes over the slots, not the kinds, so that each slot gets a thumbnail. With three kinds,
    // slots 0 to 2 are filled, and 3 and 4 keep an empty one. `costs.materials` is read at the
    // same index without a check, so it needs an entry, if only null, for each kind.
    for (size_t index = 0; index < look.materialTags.size(); ++index) {
        const auto thumbnail = UnitNode::create(token);
        node->child(look.materialTags[index])->addChild(thumbnail);
        materialNodes.push_back(thumbnail);
        if (index >= costs.kinds.size())
            continue;
        const std::string& kind = costs.kinds[index];
        const Unit& unit = costs.materials[index];
        showMaterial(*thumbnail, unit ? unit : makeDisplayUnit(kind), costs.countOwned(kind), unit != nullptr);
        const auto stack = MaterialUnit::get(kind);
        thumbnail->setFavoriteSpriteVisibility(stack && stack->getFavorite());
    }
}

// A finger that rests on a unit opens its page.

void GrowthCheckScene::listenForLongPresses()
{
    // Shared by the four handlers, which outlive this call.
    const auto press = std::make_shared<Press>(*this);
    const auto endPress = [press](const Touch&) { press->end(); };
    addListener({
        .onBegan =
            [this, press](const Touch& touch) {
                // No unit is looked for while the lock is held or a dialog is open, so no page can
                // open over them.
                const Unit unit = lock.isHeld() || isShowingDialog() ? nullptr : getLongPressedUnit(touch.location);
                if (unit) {
                    press->begin([this, unit] {
                        showDetails(unit);
                        return true;
                    });
                }
                return unit != nullptr;
            },
        .onMoved = [press](const Touch& touch) { press->move(touch); },
        .onEnded = endPress,
        .onCancelled = endPress,
    });
}

GrowthCheckScene::Unit GrowthCheckScene::getLongPressedUnit(Point location) const
{
    for (UnitNode* thumbnail : materialNodes) {
        // The layout's slot is measured, not the thumbnail in it. A hit on an empty slot ends the
        // search too, and `findUnitAt` isn't asked.
        if (thumbnail->getParent()->getWorldBoundingBox().contains(location))
            return thumbnail->getUnit();
    }
    return findUnitAt(location);
}

void GrowthCheckScene::showDetails(const Unit& shown) const
{
    UnitStatusScene::showAnyUnit(shown);
}

// From the start button to the show

void GrowthCheckScene::onStartPressed()
{
    if (lock.isHeld())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    // The obstacle comes first: the materials may hold nulls where a kind is lacking, and
    // `findObstacle` has to report that before they are looked at or sent.
    if (const char* obstacle = findObstacle()) {
        const auto dialog = CommonDialog::create(token, tableText(obstacle));
        // `hold` takes the lock at once and returns the function that frees it, so the start
        // button works again when the dialog has gone.
        dialog->setDismissedCallback(lock.hold());
        dialog->show();
    } else if (reasonsToKeep(costs.materials) & IS_RARE) {
        // Only the rare bit counts here; materials with just other reasons to keep them go on
        // without a question.
        const auto dialog = UnitSellOrEnhanceConfirmDialog::create(token);
        dialog->setUnits(costs.materials);
        dialog->setMode(getRareQuestion(), costs.coins);
        ask(dialog, [this] { onMaterialsAgreed(); });
    } else {
        onMaterialsAgreed();
    }
}

void GrowthCheckScene::ask(const Ref<AbsDialog>& dialog, std::function<void()> onAgreed)
{
    // The hold is taken before the question shows. Only a refusal calls the function that frees
    // it.
    askToAgree(*dialog, std::move(onAgreed), lock.hold());
}

void GrowthCheckScene::send(const std::shared_ptr<GameServerRequest>& request)
{
    // Turned on again here only if the request fails; after a success the show follows.
    setAndroidBackKeyEnabled(false);
    request->addParam("sc1", costs.coins);
    addUsedUnits(*request, costs.materials);
    LoadingLayer::send(request, whileAlive(this, [this](GameServerRequest&) { playShow(); }),
        whileAlive(this, [this, free = lock.hold()](GameServerRequest& failed) {
            setAndroidBackKeyEnabled(true);
            free();
            // Comes after the lock is freed and the errors are handled: data that arrived during
            // the request was only noted, and now the screen can go.
            failed.handleErrors(whileAlive(this, [this](bool) { leaveIfOutdated(); }));
        }));
}

void GrowthCheckScene::playShow()
{
    VoiceEngine::getInstance()->play(token, VoiceEngine::START_EVOLVE);
    headerNode->fadeOut();
    // Without this the layout's children would keep their own opacity and stay visible while it
    // fades.
    node->setCascadeOpacityEnabled(true);
    node->runAction(actions::fadeOut(FADE_SECONDS));
    bgNode->getHeaderSprite()->runAction(actions::fadeOut(FADE_SECONDS));
    // The callback carries a hold on the lock, which keeps the start button and the long presses
    // dead during the show.
    addChild(make<EvolveShow>(token, getCast(), [this, hold = lock.hold()] { goToResult(); }), EvolveShow::Z);
}

}
