/*
 * Shows the boss of a raid spot with its limits, attributes and resistances, and checks whether
 * the player may start the battle. init finds the master data and the player's record, then setup
 * builds the screen, directly in the lesson and through playOnce otherwise. The menu is built
 * hidden and appears at an event of the background animation. From then on isFree guards the
 * input, with lock held while a dialog or the road to the quest is open. Subclasses can replace
 * the contents, the price and what the start button does.
 */
#include "game/screens/raid/boss/RaidEventDialog.h"

#include "engine/text/Label.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/raids/RaidAttributeMaster.h"
#include "game/master/raids/RaidCampaignMaster.h"
#include "game/master/raids/RaidEventMaster.h"
#include "game/master/raids/RaidSpotMaster.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/quest/questRefusals.h"
#include "game/screens/raid/RaidCostRecoverDialog.h"
#include "game/screens/raid/RaidIdeaAreaController.h"
#include "game/screens/raid/boss/RaidDeckLayer.h"
#include "game/screens/raid/boss/RaidEventDialogScrollLayer.h"
#include "game/screens/raid/shared/playOnce.h"
#include "game/screens/raid/shared/raidMusic.h"
#include "game/screens/story/NovelLayer.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/UIUtil.h"
#include "game/ui/animation/movies.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/layout/tabs.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/shaders/Shaders.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/ui/units/EvolveHintDialog.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/raids/RaidBattle.h"
#include "game/userdata/raids/RaidCost.h"
#include "game/userdata/raids/RaidEvent.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

// These must agree with the layout. NO_UNITS counts on to 88 and BORDER_SCORE to 91, and both also
// stand as plain numbers in STATUS_PARTS, so an entry put in before them would shift them away
// from their nodes.
enum Tag {
    NAME = 1,
    DIFFICULTY = 3,
    CAMPAIGN = 6,
    APPEARANCE_TIME = 8,
    BATTLE_TIME = 13,
    COST = 19,
    MEMBER_LIMIT = 24,
    COUNT_LIMIT = 32,
    START = 47,
    RESIST_LIST = 87,
    NO_UNITS,
    CLOSE = 90,
    BORDER_SCORE,
    STATUS_BOX = 98,
};

// Indexed by TAB, the status first and the resistances second.
constexpr TabTags TABS[] = { { 70, { 70, STATUS_BOX }, { 71 } }, { 74, { 74, RESIST_LIST }, { 82 } } };

// What lies in the status tab, and moves with it.
constexpr int STATUS_PARTS[] = { 6, 8, 10, 11, 12, 13, 15, 18, 32, 23, 33, 24, 26, 28, 91, 93, 95, 97, 29, 31, 5, 62,
    63, 84, 64, 65, 85, 66, 67, 86, 68, 69, 34, 80, 81, 83, 52, 36, 38, 88, 54, 56, 58, 60, 39, 40, 41, 42, 53, 19, 21,
    99 };

// The movie within the background animation that the boss's picture follows in update.
constexpr char BOSS_MOVIE[] = "mc_Modal_Enemy";
constexpr Color SILHOUETTE{ 35, 37, 56 };
constexpr uint8_t DARKNESS = 234;
// Close to the largest 32-bit int, to lie above the rest of the dialog. The pointer is one higher
// than the story.
enum Z { STORY_Z = 2147483645, POINTER_Z };
constexpr float FINGER_SHIFT = -100;

}

void RaidEventDialog::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::QAV::RaidEventTopModal, Resources::Layout::RaidEventTopModal, Resources::Font::UI);
    RaidDeckLayer::getRequiredAssets(files);
    RaidCostRecoverDialog::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    RaidEventDialogScrollLayer::getRequiredAssets(files);
    EvolveHintDialog::getRequiredAssets(files);
    UnitNode::getRequiredAssets(files);
    addRaidMusic(files, nullptr);
}

