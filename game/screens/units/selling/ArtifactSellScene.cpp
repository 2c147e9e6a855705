/*
 * Lets the player check artifacts in a box, shows what they bring and sells them after a
 * confirmation. The box holds the choice, and labels, dialog and request each read it anew, so
 * whatever changes the checks has to call updateLabels. The sell button leads through
 * openConfirmDialog to sendRequest. A sale replaces the scene with a fresh one at the same scroll
 * position, while a refusal keeps this scene and its checks.
 */
#include "game/screens/units/ArtifactSellScene.h"

#include "game/app/ScreenFrame.h"
#include "game/app/openScreen.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/Json.h"
#include "game/base/StringResource.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/voices/VoiceEngine.h"
#include "game/screens/units/reopenAfterSale.h"
#include "game/screens/units/selling/ArtifactSellConfirmDialog.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/scroll/ScrollMemory.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

using namespace engine;

namespace {

constexpr ScreenFrame FRAME{
    .title = Resources::Image::HeaderLabel0160,
    .layout = Resources::Layout::SellUnitSelect,
    .currencies = HeaderNode::SC1_AND_RING,
};

enum Tag {
    SORT_LABEL = 4,
    SORT_BUTTON = 6,
    INSTRUCTION = 7,
    COUNT = 10,
    LIST = 12,
    SELL = 16,
    CLEAR = 19,
    GOLD = 23,
    RINGS = 33,
    MATERIAL_LIST = 41,
    FIRST_BADGE = 42,
    LAST_BADGE = 81,
};

}

void ArtifactSellScene::getRequiredAssets(AssetNames& files)
{
    ArtifactSceneBase::getRequiredAssets(files);
    FRAME.addAssets(files);
    CommonDialog::getRequiredAssets(files);
    LineMessageNode::getRequiredAssets(files);
}

void ArtifactSellScene::getRequiredContentAssets(AssetNames& files)
{
    ArtifactSceneBase::getRequiredContentAssets(files);
    // Both voices are played with the scene's own token, START_SELL too, although it sounds as the
    // dialog opens. So they are loaded here and not with the dialog.
    VoiceEngine::getRequiredContentAssets(files, VoiceEngine::START_SELL);
    VoiceEngine::getRequiredContentAssets(files, VoiceEngine::SHOW_COMPOSE);
}

bool ArtifactSellScene::init(const AssetToken& assets)
{
    if (!ArtifactSceneBase::init(assets))
        return false;
    auto [root, header] = FRAME.build(*this, token);
    layout = root;
    layout->hideChildren({ 37, 38, 39, 40, 84, 86, 87, 88, MATERIAL_LIST }); // what belongs to units and material
    // Both ends count: the nodes 42 to 81 are hidden, forty in all.
    for (int tag = FIRST_BADGE; tag <= LAST_BADGE; ++tag)
        layout->child(tag)->setVisible(false);
    layout->write(INSTRUCTION, tableText("unit_sell_Sell_UnitSelect.7.artifact"));

    // The box has to exist before updateLabels runs below, as calcSale asks it for the checked
    // artifacts.
    addArtifactBox(*layout, { .list = LIST, .sortButton = SORT_BUTTON, .sortLabel = SORT_LABEL, .countLabel = COUNT });
    artifactBox->setOnPressed([this](Node* cell) { onArtifactPressed(cell); });
    artifactBox->setOnLongPressed(getDetailsOpener());
    // Checked artifacts count as disabled here, and so does everything once the box is full.
    // onArtifactPressed asks only canBeSold, so that a checked artifact can still be unchecked.
    artifactBox->setEnableFunc([this](const Item& artifact) {
        return canBeSold(artifact) && !artifactBox->isChecked(artifact) && !artifactBox->isFull();
    });

    layout->onTap(SELL, [this] { onSellPressed(); });
    layout->onTap(CLEAR, [this] { onClearPressed(); });
    updateLabels();

    contents.push_back(root);
    fadeContents.emplace_back(artifactBox);
    setUpAnimation();
    return true;
}

void ArtifactSellScene::onEnter()
{
    ArtifactSceneBase::onEnter();
    // The flag is cleared as it is read, so coming back to this scene from another page doesn't
    // repeat the voice.
    if (std::exchange(playEnterVoice, false))
        VoiceEngine::getInstance()->play(token, VoiceEngine::SHOW_COMPOSE);
}

bool ArtifactSellScene::canBeSold(const Item& artifact) const
{
    return !artifact->getFavorite() && !artifactBox->getUsedArtifactIds().contains(artifact->getID());
}

