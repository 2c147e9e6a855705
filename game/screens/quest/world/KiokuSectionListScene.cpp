/*
 * Hosts the pages of the memory sections, with a header above and a section's quest list on top.
 * It can open out of a light that hides the header and the page's layout until the animation calls
 * for them. The header's buttons, the back key and a dialog over the quest list all leave through
 * goBackToHomeScene(), which fades to white and pops the scene. The pages are made on demand from
 * `place`, so its chapter must not be null.
 */
#include "game/screens/quest/world/KiokuSectionListScene.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "engine/timeline/QAVNode.h"
#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/screens/quest/QuestMenuLayer.h"
#include "game/screens/quest/world/KiokuSectionGestureLayer.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/ZOrder.h"
#include "game/ui/layers/ModalLayer.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/swallowTouches.h"
#include "game/userdata/UserData.h"
#include "game/userdata/quests/UnlockSection.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

enum Z { PAGES_Z = 1, HEADER_Z, LIGHT_Z = ZOrder::LOADING };

constexpr float APPEAR_SECONDS = 0.6f;
constexpr float LEAVE_SECONDS = 1;
constexpr float EASING = 2.5f;

}

void KiokuSectionListScene::open()
{
    const auto scenario = ScenarioMaster::get(ScenarioMaster::KIOKU_SCENARIO_ID);
    // Without a chapter there would be no sections to page through, so nothing opens.
    const auto chapter = ChapterMaster::getChapterBy(scenario);
    if (chapter)
        openScreen<KiokuSectionListScene>(QuestPlace{ scenario, chapter, nullptr }, true);
}

void KiokuSectionListScene::getRequiredAssets(AssetNames& files)
{
    HeaderNode::getRequiredAssets(files);
    KiokuSectionListLayer::getRequiredAssets(files);
    QuestMenuLayer::getRequiredAssets(files);
    addAssets(files, Resources::Music::WorldMemory, Resources::QAV::WarpOut);
}

bool KiokuSectionListScene::init(const AssetToken& newToken, const QuestPlace& newPlace, bool warpOut)
{
    place = newPlace;
    if (!SceneBase::init(newToken))
        return false;

    header = add(HeaderNode::create(token), HEADER_Z);
    header->setCurrencyMode(HeaderNode::USER_INFO);
    const auto leave = [this] {
        goBackToHomeScene();
        return true;
    };
    header->setOnBackButtonClicked(leave);
    header->setOnHomeButtonClicked(leave);

    const auto createPage = [this](int page) {
        auto layer = KiokuSectionListLayer::create(token, *place.chapter, page);
        layer->setOnSectionSelected([this](const auto& section) { openSection(section); });
        return layer;
    };
    pages = add(KiokuSectionGestureLayer::create(createPage), PAGES_Z);
    // The flag is read while the first page is being shown, so it is set just before and put back
    // right after; later turns have their black again.
    pages->setIsAddedBlackLayer(!warpOut); // the light does without
    pages->showFirstView(getFirstPage());
    pages->setIsAddedBlackLayer(true);
    // Has to follow showFirstView(), because it dims the layout of the page that this creates.
    if (warpOut)
        warpIn();
    return true;
}

// The page of the last section that memories have opened.
int KiokuSectionListScene::getFirstPage() const
{
    const auto opened = UserData::getInstance()->getUnlockSection();
    const auto& sections = place.chapter->getSections();
    // Searches from the end, so the first hit is the last opened section: index 8 gives page 8 / 6
    // = 1. With no record or no hit, the list starts at page 0.
    for (int index = static_cast<int>(sections.size()) - 1; opened && index >= 0; --index) {
        if (opened->isUnlockSection(sections[index]->getID()))
            return index / KiokuSectionListLayer::SLOTS;
    }
    return 0;
}

// Until the light has gone, only the map can be seen, and nothing can be pressed.
void KiokuSectionListScene::warpIn()
{
    // Without the animation, the header and the layout simply stay visible and the back key stays
    // on.
    const auto light = QAVNode::create(assetPath(token, Resources::QAV::WarpOut));
    if (!light)
        return;
    const std::vector<Ref<Node>> late{ header, pages->getPage()->getUILayer() };
    for (const auto& node : late) {
        node->setCascadeOpacityEnabled(true);
        node->setOpacity(0);
    }
    // The light swallows touches but not the back key, so that is turned off separately. The
    // animation has to raise both "showUI" and "end": the first brings the dimmed nodes back, the
    // second restores the key and removes the light.
    setIsAndroidBackKeyEnabled(false);
    swallowTouches(light);
    light->setPosition({ ScreenResolution::getOffsetXForSuperWideScreen(), visibleSize().height });
    light->getAnimation().AddEventHandler("showUI", [late] {
        for (const auto& node : late)
            node->runAction(easeOut(fadeIn(APPEAR_SECONDS), EASING));
    });
    // The handler is kept by the light's own animation, so it takes a plain pointer; a Ref would
    // make the light keep itself alive.
    light->getAnimation().AddEventHandler("end", [this, light = light.get()] {
        setIsAndroidBackKeyEnabled(true);
        light->removeFromParent();
    });
    addChild(light, LIGHT_Z);
}

void KiokuSectionListScene::openSection(const std::shared_ptr<SectionMaster>& section)
{
    // `questMenu` doesn't own the list, so it locks to null once the list is gone. Until then a
    // second tap opens nothing, and neither does a tap while a page is moving.
    if (pages->isMoving() || questMenu.lock())
        return;
    const auto list = QuestMenuLayer::create(token, { place.scenario, place.chapter, section });
    questMenu = list;
    list->show();
}

bool KiokuSectionListScene::goBackToHomeSceneFromModalLayer(ModalLayer* layer)
{
    const auto list = questMenu.lock();
    // False means that nothing was done here: there is no dialog to close, or no quest list
    // beneath it.
    if (!layer || !list)
        return false;
    layer->dismiss();
    // Set before the list is dismissed, as the dismissal is what sets off the way home.
    list->setOnWillDismissCallback([this] { goBackToHomeScene(); });
    list->dismissSilently();
    return true;
}

void KiokuSectionListScene::goBackToHomeScene()
{
    // Only the first call counts. A second one would run the ending again and pop one scene too
    // many.
    if (std::exchange(isLeaving, true))
        return;
    setListenersPausedInSubtree(true);
    auto light = ColorLayer::create({ 255, 255, 255, 255 });
    light->setOpacity(0);
    light->runAction(fadeIn(LEAVE_SECONDS));
    addChild(light, LIGHT_Z);
    // The scene grows to double size while the white covers it, and is popped when both are
    // complete after one second.
    runAction(
        sequence({ easeIn(scaleTo(LEAVE_SECONDS, 2), EASING), call([] { Director::getInstance().popScene(); }) }));
}

void KiokuSectionListScene::onEnter()
{
    SceneBase::onEnter();
    // Runs at each entry, not just the first, so the header is up to date and the music plays
    // again after a return from another scene.
    showLatestHeader();
    BgmEngine::getInstance()->play(assetPath(token, Resources::Music::WorldMemory));
}

void KiokuSectionListScene::onAndroidBackKeyPressed()
{
    // An open layer gets the key first. Only when there is none does the key leave the scene, and
    // then only while it is allowed.
    if (getTopBackableLayer())
        return SceneBase::onAndroidBackKeyPressed();
    if (!isBackKeyAllowed())
        return;
    playBackKeySound();
    goBackToHomeScene();
}

}
