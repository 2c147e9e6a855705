/*
 * Shows one part of a bike with its picture and name and, below the highest level, the stock
 * against the number needed for the next level. The same layout serves main and sub parts, and the
 * index decides which of its nodes are used. Taps on the picture go to callbacks that the owner
 * sets. The button instead loads a confirmation dialog, whose yes queues the request to strengthen
 * the part, and the answer goes back to that dialog.
 */
#include "game/screens/garage/top/BikePartsInfoAggregationNode.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ClippingNode.h"
#include "engine/graphics/nodes/Sprite.h"
#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/screens/garage/flow/garageFrame.h"
#include "game/screens/garage/parts/BikeStrengthenConfirmDialog.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/layout/setOptionalVisible.h"
#include "game/ui/widgets/Button.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "game/userdata/bikes/BikeBox.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    READY_BAR = 2,
    BUTTON_CAPTION = 3,
    BAR = 4,
    CAPTION = 5,
    MAIN_BUTTON = 6,
    MAIN_PICTURE = 7,
    SUB_PICTURE = 9,
    SUB_BUTTON = 11,
    SUB_FRAME = 12,
    READY_COUNT = 13,
    COUNT = 14,
    NAME = 15,
};

// Gives the bar's value in percent: 3 of 4 is 75. If nothing is needed, the result is 0 and
// there's no division by zero.
float shareOf(int count, int needed)
{
    return needed > 0 ? 100.0f * count / needed : 0;
}

}

void BikePartsInfoAggregationNode::getRequiredAssets(AssetNames& files)
{
    BikePartsThumbnailNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::GarageContentsParts, Resources::Image::GarageContentsPartsGloss);
}

void BikePartsInfoAggregationNode::getRequiredContentAssets(AssetNames& files, const PartsInfo& parts)
{
    BikePartsThumbnailNode::getRequiredContentAssets(files, parts.thumbnail);
}

BikePartsInfoAggregationNode::Made BikePartsInfoAggregationNode::create(
    const AssetToken& token, const PartsInfo& parts, BikePartsIndex index)
{
    // The pointer lets null stand for an empty slot. It's only good for the time of this call, so
    // whatever is needed later must be copied, as the button's handler does.
    return engine::create<BikePartsInfoAggregationNode>(token, &parts, index);
}

BikePartsInfoAggregationNode::Made BikePartsInfoAggregationNode::createEmptySubParts(
    const AssetToken& token, BikePartsIndex index)
{
    return engine::create<BikePartsInfoAggregationNode>(token, nullptr, index);
}

bool BikePartsInfoAggregationNode::init(const AssetToken& granted, const PartsInfo* parts, BikePartsIndex place)
{
    token = granted;
    index = place;
    layout = addLayout(*this, token, Resources::Layout::GarageContentsParts);
    // All that belongs to the stock starts hidden, and showStock brings back what applies. An
    // empty slot or a part at its highest level thus keeps just the picture and the name.
    layout->hideChildren({ READY_BAR, BUTTON_CAPTION, BAR, CAPTION, MAIN_BUTTON, SUB_BUTTON, READY_COUNT, COUNT });
    layout->child(index == MAIN ? SUB_PICTURE : MAIN_PICTURE)->setVisible(false);
    setOptionalVisible(*layout, { SUB_FRAME }, index != MAIN);

    const auto picture = parts ? BikePartsThumbnailNode::create(token, parts->thumbnail)
                               : BikePartsThumbnailNode::createEmptySubParts(token);
    // The fields are read at the tap and not now, so the owner can set its callbacks after the
    // panel has been created.
    picture->setPressedCallback([this](int) { callIfSet(pressedCallback); });
    picture->setLongPressedCallback([this](int) { callIfSet(longPressedCallback); });
    UIUtil::fixScaleToNode(layout->child(index == MAIN ? MAIN_PICTURE : SUB_PICTURE), picture);
    layout->write(NAME, parts ? parts->name : tableText("dialog_modal69.not_have_title"));
    if (parts && !parts->isMaxLevel())
        showStock(*parts);
    return true;
}

