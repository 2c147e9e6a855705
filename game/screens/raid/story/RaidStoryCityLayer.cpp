/*
 * Draws the tower and, on request, the lines beside it, each as one animation laid over the
 * layout. Setting up the layer puts the tower up at once, while the lines wait until they are
 * asked for. Either animation is removed before it is made again, so a repeated call replaces it
 * instead of stacking a second one.
 */
#include "game/screens/raid/story/RaidStoryCityLayer.h"

#include "game/screens/raid/shared/addStageAnimation.h"
#include "game/ui/animation/movies.h"
#include "game/ui/removeAndForget.h"

namespace korvan {

using namespace engine;

namespace {

enum Z { TOWER_Z = 1, ARROWS_Z };

}

void RaidStoryCityLayer::getRequiredAssets(AssetNames& files)
{
    RaidStoryBaseLayer::getRequiredAssets(files);
    addAssets(files, Resources::Layout::RaidChapterSelectC3);
    addAssets(files, Resources::QAV::RaidChapterSelectC3, Resources::QAV::RaidChapterSelectC3line);
}

bool RaidStoryCityLayer::init(const AssetToken& granted, bool isFromTown)
{
    build(granted, Resources::Layout::RaidChapterSelectC3, isFromTown ? 0.5f : 0.1f);
    appearTower();
    if (!isFromTown)
        updateContents();
    return true;
}

void RaidStoryCityLayer::appearTower()
{
    removeAndForget(towerAnimation);
    towerAnimation = addScenery(*this, token, Resources::QAV::RaidChapterSelectC3, TOWER_Z);
    // The picture stops growing at four: 3 chapters give "l3", while 4 and 5 both give "l4".
    const bool isHighest = chapters.count >= 4;
    stopAtLabel(towerAnimation, "scene", isHighest ? "l4" : "l3");
    playLabel(towerAnimation, isHighest ? "mcTower_04" : "mcTower_03",
        isHighest ? "start_tower4_blink" : "start_tower3_blink");
}

void RaidStoryCityLayer::appearArrows(Callback then)
{
    disappearArrows();
    arrows = addScenery(*this, token, Resources::QAV::RaidChapterSelectC3line, ARROWS_Z);
    stopAtLabel(arrows, "scene", "l1");
    // If the label cannot be played, no end event would follow and the novel would never start, so
    // it starts here at once.
    if (!playLabel(arrows, "mcUI_01", "draw_tower2_line"))
        return playChapterNovel(std::move(then));
    arrows->getAnimation().AddEventHandler("animation_end", [=, this] { playChapterNovel(then); });
}

void RaidStoryCityLayer::disappearArrows()
{
    removeAndForget(arrows);
}

}
