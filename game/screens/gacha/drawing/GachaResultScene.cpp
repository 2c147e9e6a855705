/*
 * Shows the items of a draw as thumbnails in the slots of a layout. init() builds the page,
 * setEnvelopes() then fills it, and OK hands over to the next scene's parameters, which must be
 * set before the button is pressed. OK and the long presses share isOkEnabled, so the first OK
 * ends both.
 */
#include "game/screens/gacha/drawing/GachaResultScene.h"

#include "game/assets/assetPath.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/gacha/GachaNextSceneParameters.h"
#include "game/screens/units/ArtifactStatusScene.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/setSideBySide.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/widgets/UIBackgroundNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/gacha/Envelope.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

using namespace engine;

namespace {

constexpr int OK = 19;
// Tags in the order of filling: the first item goes to tag 15, the eleventh to tag 5.
constexpr int SLOTS[] = { 15, 14, 13, 12, 11, 10, 9, 8, 7, 6, 5 };
constexpr size_t SLOTS_IN_ROWS = 10; // the last lies beside them

}

void GachaResultScene::getRequiredAssets(AssetNames& files)
{
    UIBackgroundNode::getRequiredAssets(files);
    UnitNode::getRequiredAssets(files);
    ArtifactNode::getRequiredAssets(files);
    GachaNextSceneParameters::getRequiredAssets(files);
    addAssets(files, Resources::Background::Bg0061B, Resources::Layout::LotteryResult);
}

void GachaResultScene::getRequiredContentAssets(AssetNames& files, const Items& items)
{
    for (const auto& item : items) {
        if (const auto unit = item->getUnit())
            UnitNode::getRequiredContentAssets(files, unit);
        if (const auto artifact = item->getArtifact())
            ArtifactNode::getRequiredContentAssets(files, artifact);
    }
}

bool GachaResultScene::init(const AssetToken& granted)
{
    if (!SceneBase::init(granted))
        return false;
    setAndroidBackKeyEnabled(false);

    addBackdrop(*this, token, Resources::Background::Bg0061B)->setHeaderVisible(false);

    layout = addScreenLayout(*this, token, Resources::Layout::LotteryResult);
    layout->onTap(OK, [this] { onOkPressed(); });
    return true;
}

void GachaResultScene::setEnvelopes(const Items& items)
{
    // Item and slot share an index, so layOutSlots() must return at least as many slots as there
    // are items. It may return more.
    const std::vector<Node*> slots = layOutSlots(items.size());
    for (size_t place = 0; place < items.size(); ++place)
        showItem(*items[place], *slots[place]);
}

// Those of the layout, whose room more items share.
std::vector<Node*> GachaResultScene::layOutSlots(size_t count)
{
    std::vector<Node*> slots;
    for (const int tag : SLOTS)
        slots.push_back(layout->child(tag));
    // Up to 11 items the slots stay where the layout has them, and those left over remain empty.
    if (count <= slots.size())
        return slots;

    // For 12 items one slot is added, as large as the first, and the 12 are arranged by the ten
    // that lie in rows. rows is a copy taken before slots grows, so it holds just slots of the
    // layout.
    const std::vector<Node*> rows(slots.begin(), slots.begin() + SLOTS_IN_ROWS);
    while (slots.size() < count) {
        const auto slot = Node::create();
        slot->setContentSize(slots.front()->getContentSize());
        layout->addChild(slot);
        slots.push_back(slot);
    }
    setSideBySide(slots, rows);
    return slots;
}

// The page shows the item as it is in the box now; only a stack of material stands for itself.
void GachaResultScene::showItem(const Envelope& item, Node& slot)
{
    if (const auto unit = item.getUnit()) {
        const auto thumbnail = UnitNode::create(token);
        thumbnail->setUnit(unit);
        thumbnail->setNewSpriteVisibility(item.getNew());
        thumbnail->setMultiSkillIconSpriteVisible();
        thumbnail->setOnLongPressed([this](const UnitNode::Unit& pressed) {
            const bool isStacked = pressed->isMaterialUnit();
            // After OK no page opens, as the scene may still be there with the reward message over
            // it.
            if (isOkEnabled)
                UnitStatusScene::showUnitStatus(
                    isStacked ? pressed : UserData::getInstance()->getUnitById(pressed->getID()), true, false);
        });
        slot.addChild(thumbnail);
    }
    if (const auto artifact = item.getArtifact()) {
        const auto thumbnail = ArtifactNode::create(token);
        thumbnail->setArtifact(artifact);
        thumbnail->setNewSpriteVisibility(item.getNew());
        thumbnail->setOnLongPressed([this](const std::shared_ptr<Artifact>& pressed) {
            if (!isOkEnabled)
                return;
            MenuSound::play(MenuSound::DECIDE01);
            ArtifactStatusScene::show(UserData::getInstance()->getArtifactById(pressed->getID()), true);
        });
        slot.addChild(thumbnail);
    }
}

void GachaResultScene::onOkPressed()
{
    // The scene can outlast the press while an extra reward is shown, so a second OK must not
    // start the way out again.
    if (!std::exchange(isOkEnabled, false))
        return;
    MenuSound::play(MenuSound::DECIDE01);
    nextSceneParameters->gotoNextScene();
}

}