void BikePartsInfoAggregationNode::showStock(const PartsInfo& parts)
{
    const int count = std::min(parts.countInStock(), BikeMainParts::HIGHEST_SHOWN_COUNT);
    // With 10 in stock and 8 needed, the part is ready and uses the READY nodes, with the bar at
    // 100 instead of 125. With 3 of 8 it uses the plain ones at 37.5. The first test keeps a part
    // that needs 0 from counting as ready.
    const bool isReady = parts.nextCount > 0 && count >= parts.nextCount;
    auto* button = layout->child<Button>(index == MAIN ? MAIN_BUTTON : SUB_BUTTON);
    auto* label = layout->child<Label>(isReady ? READY_COUNT : COUNT);
    auto* bar = layout->child<ProgressBarNode>(isReady ? READY_BAR : BAR);
    for (Node* part : { layout->child(CAPTION), layout->child(BUTTON_CAPTION), static_cast<Node*>(button),
             static_cast<Node*>(label), static_cast<Node*>(bar) })
        part->setVisible(true);
    label->setString(tableText("bike_garage_garage_contents_parts.13", count, parts.nextCount));
    layout->write(BUTTON_CAPTION, tableText("bike_garage_garage_contents_parts.3"));
    bar->setValue(isReady ? 100 : shareOf(count, parts.nextCount));
    // The dialog opens whether or not the stock is enough; only the gleam depends on that. The
    // handler keeps its own copy of the part.
    button->addTapHandler([this, parts] {
        MenuSound::play(MenuSound::DECIDE01);
        openDialog(parts);
    });
    if (isReady)
        addGloss(*button);
}

// A gleam that sweeps over the button again and again.
void BikePartsInfoAggregationNode::addGloss(Button& button)
{
    using namespace actions;
    // On a button 200 wide the gleam travels from -400 to 400, so it starts and ends well outside.
    const Point start{ -2 * button.getContentSize().width, 0 };
    auto gloss = AssetFileUtils::getSprite(token, Resources::getPath(Resources::Image::GarageContentsPartsGloss));
    gloss->setAnchorPoint({});
    gloss->setScale(2);
    gloss->setPosition(start);
    // Each round takes half a second for the sweep and two seconds of rest. The last two steps
    // take no time: they put the gleam back at the start and undo the fading, without which the
    // next sweep would begin at the far end.
    gloss->runAction(forever(sequence({ easeOut(parallel({ moveTo(0.5f, -start), fadeTo(0.5f, 100) }), 2), delay(2),
        place(start), fadeTo(0, 200) })));

    // The button's own background is the stencil, which keeps the gleam from being drawn beside
    // the button on its way in and out.
    auto window = ClippingNode::create(button.getBackground(ControlState::Normal)); // whose corners are round
    window->setAlphaThreshold(0.5f);
    window->addChild(gloss);
    button.addChild(window, 1);
}

void BikePartsInfoAggregationNode::openDialog(const PartsInfo& parts)
{
    AssetNames files;
    BikeStrengthenConfirmDialog::getRequiredAssets(files);
    getRequiredContentAssets(files, parts);
    const std::string bikeId = BikeGarageManager::getInstance()->getCurrentBikeBox()->getId();
    // The index is copied under another name because using the field itself would reach through
    // this panel, which may have been replaced by the time of the yes.
    openScreen(files, [=, place = index](const AssetToken& granted) {
        const auto dialog = BikeStrengthenConfirmDialog::create(granted, parts);
        // The dialog is passed as a plain pointer, since a Ref in its own callback would keep it
        // from being freed.
        dialog->setYesCallback([=, open = dialog.get()] { strengthen(bikeId, parts, place, open); });
        return dialog;
    });
}

// The answer replaces the panel, so the dialog works without it. The bike is the one that it opened for, since another
// may have been gliding into the middle by then.
void BikePartsInfoAggregationNode::strengthen(
    const std::string& bikeId, const PartsInfo& parts, BikePartsIndex index, BikeStrengthenConfirmDialog* dialog)
{
    // The index also serves as the position in listParts, so its values must follow that order,
    // with the main part first. On success the bike is looked up again by its id, which gives the
    // dialog the part as it is after the request. Both callbacks are tied to the dialog and not to
    // the panel; a failure just closes the dialog.
    BikeGarageManager::getInstance()->pushBikeRequest({
        .requestType = BikeRequest::ENHANCE,
        .bikeId = bikeId,
        .bikePartsType = index == MAIN ? BikeRequest::MAIN : BikeRequest::SUB,
        .bikeSubPartsSlot = index,
        .bikePartsMasterId = parts.masterId,
        .successCallback =
            whileAlive(dialog, [=] { dialog->onStrengthenSuccess(listParts(*BikeBox::get(bikeId))[index]); }),
        .failureCallback = whileAlive(dialog, [dialog] { dialog->dismiss(); }),
    });
}

}
