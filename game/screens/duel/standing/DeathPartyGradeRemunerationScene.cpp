/*
 * Builds a scrolling list with a row for each reward line of each grade in season, and lets one
 * button claim the rewards that the player has reached. The same lookup of grades feeds both the
 * collecting of images and the rows, so the images asked for beforehand cover whatever the list
 * may show later. The ids already received are stored before the list is first filled, and every
 * refill compares the player's status with them to find what is new. A claim therefore needs no
 * data from its own answer: the list is filled again and announces the difference.
 */
#include "game/screens/duel/standing/DeathPartyGradeRemunerationScene.h"

#include "game/assets/assetPath.h"
#include "game/base/Lock.h"
#include "game/base/StringResource.h"
#include "game/master/duels/DeathPartyMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/dialogs/RewardDetailDialog.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/menu/MenuListLayer.h"
#include "game/ui/scroll/ScrollMemory.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/widgets/Button.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/ui/widgets/RewardLineNode.h"
#include "game/ui/widgets/UIBackgroundNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/duels/DeathPartyStatus.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { TITLE = 1, RECEIVE = 3, GRADE = 12, LIST = 15 };
constexpr int SCROLL_VIEW = 1;
enum Z { CONTENT = 1, HEADER };

// Shared by the asset list and the creation of rows, so that the layout asked for is the one that
// the rows use.
constexpr RewardLineNode::Look ROW{ Resources::Layout::DeathGradeRemunerationInfo, "ranking_count" };

// By RewardLine::Kind. Coins are announced by their count, the others by name as well.
constexpr const char* NEWS[] = { "death_grade_reward_sc1", "death_grade_reward_sc2", "death_grade_reward_hc", "",
    "death_grade_reward_unit", "death_grade_rewardgacha_ticket" };

using Grade = std::shared_ptr<DeathPartyGradeDetail>;

// Those that bring something.
std::vector<Grade> findGrades()
{
    // Each step of the lookup may come back null, and then the result is an empty list, not a
    // failure.
    const auto duel = UserData::getInstance()->getDeathPartyCurrent();
    const auto event = duel ? getNamed<DeathPartyMaster>(duel->getDeathPartyMasterId()) : nullptr;
    const auto table = event ? event->getDeathPartyGradeMaster() : nullptr;
    auto grades = table ? table->getGrades() : std::vector<Grade>();
    // Callers dereference the reward of each grade without a check, which holds only because those
    // without one are dropped here.
    std::erase_if(grades, [](const Grade& grade) { return !grade->getGradeRewardMaster(); });
    return grades;
}

bool isInSeason(const Grade& grade)
{
    // A grade without a schedule id has no season and always counts.
    return grade->getScheduleId().empty() || Schedule::canPlay(Schedule::Ids{ grade->getScheduleId() });
}

// Flattens a reward into lines, the fixed kinds first, then units, then tickets. The rows and the
// messages keep this order.
std::vector<RewardLine> describe(const DeathPartyGradeRewardMaster& reward)
{
    using enum RewardLine::Kind;
    std::vector<RewardLine> lines;
    RewardLine::append(lines, SC1, reward.getSc1(), reward.getSc1Description());
    RewardLine::append(lines, SC2, reward.getSc2(), reward.getSc2Description());
    RewardLine::append(lines, HC, reward.getHc(), reward.getHcDescription());
    RewardLine::append(lines, QUEST_KEY, reward.getQuestOpenKey(), reward.getQuestOpenDescription());
    for (const auto& unit : reward.getUnits()) {
        // A unit whose master is not found gets no line, since the line needs the master's id.
        // Tickets are treated alike.
        if (const auto kind = unit->getUnitMaster())
            RewardLine::append(lines, UNIT, unit->getCount(), unit->getDescription(), kind->getID());
    }
    for (const auto& ticket : reward.getGachaTickets()) {
        if (const auto kind = ticket->getGachaTicketMaster())
            RewardLine::append(lines, GACHA_TICKET, ticket->getCount(), ticket->getDescription(), kind->getId());
    }
    return lines;
}

// The kind is the index into NEWS, so a new kind needs its entry there before it may come here.
std::string getNews(const RewardLine& line)
{
    const bool isNamed = line.kind == RewardLine::UNIT || line.kind == RewardLine::GACHA_TICKET;
    return isNamed ? tableText(NEWS[line.kind], line.name, line.count) : tableText(NEWS[line.kind], line.count);
}

}

void DeathPartyGradeRemunerationScene::getRequiredAssets(AssetNames& files)
{
    UIBackgroundNode::getRequiredAssets(files);
    HeaderNode::getRequiredAssets(files);
    MenuListLayer::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    LineMessageNode::getRequiredAssets(files);
    RewardLineNode::getRequiredAssets(files, ROW);
    addAssets(files, Resources::Background::Bg0010_2, Resources::Image::HeaderLabel0110,
        Resources::Layout::DeathGradeRemuneration, Resources::Sound::Success01);
}

