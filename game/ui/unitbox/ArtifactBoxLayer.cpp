/*
 * Fills a scrolling grid with artifact thumbnails and keeps it sorted, ticked and marked. New data
 * and new sort orders both go through `reload`, which orders the artifacts, carries the ticks over
 * and hands the list to the base class. `getItem` then dresses one cell at a time from the list,
 * the ticks, the used ids and the two optional functions.
 */
#include "game/ui/unitbox/ArtifactBoxLayer.h"

#include "game/Openers.h"
#include "game/assets/assetPath.h"
#include "game/base/Resources.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/ui/unitbox/UnitSort.h"
#include "game/ui/unitbox/addHelpLine.h"
#include "game/ui/unitbox/explainEmptyList.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

using namespace engine;

namespace {
constexpr int FIRST_CELL_TAG = 100;
}

void ArtifactBoxLayer::getRequiredAssets(AssetNames& files)
{
    ArtifactNode::getRequiredAssets(files);
    addAssets(files, Resources::Font::UI, Resources::Font::UIStroke);
}

void ArtifactBoxLayer::getRequiredContentAssets(AssetNames& files, const Items& artifacts)
{
    for (const Item& artifact : artifacts)
        ArtifactNode::getRequiredContentAssets(files, artifact);
}

bool ArtifactBoxLayer::init(const AssetToken& assets, FastScrollView* view, const Items& artifacts,
    UnitBoxSortType type, bool inReverse, Comparator comesFirst)
{
    token = assets;
    comparator = std::move(comesFirst);
    // The ids have to be there before cells are built, because `getItem` marks used artifacts by
    // them.
    readDecks();
    setCascadeOpacityEnabled(true);
    if (!LabBoxLayer::init(view, artifacts))
        return false;
    sort(type, inReverse);
    if (!artifacts.empty())
        addHelpLine(*this, token, "unit_artifact_long_press_help");
    return true;
}

void ArtifactBoxLayer::readDecks()
{
    const auto decks = DeckBox::get();
    // Without decks the set is empty, and no artifact counts as used.
    usedArtifactIds = decks ? decks->getUsedArtifactIds() : std::set<std::string>();
}

void ArtifactBoxLayer::sort(UnitBoxSortType type, bool inReverse)
{
    sortType = type;
    isInReverse = inReverse;
    // Passes a copy, which `reload` can sort and give away while `items` is still in place.
    reload(items);
}

void ArtifactBoxLayer::reload(Items artifacts)
{
    UnitSort::sort(artifacts, sortType, isInReverse);
    // Being stable, this keeps the player's order among artifacts that the comparator ranks as
    // equal.
    if (comparator)
        std::ranges::stable_sort(artifacts, comparator);

    Items ticked;
    // Matches by id, as the new list may hold other objects for the same artifacts. The order of
    // ticking survives: if the second of three is gone, the third moves from position 2 to 1,
    // counted from 0.
    for (const Item& old : checked) {
        const auto same = std::ranges::find(artifacts, old->getID(), &Artifact::getID);
        if (same != artifacts.end())
            ticked.push_back(*same);
    }
    checked = std::move(ticked);
    setData(std::move(artifacts));
    // Looks at `items`, because `artifacts` has been moved from by now.
    explainEmptyList(*this, token, items.empty() ? "unit_no_artifact" : "");
    fitScrollSize();
}

Ref<Node> ArtifactBoxLayer::getItem(Node* reused, int index)
{
    Ref<ArtifactNode> cell = reused ? Ref(static_cast<ArtifactNode*>(reused)) : ArtifactNode::create(token);
    const Item& artifact = items[index];
    cell->setTag(FIRST_CELL_TAG + index);
    cell->setArtifact(artifact);
    cell->setStatusLabelBySortType(sortType);

    // Compares pointers, not ids, which is why `reload` swaps the ticked artifacts for those of
    // the new list.
    const auto tick = std::ranges::find(checked, artifact);
    cell->setCheckOrder(tick == checked.end() ? -1 : static_cast<int>(tick - checked.begin()));

    // Set for each cell whatever the answer, since a reused one still carries the state of its
    // last artifact.
    cell->setEnabled(!isEnabled || isEnabled(artifact));
    cell->setUsedLabelVisibilityBySet(usedArtifactIds);
    if (describeObstacle && !usedArtifactIds.contains(artifact->getID()))
        cell->setObstacleLabel(describeObstacle(artifact));
    return cell;
}

ArtifactBoxLayer::NodeCallback ArtifactBoxLayer::showStatusScene(
    bool withFavoriteButtons, std::function<void()> onFavoriteChanged)
{
    return [this, withFavoriteButtons, onFavoriteChanged = std::move(onFavoriteChanged)](Node* cell) {
        auto* thumbnail = dynamic_cast<ArtifactNode*>(cell);
        if (!thumbnail)
            return;
        MenuSound::play(MenuSound::DECIDE01);
        setListenersPaused(true); // until the list's scene is entered again
        // The favourite callback is dropped if this list is gone by the time it would run.
        openers::showArtifactStatus(thumbnail->getArtifact(), withFavoriteButtons,
            whileAlive(this, [onFavoriteChanged] { callIfSet(onFavoriteChanged); }));
    };
}

}
