/*
 * Lets a scene open the sort dialog and name the chosen order on its label. The token from init is
 * kept because the dialog needs it later.
 */
#include "game/app/unitbox/SortableSceneBase.h"

#include "game/Openers.h"
#include "game/platform/sound/MenuSound.h"

namespace korvan {

void SortableSceneBase::getRequiredAssets(AssetNames& files)
{
    openers::addUnitBoxSortDialogAssets(files);
}

bool SortableSceneBase::init(AssetToken assets)
{
    token = std::move(assets);
    return SceneBase::init();
}

void SortableSceneBase::onSortPressed()
{
    MenuSound::play(MenuSound::DECIDE01);
    // Bound to the life of the scene, whose label it changes.
    auto onSorted = engine::whileAlive(this, [this](UnitBoxSortType type) { updateSortLabel(type); });
    openers::showUnitBoxSortDialog(token, onSorted, unitBoxSortable);
}

void SortableSceneBase::updateSortLabel(UnitBoxSortType type)
{
    if (auto name = getSortTypeName(type))
        sortLabel->setString(*name);
}

}
