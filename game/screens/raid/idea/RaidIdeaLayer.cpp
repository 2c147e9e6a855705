/*
 * Runs the raids' map, from the fade-in to the way out. Entering makes the map busy and opens the
 * cover onto arrive, which lets a newly revealed raid rise, gives a lesson or frees the map. The
 * ways to a raid and to the story go through leave, which closes the cover and comes back to
 * arrive when no scene can be opened. Touches count only while isBusy is false and the cover is
 * down, so a path that sets isBusy has to end in arrive or in another scene.
 */
#include "game/screens/raid/idea/RaidIdeaLayer.h"

#include "engine/graphics/nodes/Sprite.h"
#include "engine/input/fingers.h"
#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/master/raids/RaidEventMaster.h"
#include "game/master/raids/RaidIdeaMaster.h"
#include "game/master/raids/story/RaidStoryChapterMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/raid/RaidEventScene.h"
#include "game/screens/raid/RaidIdeaAreaController.h"
#include "game/screens/raid/shared/BlackCover.h"
#include "game/screens/raid/shared/addStageAnimation.h"
#include "game/screens/raid/shared/playOnce.h"
#include "game/screens/raid/shared/raidMusic.h"
#include "game/screens/raid/story/OpenChapters.h"
#include "game/screens/raid/story/RaidStoryScene.h"
#include "game/ui/animation/movies.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/shaders/Shaders.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/raids/RaidDataObject.h"
#include "game/userdata/raids/RaidStoryBook.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

enum Tag { STORY_NEWS = 1, DECORATION = 7, TOWER_REGION = 32 };
// A story lies above the cover, since onEnter plays one while the screen is still black. The
// pointer lies below it, so that it is darkened too on the way out.
enum Z { BACKGROUND_Z = 1, LAYOUT_Z, AIRSHIP_Z, POINTER_Z, COVER_Z, STORY_Z };
constexpr int FLASH_Z = 100; // in the layout

constexpr TowerPart TOWER[] = {
    { 13, 26, 0, 1 },
    { 14, 25, 2, 2 },
    { 15, 31, 3 },
    { 28, 27, 3, TowerPart::NO_LIMIT, TowerPart::DRIFTS },
    { 30, 29, 3, TowerPart::NO_LIMIT, TowerPart::BOBS },
    { 22, 21, 2, TowerPart::NO_LIMIT, TowerPart::DRIFTS },
    { 24, 23, 2, TowerPart::NO_LIMIT, TowerPart::BOBS },
};

// Null when the event of this place is missing from the master table, as the controller then makes
// no area for it.
std::shared_ptr<RaidIdeaArea> findArea(int place)
{
    for (const auto& [eventId, area] : RaidIdeaAreaController::get()->getIdeaAreaMap()) {
        if (area->getArea() == place)
            return area;
    }
    return nullptr;
}

bool isRevealed(int place)
{
    const auto area = findArea(place);
    return area && RaidIdeaAreaController::isRevealed(*area);
}

}

// Where a raid stands: its building, with the picture of it that rises, and what can be touched.
struct RaidIdeaLayer::Site {
    // An area of RaidIdeaAreaController; the other numbers are tags of the layout's children.
    int place;
    int building;
    int picture;
    // Visible while the raid is revealed but hasn't been entered.
    int news;
    int region;
};

// The first area has to stay first, because arrive points to SITES[0] in its lesson.
const RaidIdeaLayer::Site RaidIdeaLayer::SITES[] = {
    { RaidIdeaAreaController::AREA_1, 12, 18, 6, 36 },
    { RaidIdeaAreaController::AREA_2, 11, 19, 5, 35 },
    { RaidIdeaAreaController::AREA_3, 8, 20, 2, 34 },
    { RaidIdeaAreaController::AREA_4, 10, 17, 4, 33 },
};

void RaidIdeaLayer::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Sound::RaidTrailerTakeoff, Resources::Sound::RaidTrailerBuilding);
    addAssets(files, Resources::Layout::RaidIdeaArea1);
    addAssets(files, Resources::QAV::RaidIdeaArea1, Resources::QAV::RaidIdeaQuorlith);
    addRaidMusic(files, nullptr);
    // initBackground picks its scenery by the same path, so the two have to agree.
    const auto shown = RaidIdeaMaster::get("");
    if (shown && !shown->getBackgroundQavPath().empty())
        files.insert(shown->getBackgroundQavPath());
}

bool RaidIdeaLayer::init(const AssetToken& granted)
{
    token = granted;
    idea = RaidIdeaMaster::get("");
    if (!idea)
        return false;
    initBackground();
    cover = add(BlackCover::create(), COVER_Z);
    // The listener asks isFree, which uses the cover, so the cover has to exist by now.
    setupTouchListener();
    scheduleEveryFrame("news", [this](float) { showStoryNews(); });
    return true;
}