void RaidEventDialog::getRequiredContentAssets(AssetNames& files, const std::string& eventMasterId)
{
    // Covers all spots of the event, not just one. An unknown event leaves the loop without a
    // turn, and a spot is skipped if its enemy or unit can't be found.
    const auto shown = RaidEventMaster::get(eventMasterId);
    for (const std::string& spotId : shown ? shown->getSpotMasterIdList() : std::vector<std::string>()) {
        const auto place = RaidSpotMaster::get(spotId);
        const auto enemy = place ? RaidEnemyMaster::get(place->getRaidEnemyId()) : nullptr;
        const auto unit = enemy ? UnitMaster::get(enemy->getUnitMasterId()) : nullptr;
        if (!unit)
            continue;
        files.insert(unit->getImagePath());
        RequiredUnits(enemy->getTriggerUnitList()).getRequiredContentAssets(files);
    }
    addRaidMusic(files, shown.get());
    NovelLayer::getRequiredContentAssets(files, RaidDataObject::TutorialNovelIdEvent2);
}

bool RaidEventDialog::init(const AssetToken& granted, const std::string& eventMasterId, const std::string& spotMasterId)
{
    // findMasters has to run first: it fills record and spot, which the lines below use.
    if (!ModalLayer::init() || !findMasters(eventMasterId, spotMasterId))
        return false;
    const auto place = record ? record->getSpot(spotMasterId) : nullptr;
    if (!place)
        return false;
    token = granted;
    attributes = place->getRaidAttributeList();
    isTutorial = RaidIdeaAreaController::isLessonDueIn(eventMasterId);
    setAndroidBackButtonEnabled(false); // until the menu shows
    // The lesson skips the spot's own story, as showMenu starts the tutorial's. Otherwise the menu
    // doesn't exist until playOnce calls back, which can be after init has returned.
    if (isTutorial)
        setup();
    else
        playOnce(*this, STORY_Z, spot->getNovelId(), SPOT_STORIES, [this] { setup(); });
    return true;
}

bool RaidEventDialog::findMasters(const std::string& eventMasterId, const std::string& spotMasterId)
{
    setOpacity(DARKNESS);
    event = RaidEventMaster::get(eventMasterId);
    spot = RaidSpotMaster::get(spotMasterId);
    boss = spot ? RaidEnemyMaster::get(spot->getRaidEnemyId()) : nullptr;
    record = RaidEvent::get(eventMasterId);
    // The boss is found through the spot, so this covers the spot too. record isn't tested here
    // and may be null.
    return event && boss;
}

void RaidEventDialog::setup()
{
    playRaidMusic(token, event.get());
    build();
}

void RaidEventDialog::build()
{
    addBackground();
    addBoss();
    addMenu();
    // Run once by hand, so that the boss has its pose before the first scheduled update.
    update(0);
    scheduleUpdate();
}

void RaidEventDialog::addBackground()
{
    const auto animation = QAVNode::create(assetPath(token, Resources::QAV::RaidEventTopModal));
    if (!animation)
        return;
    animation->setPosition({ ScreenResolution::getOffsetXForSuperWideScreen(), visibleSize().height });
    // The menu waits for this moment of the animation. If there is no animation, background stays
    // null and addMenu shows the menu itself.
    animation->getAnimation().AddEventHandler("status", [this] { showMenu(); });
    background = add(animation);
}

// A boss that the player has never beaten is only a shape.
void RaidEventDialog::addBoss()
{
    const auto unit = UnitMaster::get(boss->getUnitMasterId());
    if (!unit)
        return;
    picture = add(AssetFileUtils::getSprite(token, unit->getImagePath()));
    if (!checkIsDefeated()) {
        picture->setProgram(getShader(Shader::KRVTextureFlatColorShader));
        picture->setColor(SILHOUETTE);
    }
}

// A spot without a record counts as not defeated. Being virtual, this lets the dialog of a running
// battle judge by other data.
bool RaidEventDialog::checkIsDefeated() const
{
    const auto place = record ? record->getSpot(spot->getId()) : nullptr;
    return place && place->getIsDefeated();
}

void RaidEventDialog::addMenu()
{
    menu = addScreenLayout(*this, token, Resources::Layout::RaidEventTopModal);
    status = menu->child(STATUS_BOX);
    for (const int tag : STATUS_PARTS) {
        // The Ref keeps the node alive between its two parents. It takes its z-order and tag
        // along, so that it is drawn in the same order and can still be found by tag.
        if (const Ref<Node> moved = menu->getChildByTag(tag)) {
            moved->removeFromParent();
            status->addChild(moved, moved->getLocalZOrder(), tag);
        }
    }
    fillMenu();
    menu->onTap(START, [this] { onSupporterClicked(); });
    // Closing by button takes the same way as the back key, with the same check and sound.
    menu->onTap(CLOSE, [this] { onAndroidBackKeyPressed(); });
    touchListener->handlers.onBegan = [this](const Touch& touch) { return touchTab(touch.location); };
    setActiveTab(STATUS);
    // Hidden until showMenu, which also keeps isFree false, so touches on the tabs do nothing yet.
    menu->setVisible(false);
    if (!background)
        showMenu();
}

