/*
 * Puts the player's artifacts into a scene's layout as a scrolling list, with a sort button and,
 * where the layout has one, a count label. addArtifactBox has to run first, since the other steps
 * use the list and the labels that it stores. Changes then come from two sides: the sort dialog
 * reorders the list and saves the choice, while refetched data or the details screen loads the
 * list anew and ends in onRenewed for the subclass.
 */
#include "game/ui/unitbox/ArtifactSceneBase.h"

#include "game/app/renewAfterRefetches.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/scroll/ScrollMemory.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/unitbox/dialogs/ArtifactBoxSortDialog.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

#include <fmt/format.h>

namespace korvan {

using namespace engine;

void ArtifactSceneBase::getRequiredAssets(AssetNames& files)
{
    ArtifactBoxSortDialog::getRequiredAssets(files);
    ArtifactBoxLayer::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
}

void ArtifactSceneBase::getRequiredContentAssets(AssetNames& files)
{
    ArtifactBoxLayer::getRequiredContentAssets(files, UserData::getInstance()->getArtifactBox());
}

void ArtifactSceneBase::addArtifactBox(
    LayoutLoaderNode& layout, const ListTags& tags, ArtifactBoxLayer::Comparator comesFirst)
{
    const auto artifacts = UserData::getInstance()->getArtifactBox();
    const UnitBoxSortType sortType = UserSettings::getDefaultArtifactSortType();
    auto box = ArtifactBoxLayer::create(token, childOf<FastScrollView>(layout.child(tags.list), 1), artifacts, sortType,
        UserSettings::isDefaultArtifactSortInReverse(), std::move(comesFirst));
    artifactBox = box;

    sortLabel = layout.child<Label>(tags.sortLabel);
    ArtifactBoxSortDialog::updateSortLabel(sortLabel, sortType);
    layout.onTap(tags.sortButton, [this] { onControlPressed(); });
    // NO_TAG leaves countLabel null, and showCount then does nothing.
    countLabel = tags.countLabel != NO_TAG ? layout.child<Label>(tags.countLabel) : nullptr;
    showCount();
    renewAfterRefetches(*this, token, [this] { renew(); });
}

void ArtifactSceneBase::showCount()
{
    const auto* player = UserData::getInstance();
    if (countLabel) {
        countLabel->setString(
            fmt::format("{}/{}", player->getArtifactBox().size(), player->getLimitOfHoldingArtifacts()));
    }
}

void ArtifactSceneBase::renew()
{
    artifactBox->readDecks();
    // The reload runs inside keepPlace so that the list can keep its scroll position across it.
    // onRenewed comes last, when a subclass can already read the new list.
    keepPlace(*artifactBox->getScroll(), [this] { artifactBox->reload(UserData::getInstance()->getArtifactBox()); });
    showCount();
    onRenewed();
}

ArtifactBoxLayer::NodeCallback ArtifactSceneBase::getDetailsOpener()
{
    return artifactBox->showStatusScene(true, [this] {
        artifactBox->reload(UserData::getInstance()->getArtifactBox());
        onRenewed();
    });
}

void ArtifactSceneBase::onControlPressed()
{
    MenuSound::play(MenuSound::DECIDE01);
    auto dialog = ArtifactBoxSortDialog::create(token, artifactBox->isSortedInReverse());
    dialog->setSortCallback([this](UnitBoxSortType type) {
        // Each callback changes one half of the order and asks the list for the other, so picking
        // a type while the list is reversed leaves it reversed.
        artifactBox->sort(type, artifactBox->isSortedInReverse());
        ArtifactBoxSortDialog::updateSortLabel(sortLabel, type);
        UserSettings::setDefaultArtifactSortType(type);
    });
    dialog->setOrderCallback([this](bool inReverse) {
        artifactBox->sort(artifactBox->getSortType(), inReverse);
        UserSettings::setDefaultArtifactSortInReverse(inReverse);
    });
    dialog->show();
}

}
