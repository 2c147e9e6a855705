/*
 * Lets the player choose a sub part for the slot that BikeGarageManager holds as selected.
 * showParts fills the grid for the manager's current bike; a press leads through choose and one or
 * two questions to fit, which sends the request and goes back once it succeeds. The scene keeps no
 * bike of its own but asks the manager at each step, so it works with the data of that moment.
 */
#include "game/screens/garage/parts/BikeGaragePartsSelectScene.h"

#include "game/app/renewAfterRefetches.h"
#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/screens/garage/flow/BikeGarageSortDialog.h"
#include "game/screens/garage/flow/garageFrame.h"
#include "game/screens/garage/parts/BikePartsConfirmDialog.h"
#include "game/screens/garage/parts/BikePartsDetailDialog.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/widgets/showText.h"
#include "game/userdata/bikes/BikeBox.h"

namespace korvan {

using namespace engine;
using Question = BikePartsConfirmDialog::Question;

namespace {

enum Tag { EMPTY = 4, LIST = 6, SORT = 12, NOTE = 14, NOTE_FRAME = 16, SORT_LABEL = 26 };
constexpr ScreenFrame FRAME = garageFrame(Resources::Layout::GarageBikePartschangeSelect);

BikeGarageManager* garage()
{
    return BikeGarageManager::getInstance();
}

garageLists::Stock listPartsToChoose()
{
    // Without a current bike the list is empty, so neither the gathering of files nor showParts
    // has to check for one.
    const auto& bike = garage()->getCurrentBikeBox();
    return bike ? garageLists::listSubPartsFor(*bike) : garageLists::Stock();
}

}

void BikeGaragePartsSelectScene::getRequiredAssets(AssetNames& files)
{
    FRAME.addAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    BikePartsThumbnailNode::getRequiredAssets(files);
}

void BikeGaragePartsSelectScene::getRequiredContentAssets(AssetNames& files)
{
    PartsGridLayer::getRequiredContentAssets(files, listPartsToChoose());
}

bool BikeGaragePartsSelectScene::init(const AssetToken& token)
{
    if (!SceneBase::init(token))
        return false;
    layout = buildGarageFrame(FRAME, *this, token).layout;
    const std::string note = tableText("bike_garage_garage_bike_parts_select.14");
    showTextUnlessEmpty(layout->child<Label>(NOTE), note);
    layout->child(NOTE_FRAME)->setVisible(!note.empty());
    layout->write(EMPTY, tableText("bike_garage_garage_bike_partschange_select.4"));
    layout->onTap(SORT, [this] {
        if (!isShowingDialog())
            BikeGarageSortDialog::open(PARTS_SELECT_SORT, [this] { showParts(); });
    });

    const auto list = PartsGridLayer::create(token);
    grid = list;
    grid->setPressedCallback([this](const PartsGridLayer::Entry& entry) {
        // What the bike already carries can't be chosen again, but a long press still shows its
        // details.
        if (!entry.isFitted && !isShowingDialog())
            choose(entry.parts);
    });
    grid->setLongPressedCallback([this](const PartsGridLayer::Entry& entry) {
        if (isShowingDialog())
            return;
        MenuSound::play(MenuSound::DECIDE01);
        BikePartsDetailDialog::open(entry.parts);
    });
    grid->placeIn(layout->child(LIST));
    showParts();
    // updateDeckBox runs before the bike is asked for, so that the check and the new list rest on
    // what the manager holds after it. If there is no bike any more, there is no slot to fill and
    // the screen is left.
    renewAfterRefetches(*this, token, [this] {
        garage()->updateDeckBox();
        if (garage()->getCurrentBikeBox())
            showParts();
        else
            garage()->goBack();
    });
    return true;
}

void BikeGaragePartsSelectScene::showParts()
{
    const auto stock = listPartsToChoose();
    // Sorted by count, the parts show their counts; in the other orders they show their levels.
    grid->setShown(
        PARTS_SELECT_SORT.getType() == GarageSort::COUNT ? PartsGridLayer::Shows::Count : PartsGridLayer::Shows::Level);
    grid->replaceItems(stock);
    layout->child(EMPTY)->setVisible(stock.empty());
    layout->write(SORT_LABEL, PARTS_SELECT_SORT.getLabel());
}

// A part that has to go is asked about twice.
void BikeGaragePartsSelectScene::choose(const PartsInfo& parts)
{
    MenuSound::play(MenuSound::DECIDE01);
    const auto& fitted = garage()->getCurrentBikeBox()->getBikeSubPartsList();
    // An index into the fitted parts, counted from 0. With one part fitted, slot 0 is below the
    // size of 1 and leads to Overwrite, while slot 1 is free and leads to NotRemove.
    const size_t slot = garage()->getCurrentSelectParts() == BikeGarageManager::SUB_PARTS_1 ? 0 : 1;
    // The answer comes later, so the id is copied rather than read from the grid's entry, and
    // whileAlive covers the case that the scene has gone by then.
    const auto agree = whileAlive(this, [this, id = parts.masterId] { fit(id); });
    if (slot >= fitted.size())
        return BikePartsConfirmDialog::ask(Question::NotRemove, { parts }, agree);

    // A copy, because the second question is put together only after a yes to the first, when the
    // bike's list may have changed. The part is fitted only after a yes to both.
    const PartsInfo old = fitted[slot];
    BikePartsConfirmDialog::ask(
        Question::Overwrite, { old, parts }, [=] { BikePartsConfirmDialog::ask(Question::Disappear, { old }, agree); });
}

void BikeGaragePartsSelectScene::fit(const std::string& partsId)
{
    // The request counts slots from 1, unlike choose: SUB_PARTS_1 is index 0 there and slot 1
    // here. The success callback captures nothing, so it doesn't depend on this scene still being
    // there.
    garage()->pushBikeRequest({
        .requestType = BikeRequest::ENHANCE,
        .bikeId = garage()->getCurrentBikeBox()->getId(),
        .bikePartsType = BikeRequest::SUB,
        .bikeSubPartsSlot = garage()->getCurrentSelectParts() == BikeGarageManager::SUB_PARTS_1 ? 1 : 2,
        .bikePartsMasterId = partsId,
        .successCallback = [] { garage()->goBack(); },
    });
}

}