void RaidEventDialog::fillMenu()
{
    const auto unit = UnitMaster::get(boss->getUnitMasterId());
    menu->write(NAME, unit ? unit->getName() : "");
    menu->write(DIFFICULTY, tableText("raid_event_modal_difficulty", boss->getDifficulty()));
    // A limit below 1 means that there is none and gets a text instead of a number.
    const int countLimit = boss->getBattleCountLimit();
    part<Label>(COUNT_LIMIT)
        ->setString(countLimit < 1 ? tableText("raid_battle_count_no_limit") : std::to_string(countLimit));
    // Padded to two places, so 5 is written as " 5" and 12 as "12".
    part<Label>(MEMBER_LIMIT)->setString(fmt::format("{:2}", boss->getBattleMemberLimit()));
    part<Label>(APPEARANCE_TIME)->setString(Time::getLimitTimeAt(boss->getAppearTimeLimit()));
    part<Label>(BATTLE_TIME)->setString(Time::getLimitTimeAt(boss->getBattleTimeLimit()));
    part<Label>(BORDER_SCORE)->setString(tableText("raid_event_modal_requried_score", boss->getRewardBorderScore()));

    // Each slot is cleared first, so one without an attribute stays empty. With two attributes,
    // slots 0 and 1 are shown again and the others remain hidden.
    for (size_t index = 0; index < ATTRIBUTES.texts.size(); ++index) {
        for (const auto& marks : { ATTRIBUTES.active, ATTRIBUTES.inactive, ATTRIBUTES.unconditional, ATTRIBUTES.texts })
            part(marks[index])->setVisible(false);
        showAttribute(index, ATTRIBUTES.inactive);
    }
    // Kept as a member, because onSupporterClicked asks the same object whether the requirement is
    // met.
    units = RequiredUnits(boss->getTriggerUnitList());
    units.show(token, *status, UNITS, [this](const std::shared_ptr<Unit2>& pressed) { showUnitHint(pressed); });
    part(NO_UNITS)->setVisible(units.getEntries().empty());
}

// One that depends on nobody has a mark of its own.
void RaidEventDialog::showAttribute(size_t index, const std::array<int, 4>& marks) const
{
    // A slot past the end of the list, an empty entry and an attribute missing from the tables all
    // leave the slot hidden.
    const auto drawn = index < attributes.size() ? attributes[index] : nullptr;
    const auto attribute = drawn ? RaidAttributeMaster::get(drawn->getRaidAttributeMasterId()) : nullptr;
    if (!attribute)
        return;
    part(hasConditions(*attribute) ? marks[index] : ATTRIBUTES.unconditional[index])->setVisible(true);
    part<Label>(ATTRIBUTES.texts[index])->setString(attribute->getDescription());
    part(ATTRIBUTES.texts[index])->setVisible(true);
}

// One of race, rarity and element is enough. A rarity of 0 with neither race nor element depends
// on nobody.
bool RaidEventDialog::hasConditions(const RaidAttributeMaster& attribute)
{
    return !attribute.getUnitRaceMasterId().empty() || attribute.getUnitRarity() >= 1
        || !attribute.getUnitElement().empty();
}

void RaidEventDialog::showMenu()
{
    menu->setVisible(true);
    // Only now, because the tutorial ends by pointing at the start button, which has to be
    // visible.
    if (isTutorial)
        startTutorial();
}

bool RaidEventDialog::isFree() const
{
    // Needs the menu, so it can't be called before build has made it.
    return menu->isVisible() && !lock.isHeld() && !isDismissing;
}

void RaidEventDialog::update(float seconds)
{
    ModalLayer::update(seconds);
    // Set anew on each update, which lifts the block from init once the menu shows. During the
    // lesson the back key stays off.
    setAndroidBackButtonEnabled(isFree() && !isTutorial);
    syncSpriteWithQAVMovie(picture, background ? background->findMovie(BOSS_MOVIE) : nullptr,
        { ScreenResolution::getOffsetXForSuperWideScreen(), visibleSize().height });
    if (std::exchange(shownAt, Time::now()) != shownAt)
        showCost();
}

