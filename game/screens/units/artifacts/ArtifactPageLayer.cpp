/*
 * Lays out what an artifact's pages have in common: the name, rarity and elements at once, and the
 * big picture when a subclass asks for it. init() hides the whole layout and then turns on the
 * heading, after which subclasses reveal their own parts by tag. isTouching is shared with them,
 * and entering the scene clears it.
 */
#include "game/screens/units/artifacts/ArtifactPageLayer.h"

#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/screens/units/artifacts/artifactTags.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/units/circles.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

using namespace engine;
using namespace artifactTags;

void ArtifactPageLayer::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::ArtifactInfo);
}

void ArtifactPageLayer::getRequiredContentAssets(AssetNames& files, const Shown& artifact)
{
    const auto [front, back] = artifact->getMagicCirclePath();
    files.insert({ artifact->getImagePath(), front, back });
}

bool ArtifactPageLayer::init(const AssetToken& assets, const Shown& shown)
{
    token = assets;
    artifact = shown;
    page = addScreenLayout(*this, token, Resources::Layout::ArtifactInfo);
    for (const auto& part : page->getChildren())
        part->setVisible(false);
    // Has to follow the loop, which would hide the heading again.
    showHeading();
    return true;
}

void ArtifactPageLayer::onEnter()
{
    Layer::onEnter();
    // A tap that closed the page may have left this set, and the layer would then refuse touches
    // when it is shown again.
    isTouching = false;
}

void ArtifactPageLayer::write(int labelTag, const std::string& text)
{
    auto* label = page->child<Label>(labelTag);
    label->setString(text);
    label->setVisible(true);
}

void ArtifactPageLayer::showHeading()
{
    show({ HEADING });
    const auto& master = artifact->getArtifactMaster();
    // An artifact without a master gets an empty name instead of a null access.
    write(DETAILS.name, master ? master->getName() : "");
    detailPage::showRarity(*page, DETAILS, artifact->getRarity());
    detailPage::showElements(*page, DETAILS, artifact->getElement());
}

// Its magic circles lie before and behind it.
void ArtifactPageLayer::showPicture(int tag)
{
    const Node* picture = detailPage::showBigPicture(*page, tag, 0, token, artifact->getImagePath());
    const int z = picture->getLocalZOrder();
    // The depths are taken from the picture as it was placed: at 5, the circles go to 4 and 6.
    addArtifactCircles(*page, picture->getPosition(), token, artifact->getMagicCirclePath(), { z - 1, z + 1 });
}

}
