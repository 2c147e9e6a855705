/*
 * Shows a quest's missions as rows in a scrolling list. create sorts the missions, writes earlier
 * achievements into their shared MissionData and stores them in the dialog before init, so that
 * they are in place when setupContent builds the rows. A mission belongs either to the quest or to
 * event points, and this kind decides its order, where its history is looked up, its marks and its
 * reward text.
 */
#include "game/ui/dialogs/MissionCheckDialog.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/assetPath.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/NumberUtil.h"
#include "game/base/StringResource.h"
#include "game/base/StringUtil.h"
#include "game/base/leadingNumber.h"
#include "game/master/gacha/GachaTicketMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/userdata/events/EventPointManager.h"
#include "game/userdata/quests/MissionData.h"
#include "game/userdata/quests/QuestBook.h"

#include <ranges>

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    SCROLL_VIEW = 1,
    SCROLL_BAR,
    LIST,
    NAME = 17,
    REWARD = 21,
    ACHIEVED = 26,
    NOT_ACHIEVED = 28,
    CLEAR_MARK = 33
};

constexpr int ROWS_WITHOUT_SCROLLING = 3;

// The points of an event point mission, or else the number that its id starts with. The two are on
// different scales, so a list should hold only one kind.
int getOrder(const std::shared_ptr<MissionData>& mission)
{
    const auto& ofPoints = mission->getEventPointMission();
    return ofPoints ? ofPoints->getPointValue() : leadingNumber(mission->getMissionId());
}

bool wasAchieved(const MissionData& mission, const std::string& questId)
{
    if (mission.getEventPointMission())
        return std::ranges::count(
            EventPointManager::getInstance()->getClearedMissionHistory(questId), mission.getMissionId());
    // A quest without a book counts as one with nothing achieved.
    const auto book = QuestBook::get(questId);
    return book && std::ranges::count(book->getClearedMissionList(), mission.getMissionId());
}

}

void MissionCheckDialog::getRequiredAssets(AssetNames& names)
{
    AbsDialog::getRequiredAssets(names);
    VerticalScrollBar::getRequiredAssets(names);
    addAssets(
        names, Resources::Layout::Modal08, Resources::Layout::Modal08Parts, Resources::QAV::TypographyMissionClear);
    names.insert({ EVENT_POINT_ON, EVENT_POINT_OFF });
}

Ref<MissionCheckDialog> MissionCheckDialog::create(
    const AssetToken& token, Missions missions, const std::string& questId)
{
    // Lowest first; missions of equal order stay in the order they came in.
    std::ranges::stable_sort(missions, {}, getOrder);
    for (const auto& mission : missions) {
        // A mission that isn't in the history keeps the state it came with. The new state reaches
        // everyone who shares the object.
        if (wasAchieved(*mission, questId))
            mission->setMissionState(MissionData::ACHIEVED_BEFORE);
    }

    auto dialog = make<MissionCheckDialog>();
    dialog->missions = std::move(missions);
    return dialog->init(token, DIALOG_TYPE_OK) ? dialog : nullptr;
}

Ref<Node> MissionCheckDialog::setupContent(LayoutLoader* loader)
{
    auto content = loader->loadFromJson(token, Resources::Layout::Modal08);
    auto* list = childOf<FastScrollView>(content->child(LIST), SCROLL_VIEW);
    float height = 0;
    // Positions grow upwards from the bottom, so the last mission is laid first: with three rows
    // of 80, the last is at 0, the middle one at 80 and the first at 160, on top, where the list
    // then starts. The height ends at 240, the size to scroll over.
    for (const auto& mission : missions | std::views::reverse) {
        const auto row = createRow(*mission);
        row->setPositionY(height);
        height += row->getContentSize().height;
        list->getScrollLayer()->addChild(row);
    }
    list->setScrollSize({ list->getContentSize().width, height });
    list->scrollToTop();
    // The bar appears from four missions on.
    childOf(content->child(LIST), SCROLL_BAR)->setVisible(std::ssize(missions) > ROWS_WITHOUT_SCROLLING);
    return content;
}

Ref<Node> MissionCheckDialog::createRow(const MissionData& mission) const
{
    auto row = loadLayout(token, Resources::Layout::Modal08Parts);
    const auto& ofQuest = mission.getQuestMission();
    const auto& ofPoints = mission.getEventPointMission();
    // Any state but NOT_ACHIEVED counts, so ACHIEVED_BEFORE does too.
    const bool isAchieved = mission.getMissionState() != MissionData::NOT_ACHIEVED;
    row->child(ACHIEVED)->setVisible(isAchieved);
    row->child(NOT_ACHIEVED)->setVisible(!isAchieved);
    row->child(CLEAR_MARK)->setVisible(isAchieved && ofQuest);
    if (ofPoints) {
        // Event point missions replace both pictures of the layout; the visibility set above still
        // decides which one shows.
        row->child<Sprite>(ACHIEVED)->initWithFile(assetPath(token, EVENT_POINT_ON));
        row->child<Sprite>(NOT_ACHIEVED)->initWithFile(assetPath(token, EVENT_POINT_OFF));
    }
    row->write(NAME, ofQuest ? ofQuest->getName() : ofPoints->getName());
    row->write(REWARD,
        ofQuest ? getMissionRewardContent(*ofQuest)
                : std::to_string(ofPoints->getPointValue()) + tableText("common_event_point_value"));
    return row;
}

// Gathers the parts in a fixed order and joins them with commas. An amount of 0 or a master that
// isn't found leaves no part, so a mission with nothing to give yields an empty string.
std::string MissionCheckDialog::getMissionRewardContent(const QuestMissionMaster& mission, bool countsTickets)
{
    std::vector<std::string> parts;
    const auto add = [&parts](int amount, const char* key, const std::string& written) {
        if (amount > 0)
            parts.push_back(tableText(key, written));
    };
    add(mission.getHc(), "dialog_modal08.101", CurrencyUtil::getFormatedHc(mission.getHc()));
    add(mission.getSc1(), "dialog_modal08.102", CurrencyUtil::getFormatedSc1(mission.getSc1()));
    add(mission.getSc2(), "dialog_modal08.103", CurrencyUtil::getFormatedSc2(mission.getSc2()));
    for (const auto& unit : mission.getUnits()) {
        if (const auto master = UnitMaster::get(unit->getUnitMasterId()))
            parts.push_back(master->getName());
    }
    // The first kind of ticket stands without its number.
    for (bool isFirst = true; const auto& ticket : mission.getGachaTickets()) {
        // With counting on, tickets of 2, 5 and 3 read as a bare name, a name with 5 and a name
        // with 3. The first place is used up even if that ticket's master isn't found.
        const bool isCounted = countsTickets && !std::exchange(isFirst, false);
        if (const auto master = getNamed<GachaTicketMaster>(ticket->getGachaTicketMasterId()))
            parts.push_back(
                isCounted ? tableText("dialog_modal08.104", master->getName(), ticket->getCount()) : master->getName());
    }
    add(mission.getKioku(), "dialog_modal08.105", NumberUtil::getNumberStringWithCommas(mission.getKioku()));
    return StringUtil::join(parts, ", ");
}

}