// The cost

int RaidEventDialog::getShownPrice() const
{
    // The price before any campaign. It is only for display: onSupporterClicked reads the boss's
    // cost directly, so a subclass that shows another price has to replace that method too.
    return boss->getRaidCost();
}

void RaidEventDialog::showCost()
{
    const auto campaign = RaidCampaignMaster::getEnableCampaign(event->getID(), RaidCampaignMaster::COST);
    part(CAMPAIGN)->setVisible(campaign != nullptr);
    if (campaign)
        part<Label>(CAMPAIGN)->setString(campaign->getDescription());

    const auto stored = RaidCost::get();
    // No stored cost counts as 0, and neither number is shown below 0. Holding 3 at a price of 5
    // wraps the text in the shortage wording; holding 5 leaves it plain.
    const int held = stored ? std::max(stored->getCost(), 0) : 0;
    const int price = std::max(RaidCampaignMaster::getPrice(event->getID(), getShownPrice()), 0);
    const std::string text = tableText("common_number4", held, price);
    part<Label>(COST)->setString(price > held ? tableText("raid_shortage", text) : text);
}

// The tabs

void RaidEventDialog::setActiveTab(TAB tab)
{
    // Stores the new tab and compares the old one in a single step, so a repeated call changes
    // nothing.
    if (std::exchange(activeTab, tab) == tab)
        return;
    markOpenTab(*menu, TABS, tab);
    if (tab == STATUS)
        return;
    // The list is built when its tab is first opened and kept afterwards; later visits only scroll
    // it back to the top.
    if (resists)
        childOf<FastScrollView>(menu->child(RESIST_LIST), 1)->scrollToTop();
    else
        listResists();
}

bool RaidEventDialog::touchTab(Point location)
{
    const auto touched = findTabAt(*menu, TABS, location);
    // The lesson keeps the player on the status tab. As long as a dialog is open or the menu is
    // hidden, isFree refuses as well.
    if (touched && TAB(*touched) != activeTab && isFree() && !isTutorial) {
        MenuSound::play(MenuSound::DECIDE01);
        setActiveTab(TAB(*touched));
    }
    return true;
}

std::vector<std::shared_ptr<RaidResistInfo>> RaidEventDialog::getRaidResistInfoList() const
{
    std::vector<std::shared_ptr<RaidResistInfo>> rows;
    // A boss without a resistance group gives an empty list, for which the scroll layer has a
    // text.
    const auto& group = boss->getRaidResistGroupMaster();
    for (const auto& resist :
        group ? group->getRaidResistMasterList() : std::vector<std::shared_ptr<RaidResistMaster>>()) {
        if (resist && resist->getVisible())
            rows.push_back(std::make_shared<RaidResistInfo>(resist));
    }
    return rows;
}

void RaidEventDialog::listResists()
{
    // Within the RESIST_LIST node, child 1 is the scroll view and child 2 its bar.
    auto* view = childOf<FastScrollView>(menu->child(RESIST_LIST), 1);
    auto* bar = childOf<VerticalScrollBar>(menu->child(RESIST_LIST), 2);
    const auto list = RaidEventDialogScrollLayer::create(token, getRaidResistInfoList());
    list->fillView(*view, *bar, "raid_event_modal_resist_no_item");
    list->setOnTouchCallback([=, this](Node*, Point place, const std::shared_ptr<RaidResistInfo>& row) {
        const auto& resist = row->getResistMaster();
        // The list stays alive when the other tab is opened, so the tab is tested here. The place
        // is tested because rows can reach beyond the view.
        if (!resist || !isFree() || activeTab != RESIST || !UIUtil::containLocation(view, place))
            return;
        MenuSound::play(MenuSound::DECIDE01);
        showAndWait(CommonDialog::createWithTitle(token, resist->getName(), resist->getDescription()));
    });
    resists = list;
}

// The way into the battle

void RaidEventDialog::showAndWait(const Ref<AbsDialog>& dialog)
{
    // lock.hold() runs while the callback is being made, so the dialog is already guarded when it
    // shows. free() comes first, since the steps that follow may need isFree to be true again.
    dialog->setDismissedCallback(whileAlive(this, [this, free = lock.hold()] {
        free();
        // The dialog may have been the one that recovers cost, so the shown amount is brought up
        // to date.
        showCost();
        // The lesson can end here but not begin: once isTutorial is false, the && keeps it so.
        // While it is still due, the finger points at the start button again.
        isTutorial = isTutorial && RaidIdeaAreaController::isLessonDueIn(event->getID());
        if (isTutorial)
            pointAtStart();
    }));
    dialog->show();
}