void ArtifactSellScene::onRenewed()
{
    // The loop runs over a copy, because uncheck changes the list that getChecked gives. An
    // artifact may have become a favorite or come into use since it was checked, and then it must
    // leave the sale.
    for (const Item& artifact : ArtifactBoxLayer::Items(artifactBox->getChecked())) {
        if (!canBeSold(artifact))
            artifactBox->uncheck(artifact);
    }
    updateLabels();
}

void ArtifactSellScene::onArtifactPressed(Node* cell)
{
    const Item artifact = static_cast<ArtifactNode*>(cell)->getArtifact();
    if (!canBeSold(artifact))
        return;
    // The sound depends on the state after the toggle: DECIDE01 if the artifact is checked now,
    // CANCEL if it no longer is. When toggleCheck returns false, there is no sound.
    if (artifactBox->toggleCheck(artifact))
        MenuSound::play(artifactBox->isChecked(artifact) ? MenuSound::DECIDE01 : MenuSound::CANCEL);
    updateLabels();
}

void ArtifactSellScene::updateLabels()
{
    const ArtifactSale sale = calcSale();
    layout->write(GOLD, CurrencyUtil::getFormatedSc1(sale.price));
    layout->write(RINGS, CurrencyUtil::getFormatedSc1(sale.ringPrice));
}

// Sums over the checked artifacts: prices of 100 and 250 give 350, and the ring prices are added
// up apart. An artifact without a master adds nothing to the sums but stays in the list, and so in
// the sale. With nothing checked both sums are 0.
ArtifactSale ArtifactSellScene::calcSale() const
{
    ArtifactSale sale{ artifactBox->getChecked() };
    for (const Item& artifact : sale.artifacts) {
        if (const auto& kind = artifact->getArtifactMaster()) {
            sale.price += kind->getPrice();
            sale.ringPrice += kind->getRingPrice();
        }
    }
    return sale;
}

void ArtifactSellScene::onSellPressed()
{
    MenuSound::play(MenuSound::DECIDE01);
    if (artifactBox->getChecked().empty())
        CommonDialog::create(token, tableText("dialog_error_zero_artifact"))->show();
    else
        openConfirmDialog();
}

void ArtifactSellScene::onClearPressed()
{
    MenuSound::play(MenuSound::CANCEL);
    artifactBox->clearChecked();
    updateLabels();
}

void ArtifactSellScene::openConfirmDialog()
{
    const AssetNames files = filesOf<ArtifactSellConfirmDialog>(artifactBox->getChecked());
    // The dialog is made only when its files are there, so the sale is calculated inside the
    // callback. If another dialog is showing by then, for instance after a second tap on the
    // button, none is made.
    openScreen(this, files, [this](const AssetToken& dialogToken) -> Ref<AbsDialog> {
        if (isShowingDialog())
            return nullptr;
        VoiceEngine::getInstance()->play(token, VoiceEngine::START_SELL);
        auto dialog = ArtifactSellConfirmDialog::create(dialogToken, calcSale());
        dialog->setYesCallback(dialog->dismissAfter([this] { sendRequest(); }));
        return dialog;
    });
}

void ArtifactSellScene::sendRequest()
{
    auto ids = json::array();
    for (const Item& artifact : artifactBox->getChecked())
        json::append(ids, artifact->getID());
    auto request = std::make_shared<GameServerRequest>("sell/artifact");
    request->addParam("sell_artifact_ids", ids);

    // Touches are paused before the request goes out, so that the checks stay as they were sent
    // until the answer comes.
    setListenersPausedInSubtree(true);
    auto onSold = [this](GameServerRequest&) {
        artifactBox->clearChecked();
        float place = 0;
        ScrollMemory(place).keep(*artifactBox->getScroll());
        // The scroll position is captured by value, because this function has returned by the time
        // the fresh scene is ready. The lambda is mutable as ScrollMemory works on the number
        // itself.
        reopenAfterSale<ArtifactSellScene>(*this, token, [place](ArtifactSellScene& fresh) mutable {
            fresh.setPlayEnterVoice(false);
            ScrollMemory(place).restore(*fresh.artifactBox->getScroll());
        });
    };
    // The scene stays usable after a refusal: touches come back once the errors have been handled,
    // and the checks are kept for another try.
    auto onRefused = [this](GameServerRequest& refused) {
        refused.handleErrors(whileAlive(this, [this](bool) {
            setListenersPausedInSubtree(false);
            updateLabels();
        }));
    };
    LoadingLayer::send(request, whileAlive(this, onSold), whileAlive(this, onRefused));
}

}