// An idea may have a town of its own.
void RaidIdeaLayer::initBackground()
{
    const std::string own = idea->getBackgroundQavPath();
    addScenery(*this, token, own.empty() ? Resources::getPath(Resources::QAV::RaidIdeaArea1) : own, BACKGROUND_Z);
    layout = addScreenLayout(*this, token, Resources::Layout::RaidIdeaArea1, LAYOUT_Z);
    tower.emplace(*layout, TOWER);
    RaidIdeaAreaController::get()->updateIdeaAreaMap();
    // Raids revealed by now stand from the start. One that is revealed later is still hidden, and
    // that is how arrive knows it has to rise.
    updateArea();
}

bool RaidIdeaLayer::isFree() const
{
    return !isBusy && !cover->isUp();
}

// Can run again for the same layer, since the story's scene is pushed over the map and not put in
// its place. A raid revealed by a story then rises on the return.
void RaidIdeaLayer::onEnter()
{
    Layer::onEnter();
    isBusy = true;
    playRaidMusic(token, nullptr);
    tower->show(OpenChapters::find().count);
    showStoryNews();
    addAirship();

    cover->turnBlack();
    const auto show = [this] {
        playRaidMusic(token, nullptr);
        cover->open([this] { arrive(); });
    };
    if (RaidStoryBook::hasReadStories())
        show();
    else
        playOnce(*this, STORY_Z, idea->getNovelId(), IDEA_STORIES, show);
}

// What stands on the map

// It comes anew at each visit.
void RaidIdeaLayer::addAirship()
{
    if (airship)
        airship->removeFromParent();
    airship = addScenery(*this, token, Resources::QAV::RaidIdeaQuorlith, AIRSHIP_Z);
    if (!airship)
        return;
    // A tap starts the flight in takeOff, and the animation's own "end" event leads home when it
    // is over.
    airship->getAnimation().AddEventHandler("tap_action", [this] { takeOff(); });
    airship->getAnimation().AddEventHandler("end", [] { HomeScene::returnToHome(); });
}

void RaidIdeaLayer::takeOff()
{
    if (!isFree())
        return;
    isBusy = true;
    MenuSound::play(MenuSound::DECIDE01);
    playEffect(token, Resources::Sound::RaidTrailerTakeoff);
    // Without the flight no "end" event would come, and the map would stay busy; so go home at
    // once.
    if (!playLabel(airship, "mc_Stage", "_moveout"))
        HomeScene::returnToHome();
}

void RaidIdeaLayer::updateArea()
{
    for (const Site& site : SITES) {
        const bool isThere = isRevealed(site.place);
        layout->setChildrenVisible({ site.building, site.picture }, isThere);
        // isThere is tested first, as findArea may return null for a raid that isn't there.
        layout->child(site.news)->setVisible(isThere && !findArea(site.place)->getIsPlayed());
    }
}

void RaidIdeaLayer::showStoryNews()
{
    layout->child(STORY_NEWS)
        ->setVisible(std::ranges::any_of(
            RaidStoryChapterMaster::getAll(), [](const auto& chapter) { return chapter->hasNewSectionStory(); }));
}

// The arrival

// A raid that was revealed meanwhile rises first, and one that has closed is gone. Then the next lesson is given, or
// the map is free.
void RaidIdeaLayer::arrive()
{
    isBusy = true;
    RaidIdeaAreaController::get()->updateIdeaAreaMap();
    // The first revealed raid whose picture is hidden ends the loop. openArea shows it and calls
    // arrive again, which then finds it visible and goes on.
    for (const Site& site : SITES) {
        if (!isRevealed(site.place))
            layout->hideChildren({ site.building, site.picture, site.news });
        else if (!layout->child(site.picture)->isVisible())
            return openArea(site);
    }
    // A raid that no story reveals has no introduction.
    const auto first = isRevealed(RaidIdeaAreaController::AREA_1) ? findArea(RaidIdeaAreaController::AREA_1) : nullptr;
    const bool isIntroduced = first && !first->getEventMaster()->getRequiredRaidStoryMasterId().empty();
    // Both lessons leave the map busy, so that nothing but the pointer can be used. Its tap calls
    // enterArea or onStoryButton directly, without asking isFree. The second lesson has to wait
    // until the first is no longer due.
    if (isIntroduced && RaidIdeaAreaController::shouldStartTutorialEmpress())
        teach(RaidDataObject::TutorialNovelIdEmpress, SITES[0].region, [this] { enterArea(SITES[0]); });
    else if (isIntroduced && RaidIdeaAreaController::shouldStartTutorialStory())
        teach(RaidDataObject::TutorialNovelIdStory, TOWER_REGION, [this] { onStoryButton(); });
    else
        isBusy = false;
}

