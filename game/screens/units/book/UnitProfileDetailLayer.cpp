// What the page shows.
#include "game/screens/units/book/UnitProfileDetailLayer.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/profiles/UnitProfileMaster.h"
#include "game/screens/units/book/UnitProfileNovelLayer.h"
#include "game/screens/units/book/UnitProfileProfileLayer.h"
#include "game/screens/units/book/UnitProfileStatusLayer.h"
#include "game/screens/units/book/UnitProfileVoiceLayer.h"
#include "game/screens/units/book/bookTags.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/units/circles.h"

#include <algorithm>

namespace korvan {

using namespace engine;
using namespace bookTags;

namespace {

constexpr char RACE_SEPARATOR[] = "・";
enum ScrollTag { VIEW = 1, BAR };

std::shared_ptr<UnitProfileMaster> profileOf(const Unit2& unit)
{
    return UnitProfileMaster::get(unit.getUnitMasterId(), false);
}

}

void UnitProfileDetailLayer::getRequiredAssets(AssetNames& files)
{
    AbilityRow::getRequiredAssets(files);
    UnitProfileStatusLayer::getRequiredAssets(files);
    UnitProfileProfileLayer::getRequiredAssets(files);
    UnitProfileNovelLayer::getRequiredAssets(files);
    UnitProfileVoiceLayer::getRequiredAssets(files);
    getCircleAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    addAssets(files, Resources::Layout::DictionaryUnitProfile);
}

void UnitProfileDetailLayer::getRequiredContentAssets(AssetNames& files, const Unit& unit)
{
    UnitProfileProfileLayer::getRequiredContentAssets(files, unit);
    UnitProfileStatusLayer::getRequiredContentAssets(files, unit);
    AbilityRow::getRequiredContentAssets(files, unit);
    if (const auto& master = unit->getUnitMaster())
        files.insert(master->getImagePath());
    if (const auto profile = profileOf(*unit))
        UnitProfileNovelLayer::getRequiredContentAssets(files, profile->getUnitNovelMasterIds());
    UnitProfileVoiceLayer::getRequiredContentAssets(files, UnitProfileMaster::getVoicesOf(unit->getUnitMasterId()));
}

bool UnitProfileDetailLayer::init(const AssetToken& granted)
{
    token = granted;
    rootNode = loadLayout(token, Resources::Layout::DictionaryUnitProfile);
    rootNode->setPositionX(ScreenResolution::getOffsetXForSuperWideScreen());
    rootNode->hideChildren(UNUSED);
    addChild(rootNode);
    return true;
}

void UnitProfileDetailLayer::setUnit(const Unit& shown, Unit2::GAINED_PROFILE_STATUS status)
{
    unit = shown;
    profileStatus = status;
    setupUnitDescription();
    rootNode->hideChildren({ FULLSCREEN_PICTURE });
    detailPage::showUnitPicture(*rootNode, PICTURE, PICTURE_COVER, token, *unit, isMasked());
    setupTransformation();
    setupScrollView();
    setupAbility();
    setupTouchListener();
}

void UnitProfileDetailLayer::setUnitFullscreen(const Unit& shown, Unit2::GAINED_PROFILE_STATUS status)
{
    unit = shown;
    profileStatus = status;
    isFullscreen = true;
    setupUnitDescription();
    detailPage::showUnitPicture(*rootNode, FULLSCREEN_PICTURE, PICTURE_COVER, token, *unit, isMasked());
    hideNormalScreen();
    setupTouchListener();
}

void UnitProfileDetailLayer::setupUnitDescription()
{
    detailPage::showUnit(*rootNode, DETAILS, *unit, RACE_SEPARATOR, isMasked());
    detailPage::showVoiceActor(*rootNode, VOICE_ACTOR, *unit);
}

void UnitProfileDetailLayer::setupTransformation()
{
    const bool hasOtherForm = detailPage::getTransformation(*unit) != nullptr;
    detailPage::write(*rootNode, TRANSFORMED_FORM_LABEL, tableText("unit_transformation"));
    detailPage::write(*rootNode, BASE_FORM_LABEL, tableText("unit_normal"));
    rootNode->child(TRANSFORMATION_BUTTON)->setVisible(hasOtherForm);
    rootNode->child(BASE_FORM_LABEL)->setVisible(hasOtherForm && unit->getCanTransform());
    rootNode->child(TRANSFORMED_FORM_LABEL)->setVisible(hasOtherForm && !unit->getCanTransform());
}

void UnitProfileDetailLayer::setupAbility()
{
    if (!isMasked())
        abilities.build(*rootNode, ABILITIES, token, unit);
}

void UnitProfileDetailLayer::setupScrollView()
{
    const auto letGo = whileAlive(this, [this] { clearTouchParam(); });
    scrollView = childOf<FastScrollView>(rootNode->child(SCROLL), VIEW);
    const auto addTab = [this](ACTIVE_TAB tab, const auto& layer) {
        layer->setVisible(false);
        scrollView->getScrollLayer()->addChild(layer);
        tabs[tab] = layer;
        hasTabs[tab] = true;
    };

    const auto status = UnitProfileStatusLayer::create(token);
    status->setUnitStatus(unit, scrollView, isMasked());
    addTab(STATUS, statusLayer = status);
    hasTabs[STATUS] = !unit->isMaterialUnit();

    const auto profile = profileOf(*unit);
    const auto who = UnitProfileProfileLayer::create(token);
    who->setProfile(unit, scrollView, profileStatus);
    if (who->isVisibleProfileContents())
        addTab(PROFILE, profileLayer = who);
    if (const auto stories = profile ? profile->getUnitNovelMasterIds() : std::vector<std::string>();
        !stories.empty()) {
        const auto list = UnitProfileNovelLayer::create(token);
        list->setUnitNovel(stories, scrollView, letGo);
        addTab(STORY, list.get());
    }
    if (const auto voices = UnitProfileMaster::getVoicesOf(unit->getUnitMasterId())) {
        const auto list = UnitProfileVoiceLayer::create(token);
        list->setProfileVoice(voices, scrollView, letGo, profileStatus);
        addTab(VOICE, list.get());
    }
    adjustTabView();
    selectTab(hasTabs[PROFILE] ? PROFILE : STATUS);
}

void UnitProfileDetailLayer::changeActiveTabView(ACTIVE_TAB tab)
{
    if (hasTabs[tab])
        selectTab(tab);
}

void UnitProfileDetailLayer::selectTab(ACTIVE_TAB tab)
{
    activeTab = tab;
    for (int index = 0; index < TAB_COUNT; ++index) {
        const bool isActive = index == tab;
        rootNode->child(TAB_BUTTONS[index].idle)->setVisible(hasTabs[index] && !isActive);
        rootNode->child(TAB_BUTTONS[index].active)->setVisible(hasTabs[index] && isActive);
        if (tabs[index])
            tabs[index]->setVisible(isActive);
    }
    // A short tab hangs from the top.
    const Size window = scrollView->getContentSize();
    const float height = std::max(tabs[tab]->getContentSize().height, window.height);
    tabs[tab]->setPositionY(height - tabs[tab]->getContentSize().height);
    scrollView->setScrollSize({ window.width, height });
    scrollView->scrollToTop();
    childOf<VerticalScrollBar>(rootNode->child(SCROLL), BAR)->setScrollHeight(height);
}

// The buttons that are left stand side by side from the left.
void UnitProfileDetailLayer::adjustTabView()
{
    for (int TabButton::* part : { &TabButton::label, &TabButton::idle, &TabButton::active }) {
        std::array<Point, TAB_COUNT> places; // all read before anything moves
        std::ranges::transform(TAB_BUTTONS, places.begin(),
            [&](const TabButton& button) { return rootNode->child(button.*part)->getPosition(); });
        int taken = 0;
        for (int index = 0; index < TAB_COUNT; ++index) {
            Node* node = rootNode->child(TAB_BUTTONS[index].*part);
            node->setVisible(hasTabs[index]);
            if (hasTabs[index])
                node->setPosition(places[taken++]);
        }
    }
}

bool UnitProfileDetailLayer::getShowMultiSkill() const
{
    return statusLayer->getShowMultiSkill();
}

void UnitProfileDetailLayer::setShowMultiSkill(bool show)
{
    statusLayer->setShowMultiSkill(show);
}

// The name, the element and the rarity stay.
void UnitProfileDetailLayer::hideNormalScreen()
{
    rootNode->hideChildren({ SCROLL, SCROLL_WINDOW, DETAILS.number, DETAILS.races, VOICE_ACTOR, PICTURE, ABILITY_INFO,
        PICTURE_COVER, 31, TRANSFORMATION_BUTTON, BASE_FORM_LABEL, TRANSFORMED_FORM_LABEL });
    for (const auto& [label, idle, active] : TAB_BUTTONS)
        rootNode->hideChildren({ label, idle, active });
}

}
