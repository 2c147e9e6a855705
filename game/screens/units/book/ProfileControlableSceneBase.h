#pragma once

#include "engine/text/Label.h"
#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/screens/units/book/UnitProfileBoxControlable.h"

namespace korvan {

class LayoutLoaderNode;

// The base of the screens with the profile book's list, and of what sorts and filters it.
class ProfileControlableSceneBase : public SceneBase {
public:
    static void getRequiredAssets(AssetNames& files);

    void onControlPressed();
    void updateSortLabel(UnitProfileBoxSortType type);
    void updateFilterLabel(bool isFiltered);

protected:
    // The layout's button and labels, for the list that they control.
    void addControls(LayoutLoaderNode& layout, UnitProfileBoxControlable* list);

private:
    UnitProfileBoxControlable* controlable = nullptr;
    engine::Label* sortLabel = nullptr;
    engine::Label* filterLabel = nullptr;
};

}
