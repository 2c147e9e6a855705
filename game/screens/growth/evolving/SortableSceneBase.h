#pragma once

#include "engine/text/Label.h"
#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/userdata/settings/UnitBoxSortType.h"

namespace korvan {

class UnitBoxSortable;

// The base of a screen with one list of units and a sort button. The subclass sets the list and the label.
class SortableSceneBase : public SceneBase {
public:
    static void getRequiredAssets(AssetNames& files);

    void onSortPressed();
    void updateSortLabel(UnitBoxSortType type);

protected:
    UnitBoxSortable* unitBoxSortable = nullptr;
    engine::Label* sortLabel = nullptr;
};

}
