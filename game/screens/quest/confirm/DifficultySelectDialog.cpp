/*
 * Fills the shared level dialog with the message, rate and bonus of a ranking's levels. The base
 * class steps through the list and calls showLevel for each level; a missing row makes that return
 * false, and then the dialog doesn't open.
 */
#include "game/screens/quest/confirm/DifficultySelectDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/NumberUtil.h"
#include "game/base/StringResource.h"
#include "game/master/events/rankings/RankingDifficultyMaster.h"

namespace korvan {

using namespace engine;

namespace {
enum RankingTag { RATE = 11, BONUS_WITH_RATE = 18, BONUS_ALONE = 28 };
}

void DifficultySelectDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal38);
}

bool DifficultySelectDialog::init(const AssetToken& granted)
{
    return AbsDialog::init(granted, DIALOG_TYPE_OK);
}

Ref<Node> DifficultySelectDialog::setupContent(LayoutLoader*)
{
    return loadLevels(Resources::Layout::Modal38);
}

// Has to be called before show, as showLevel reads the master without a test for null.
void DifficultySelectDialog::setDefaultDifficulty(std::shared_ptr<RankingDifficultyMaster> offered, int difficulty)
{
    master = std::move(offered);
    setLevels(master->getDifficultyList(), difficulty);
}

bool DifficultySelectDialog::showLevel()
{
    const auto detail = master->getDifficultyDetailMasterByDifficulty(getLevel());
    if (!detail)
        return false;
    layout->write(MESSAGE, detail->getMessage()->getMessage());

    // The layout holds two arrangements, one with a rate and one with the bonus alone. Exactly one
    // is visible, and the bonus is written into the label that belongs to it.
    const bool hasRate = detail->getRate() > 0;
    layout->setChildrenVisible({ 8, 10, RATE, 13, 14, 15, 17, BONUS_WITH_RATE, 20, 21, 22 }, hasRate);
    layout->setChildrenVisible({ 25, 27, BONUS_ALONE, 30, 31, 32 }, !hasRate);
    layout->write(RATE, tableText("dialog_modal38.11", detail->getRate()));
    layout->write(hasRate ? BONUS_WITH_RATE : BONUS_ALONE,
        tableText("dialog_modal38.18", NumberUtil::getNumberStringWithCommas(detail->getBonusPoint())));
    return true;
}

}