void RaidEventDialog::onSupporterClicked()
{
    if (!isFree())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    const auto battles = RaidBattle::get();
    const auto stored = RaidCost::get();
    const auto refuse = [this](const char* text) { showAndWait(CommonDialog::create(token, tableText(text))); };
    // The checks run in a fixed order and the first that fails gives the answer, so the player
    // sees one reason at a time. The units come last, after everything that would stop any team.
    if (!Schedule::canPlay(event->getScheduleId()))
        return refuse("api_unscheduled_error");
    if (battles && std::ssize(battles->battleList) >= RaidBattle::MAX_CONCURRENT_BATTLE_COUNT)
        return refuse("raid_event_modal_max_concurrent_battle");
    if (const auto notice = createFullBoxNotice(token))
        return showAndWait(notice);
    // Without a stored cost the player can't pay. At a price of 5, holding 5 goes on and holding 4
    // opens the recovery dialog.
    if (!stored || stored->getCost() < RaidCampaignMaster::getPrice(event->getID(), boss->getRaidCost()))
        return showAndWait(RaidCostRecoverDialog::create(token));
    // Asked before isMet, so that a shortage gets its own text rather than the general one.
    if (units.isShort())
        return refuse("raid_event_modal_shortage_unit");
    if (!units.isMet())
        return refuse("raid_favorite_required_unit");
    showSupporter();
}

void RaidEventDialog::showSupporter()
{
    const RaidChoice choice{
        .type = RaidQuestType::SPOT,
        .event = event,
        .spot = spot,
        .enemy = boss,
        .attributes = attributes,
        .isHost = true,
    };
    const auto road = RaidDeckLayer::create(token, choice);
    // The lock is held for as long as the road lasts. The road owns this callback, so it is
    // captured as a plain pointer, and choice is copied because the local one is gone by then.
    road->setOnDismissedCallback([this, choice, road = road.get(), free = lock.hold()] {
        // Has to come first: onAndroidBackKeyPressed returns at once while the lock is held, and
        // the dialog would stay open.
        free();
        if (road->getIsExpiredBattleAt())
            return onAndroidBackKeyPressed();
        if (isTutorial)
            return startTutorial();
        // A start whose answer got lost may have begun the battle. The cards find out.
        if (UserSettings::getIsFailedRaidQuestStart(choice.findId()))
            onAndroidBackKeyPressed();
    });
    addChild(road);
    // Called last, since the road may come back within this call and then needs its callback and
    // its parent.
    road->showSupporter();
}

void RaidEventDialog::startTutorial()
{
    const auto onFinished = [this] { pointAtStart(); };
    // The finger appears only after the story, so that it doesn't point at a button the story
    // still covers.
    playStory(*this, STORY_Z, RaidDataObject::TutorialNovelIdEvent2, { .onFinished = onFinished }, true);
}

void RaidEventDialog::pointAtStart()
{
    const auto pointer = TutorialLayer::create(UIUtil::getGlobalBoundingRect(menu->child(START)));
    pointer->addFingerPoint(FINGER_SHIFT, 0);
    // A tap on the pointer goes through onSupporterClicked with all its checks. If one refuses,
    // showAndWait brings the finger back while the lesson is due.
    pointer->setCallback(whileAlive(this, [this] { onSupporterClicked(); }));
    addChild(pointer, POINTER_Z);
}

void RaidEventDialog::showUnitHint(const std::shared_ptr<Unit2>& unit)
{
    // Closed during the lesson, whose one way forward is the start button.
    if (!isFree() || isTutorial)
        return;
    MenuSound::play(MenuSound::DECIDE01);
    const auto hint = EvolveHintDialog::create(token);
    hint->setUnit(unit);
    showAndWait(hint);
}

void RaidEventDialog::onAndroidBackKeyPressed()
{
    // Also reached from the close button and from the road's callback, so the check is made here
    // and not left to the disabled back key.
    if (!isFree())
        return;
    MenuSound::play(MenuSound::CANCEL);
    dismiss();
}

}
