/*
 * Shows an artifact, or the master of one, on the layout that thumbnails share. Setting either
 * stores it, then picks the picture, the rarity frame and the favourite mark; the other setters
 * each switch a mark or label by its tag. Owned artifacts and masters are kept in separate fields,
 * and a long press offers each to its own callback. The labels that depend on an artifact read the
 * stored owned one, so it has to be set before they are.
 */
#include "game/ui/thumbnails/ArtifactNode.h"

#include "game/base/Resources.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/units/RaceMaster.h"
#include "game/ui/UIUtil.h"
#include "game/ui/thumbnails/listenForPresses.h"
#include "game/userdata/settings/UnitBoxSortType.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

using namespace engine;

namespace {

// Tags of children in the shared layout.
enum ArtifactTag { PICTURE = 70, COVER = 71 };
// Tags by place among the chosen: order 0 shows tag 1, order 9 shows tag 10.
constexpr int CHECK_ORDERS[] = { 1, 2, 3, 4, 5, 6, 7, 8, 9, 10 };
// Cuts the shared list of rarity frames, which has a seventh for units.
constexpr int HIGHEST_RARITY = 6;

// Only the first race counts. An artifact without races, or with one that isn't found, gives "".
std::string getRaceName(const Artifact& artifact)
{
    auto race =
        artifact.getRaceMasterIds().empty() ? nullptr : getNamed<RaceMaster>(artifact.getRaceMasterIds().front());
    return race ? race->getNameShort() : "";
}

// Empty for the sort types that have no value to show here, which is what hides the status label.
std::optional<std::string> getSortedValue(const Artifact& artifact, UnitBoxSortType type)
{
    switch (type) {
    case UnitBoxSortType::ATTACK: return std::to_string(artifact.getAttack());
    case UnitBoxSortType::HEAL: return std::to_string(artifact.getHeal());
    case UnitBoxSortType::HP: return std::to_string(artifact.getMaxHp());
    case UnitBoxSortType::RARITY: return std::to_string(artifact.getRarity());
    case UnitBoxSortType::RACE: return getRaceName(artifact);
    default: return std::nullopt;
    }
}

}

void ArtifactNode::getRequiredAssets(AssetNames& files)
{
    files.insert(Resources::getPath(Resources::Layout::UnitThumbnail));
    files.insert(Resources::getPath(Resources::Image::AfBlank));
}

void ArtifactNode::getRequiredContentAssets(AssetNames& files, const std::shared_ptr<Artifact>& artifact)
{
    if (artifact)
        files.insert(artifact->getFrameImagePath());
}

void ArtifactNode::getRequiredContentAssets(AssetNames& files, const std::shared_ptr<ArtifactMaster>& master)
{
    if (master)
        files.insert(master->getFrameImagePath());
}

// build comes first, since it sets the face sprite that gives this node its size.
bool ArtifactNode::init(const AssetToken& granted)
{
    build(granted, PICTURE);
    setContentSize(getFrameFaceSprite()->getContentSize());
    auto onHeld = [this] {
        reportLongPress();
        return true;
    };
    listenForPresses(*this, { .onHeld = onHeld });
    return true;
}

// A hidden node reports nothing. Setting an artifact doesn't clear the master, nor the other way
// round, so both callbacks may have something to hear.
void ArtifactNode::reportLongPress()
{
    if (!isVisible())
        return;
    callIfSet(onLongPressed, artifact);
    callIfSet(onLongPressedMaster, artifactMaster);
}

// Null is stored too: the picture stays, but getArtifact and the labels that read the artifact
// then find none.
void ArtifactNode::setArtifact(std::shared_ptr<Artifact> newArtifact)
{
    artifact = std::move(newArtifact);
    if (!artifact)
        return;
    setArtifactThumbnail(artifact);
    // An artifact without a master gets rarity 0, which shows no frame.
    setRarity(artifact->getArtifactMaster() ? artifact->getArtifactMaster()->getRarity() : 0);
    // The switch for the favourite mark is read here, so changing it shows only when an artifact
    // is next set.
    getFavoriteSprite()->setVisible(favoriteSpriteEnabled && artifact->getFavorite());
}

void ArtifactNode::setArtifact(std::shared_ptr<ArtifactMaster> master, bool isFavorite)
{
    artifactMaster = std::move(master);
    if (!artifactMaster)
        return;
    showPicture(artifactMaster->getFrameImagePath());
    setRarity(artifactMaster->getRarity());
    getFavoriteSprite()->setVisible(favoriteSpriteEnabled && isFavorite);
}

// Changes the picture alone; the stored artifact, its rarity frame and the marks stay.
void ArtifactNode::setArtifactThumbnail(const std::shared_ptr<Artifact>& shown)
{
    showPicture(shown->getFrameImagePath());
}

void ArtifactNode::setBlankFrame()
{
    showPicture(Resources::getPath(Resources::Image::AfBlank));
}

ArtifactNode::Tags ArtifactNode::getRarityFrames()
{
    return Tags(RARITY_FRAMES).first(HIGHEST_RARITY);
}

// Rarity 1 is index 0. Rarity 0 becomes -1 and 7 becomes 6, both outside the six frames, so all of
// them are hidden.
void ArtifactNode::setRarity(int rarity)
{
    showOneOf(getRarityFrames(), rarity - 1);
}

void ArtifactNode::setCheckOrder(int order)
{
    showOneOf(CHECK_ORDERS, order);
}

std::vector<Ref<Sprite>> ArtifactNode::getCheckSprites() const
{
    return getSprites(CHECK_ORDERS);
}

// Only the cover changes; presses are still reported.
void ArtifactNode::setEnabled(bool enable)
{
    layout->child(COVER)->setVisible(!enable);
}

void ArtifactNode::setAddLabelVisibility(bool visible)
{
    getCenterWhiteLabel()->setString(tableText("unit_unit_thumbnail.23"));
    getCenterWhiteLabel()->setVisible(visible);
}

// Shares the yellow label with setObstacleLabel, so either call replaces the other's text, and
// false clears it.
void ArtifactNode::setUsedLabelVisibility(bool visible)
{
    setObstacleLabel(visible ? tableText("unit_unit_thumbnail.22") : "");
}

// Without an artifact the label is cleared, and no ID is asked for.
void ArtifactNode::setUsedLabelVisibilityBySet(const std::set<std::string>& usedIds)
{
    setUsedLabelVisibility(artifact && usedIds.contains(artifact->getID()));
}

void ArtifactNode::setObstacleLabel(const std::string& text)
{
    getCenterYellowLabel()->setString(text);
    // Starting a blink drops the earlier one, so a new text begins its own.
    blinkSlowly(getCenterYellowLabel());
    getCenterYellowLabel()->setVisible(!text.empty());
}

void ArtifactNode::setStatusLabelVisibility(bool visible)
{
    getStatusLabel()->setVisible(visible);
    if (!visible)
        return UIUtil::stopBlink(getStatusLabel());
    // The blink starts with a fade-in, so the label must begin clear or it would flash at full
    // strength.
    getStatusLabel()->setOpacity(0);
    blinkQuickly(getStatusLabel());
}

// The text is written before the label is shown, and emptied when there is no value, so that no
// old value is left behind.
void ArtifactNode::setStatusLabelBySortType(UnitBoxSortType type)
{
    std::optional<std::string> value = artifact ? getSortedValue(*artifact, type) : std::nullopt;
    getStatusLabel()->setString(value.value_or(""));
    setStatusLabelVisibility(value.has_value());
}

}