void RaidIdeaLayer::openArea(const Site& site)
{
    UserSettings::resetLastAccessedRaidEvent();
    // The picture is still hidden here, but lends the flash its frame, place and scale, so that
    // the two cover each other exactly.
    const auto* picture = layout->child<Sprite>(site.picture);
    const auto flash = Sprite::createWithFrame(picture->getFrame());
    flash->setAnchorPoint(picture->getAnchorPoint());
    flash->setPosition(picture->getPosition());
    flash->setScale(picture->getScaleX(), picture->getScaleY());
    flash->setOpacity(0);
    flash->setProgram(getShader(Shader::KRVTextureFlatColorShader));
    layout->addChild(flash, FLASH_Z);
    // updateArea runs while the flash is at its brightest, so the building is there when the flash
    // fades. The steps take 0.5 + 0.5 + 0.5 + 0.5 + 1.5 = 3.5 seconds; then arrive looks for what
    // comes next.
    runAction(sequence({
        after(0.5f, [this] { playEffect(token, Resources::Sound::RaidTrailerBuilding); }),
        on(flash, easeIn(fadeIn(0.5f), 2.5f)),
        after(0.5f, [this] { updateArea(); }),
        on(flash, easeOut(fadeOut(0.5f), 2.5f)),
        delay(1.5f),
        on(flash, removeSelf()),
        call([this] { arrive(); }),
    }));
}

void RaidIdeaLayer::teach(const char* novelId, int region, std::function<void()> onTapped)
{
    // Made only when the story has finished, around the region's box at that moment.
    const auto point = [=, this] {
        const auto pointer = TutorialLayer::create(layout->child(region)->getWorldBoundingBox());
        pointer->setCallback(whileAlive(this, [=, this] {
            onTapped();
            // The cover stays down when the raid has closed meanwhile, since enterArea then goes
            // back to arrive instead of leaving.
            if (cover->isUp())
                cover->setOpacity(TutorialLayer::SHADE); // the screen darkens on from there
        }));
        addChild(pointer, POINTER_Z);
    };
    playStory(*this, STORY_Z, novelId, { .onFinished = point }, true);
}

// The ways on

void RaidIdeaLayer::setupTouchListener()
{
    const auto onBegan = [this](const Touch&) {
        hasTouchMoved = false;
        return isFree();
    };
    // Once set, the mark stays for the rest of the touch, so a drag that returns to its start
    // isn't taken for a tap.
    const auto onMoved = [this](const Touch& touch) { hasTouchMoved |= touch.getDistanceFromStart() >= SHORTEST_DRAG; };
    const auto onEnded = [this](const Touch& touch) {
        // Asked again at the end, because another tap, such as one on the airship, may have made
        // the map busy since the touch began.
        if (isFree() && !hasTouchMoved)
            onTapped(touch.location);
    };
    addListener({ .onBegan = onBegan, .onMoved = onMoved, .onEnded = onEnded });
}

void RaidIdeaLayer::onTapped(Point place)
{
    const auto isInside = [&](int region) { return layout->child(region)->getWorldBoundingBox().contains(place); };
    if (isInside(TOWER_REGION))
        return onStoryButton();
    for (const Site& site : SITES) {
        // The region alone isn't enough: it is there even when its raid isn't revealed.
        if (layout->child(site.picture)->isVisible() && isInside(site.region))
            return enterArea(site);
    }
}

void RaidIdeaLayer::enterArea(const Site& site)
{
    // A raid may close while the map is on the screen. The update then takes away its event
    // master, and arrive removes its building instead of entering it.
    RaidIdeaAreaController::get()->updateIdeaAreaMap();
    const auto area = findArea(site.place);
    const auto event = area ? area->getEventMaster() : nullptr;
    if (!event)
        return arrive();
    // Saved before the scene is opened, so the raid counts as entered even when leave ends back on
    // the map.
    area->play(true);
    // The opener holds the event itself, which keeps the master alive while the files are fetched.
    leave(filesOf<RaidEventScene>(event->getID()), [event](const AssetToken& granted) {
        const auto scene = RaidEventScene::create(granted, event->getID(), RaidEventScene::PreviousScene::IDEA);
        if (scene)
            Director::getInstance().replaceScene(scene);
        return static_cast<bool>(scene);
    });
}

void RaidIdeaLayer::onStoryButton()
{
    leave(filesOf<RaidStoryScene>(), [](const AssetToken& granted) {
        const auto scene = RaidStoryScene::create(granted);
        if (scene)
            Director::getInstance().pushScene(scene);
        return static_cast<bool>(scene);
    });
}

// A way that leads nowhere ends here again.
void RaidIdeaLayer::leave(AssetNames files, std::function<bool(const AssetToken&)> open)
{
    isBusy = true;
    MenuSound::play(MenuSound::DECIDE01);
    // The way back for openScreen, and for an opener that returns false. It ends in arrive, which
    // can set the map free again.
    const auto stay = [this] { cover->open([this] { arrive(); }); };
    cover->close([=, this] {
        openScreen({ this, stay }, files, [=](const AssetToken& granted) {
            if (!open(granted))
                stay();
        });
    });
}

}