void DeathPartyGradeRemunerationScene::getRequiredContentAssets(AssetNames& files)
{
    // A season may begin while the list stands.
    for (const Grade& grade : findGrades()) {
        for (const RewardLine& line : describe(*grade->getGradeRewardMaster()))
            files.insert(line.imagePath);
    }
}

bool DeathPartyGradeRemunerationScene::init(const AssetToken& granted)
{
    // Without a status there is neither a grade to compare nor a list of received ids, and
    // updateList reads both unchecked.
    const auto standing = UserData::getInstance()->getDeathPartyStatus();
    if (!standing || !SceneBase::init(granted))
        return false;
    // Must come before the first updateList. Otherwise all that was received on earlier visits
    // would be announced as new.
    knownRewards = standing->getRewards();

    const auto background = UIBackgroundNode::create(token, HeaderType::DeathParty);
    background->setType(Resources::Background::Bg0010_2);
    addChild(background);
    const auto header = HeaderNode::create(token);
    header->setTitleImage(Resources::Image::HeaderLabel0110);
    addChild(header, HEADER);

    layout = addScreenLayout(*this, token, Resources::Layout::DeathGradeRemuneration, CONTENT);
    layout->hideChildren({ 6, 10, 11 }); // the layout has them for lists of another kind
    layout->write(TITLE, tableText("death_Death_Grade_Remuneration.1"));
    layout->write(GRADE, tableText("death_Death_Grade_Remuneration.12", standing->getGrade()));
    layout->onTap(RECEIVE, [this] { onGetClicked(); });
    buildList();
    updateList();
    addListener({ .onBegan = [this](const Touch&) {
        messages.tap();
        return true;
    } });
    return true;
}

void DeathPartyGradeRemunerationScene::buildList()
{
    list = MenuListLayer::create(token);
    list->setupScroll(childOf<FastScrollView>(layout->child(LIST), SCROLL_VIEW));
    list->setOnSelectedCallback([](int, Node* row, Point) {
        MenuSound::play(MenuSound::DECIDE01);
        // The cast holds because updateList puts nothing but RewardLineNode into the list.
        static_cast<RewardLineNode*>(row)->showDetail();
    });
}

void DeathPartyGradeRemunerationScene::updateList()
{
    const auto standing = UserData::getInstance()->getDeathPartyStatus();
    const auto received = standing->getRewards();
    MenuListLayer::Nodes rows;
    std::vector<std::string> news;
    // Worked out afresh on every pass, from the grades in season alone, so the button follows what
    // the list shows.
    canReceive = false;
    for (const Grade& grade : findGrades()) {
        if (!isInSeason(grade))
            continue;
        const std::string id = grade->getGradeRewardMasterId();
        const bool isReceived = std::ranges::count(received, id) > 0;
        // With a and b received and only a known, b alone is new; a just carries its mark.
        const bool isNew = isReceived && std::ranges::count(knownRewards, id) == 0;
        // At grade 7, an unreceived reward for grade 5 or 7 sets this, one for grade 10 does not.
        // A single hit is enough, and later grades cannot clear it.
        canReceive |= !isReceived && standing->getGrade() >= grade->getGrade();
        for (const RewardLine& line : describe(*grade->getGradeRewardMaster())) {
            // A grade that brings three things gets three rows, all with the same grade and the
            // same mark.
            const auto row = RewardLineNode::create(token, ROW, line);
            row->setCondition(std::to_string(grade->getGrade()), isReceived);
            rows.push_back(row);
            // Quest keys have a row but no message.
            if (isNew && line.kind != RewardLine::QUEST_KEY)
                news.push_back(getNews(line));
        }
    }
    // Only after the loop, which still compares with the old ids. From here on the next update
    // announces none of these again.
    knownRewards = received;
    list->setupList(std::move(rows), true);
    if (!news.empty())
        announce(news);
}

// The list waits, so that the taps are for the messages.
void DeathPartyGradeRemunerationScene::announce(const std::vector<std::string>& news)
{
    list->setTouchEnabledForWhile(false);
    // The callback at the end of the messages is what gives the list its touches back.
    messages.play(token, *this, news, [this] { list->setTouchEnabledForWhile(true); });
}

void DeathPartyGradeRemunerationScene::onGetClicked()
{
    MenuSound::play(MenuSound::DECIDE01);
    // With nothing to claim the player gets a dialog, and no request is sent.
    if (!canReceive)
        return CommonDialog::create(token, tableText("dialog_can_not_get_reward"))->show();

    layout->child<Button>(RECEIVE)->setResting(true);
    // The answer's callback captures the hold, so the button rests as long as the request is
    // pending and wakes when the hold is let go. The check for a living scene matters because that
    // may happen after the scene has closed.
    const Hold resting(whileAlive(this, [this] { layout->child<Button>(RECEIVE)->setResting(false); }));
    LoadingLayer::send(std::make_shared<GameServerRequest>("death_party/reward"),
        whileAlive(this, [this, resting](GameServerRequest&) {
            // updateList replaces all rows, so the scroll position is kept around it. Otherwise
            // the player would lose the place in the list after each claim.
            keepPlace(*childOf<FastScrollView>(layout->child(LIST), SCROLL_VIEW), [this] { updateList(); });
        }));
}

}
