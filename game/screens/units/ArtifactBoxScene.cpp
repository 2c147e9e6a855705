/*
 * Builds the screen with the player's artifact box from a layout that it shares with other
 * screens. init hides the parts it has no use for, connects the box to the layout's list, sort
 * button and labels, and then hands both to the base class's animation lists.
 */
#include "game/screens/units/ArtifactBoxScene.h"

#include "game/app/ScreenFrame.h"
#include "game/base/StringResource.h"

namespace korvan {

using namespace engine;

namespace {

constexpr ScreenFrame FRAME{
    .title = Resources::Image::HeaderLabel0150,
    .layout = Resources::Layout::EnhanceBaseSelect,
};

// Tags of nodes in the shared layout; they have to match its file.
enum Tag { SORT_BUTTON = 12, INSTRUCTION = 14, COUNT = 17, LIST = 21, SORT_LABEL = 26 };

}

void ArtifactBoxScene::getRequiredAssets(AssetNames& files)
{
    ArtifactSceneBase::getRequiredAssets(files);
    FRAME.addAssets(files);
}

bool ArtifactBoxScene::init(const AssetToken& assets)
{
    if (!ArtifactSceneBase::init(assets))
        return false;
    auto [layout, header] = FRAME.build(*this, token);
    layout->hideChildren({ 4, 6, 7, 8, 18, 23, 24, 25, 29, 31 }); // what belongs to units and material
    layout->write(INSTRUCTION, tableText("unit_Artifact_info"));

    addArtifactBox(*layout, { .list = LIST, .sortButton = SORT_BUTTON, .sortLabel = SORT_LABEL, .countLabel = COUNT });
    // A tap and a long press do the same here.
    artifactBox->setOnPressed(getDetailsOpener());
    artifactBox->setOnLongPressed(getDetailsOpener());

    contents.push_back(layout);
    fadeContents.emplace_back(artifactBox);
    setUpAnimation();
    return true;
}

}
