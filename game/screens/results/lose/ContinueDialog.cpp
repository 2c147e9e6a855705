/*
 * Builds the dialog that offers to continue a lost run. The constructor chooses a Look, and
 * setupContent loads its layout, wires its two buttons and fills in the balance and a note that
 * depends on the kind of run. Since the Look can be passed in, a derived dialog may bring its own
 * layout and tags. initQuestFreeContinue changes the finished content, so it has to come after
 * that has been set up.
 */
#include "game/screens/results/lose/ContinueDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/flow/showBalance.h"
#include "game/master/duels/DeathPartyMaster.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/quests/QuestBook.h"

namespace korvan {

using namespace engine;

namespace {

// Tags of nodes in the layout, so the numbers must match it. QUESTION has no number of its own and
// takes 27 from its place after OWN_NO; an entry put between them would shift it.
enum Tag {
    MESSAGE = 3,
    NOTE = 5,
    GEM = 10,
    BALANCE = 13,
    WELL = 17,
    CAPTION = 19,
    OWN_NO = 26,
    QUESTION,
    OWN_YES = 33,
};

constexpr float QUESTION_Y_WHEN_FREE = 184.86438f;

// Null when the running duel belongs to no section.
std::shared_ptr<SectionMaster> getDeathPartySection()
{
    const auto duel = UserData::getInstance()->getDeathPartyCurrent();
    const auto scenario = ScenarioMaster::get(ScenarioMaster::SPECIAL_SCENARIO_ID);
    if (!duel || !scenario)
        return nullptr;
    // The duel holds only the id of its master, so the section is found by searching the special
    // scenario. The first match wins.
    for (const auto& chapter : scenario->getChapters()) {
        for (const auto& section : chapter->getSections()) {
            if (section->getDeathPartyMaster() && section->getDeathPartyMasterId() == duel->getDeathPartyMasterId())
                return section;
        }
    }
    return nullptr;
}

const char* describeEvent(bool isOpen)
{
    return isOpen ? "dialog_modal20.5" : "dialog_modal20.5.2";
}

// The key of what the player should know before paying; null for nothing.
const char* getNoteKey()
{
    using enum QuestLimitMaster::LimitTypeEnum;
    const BikeState& battle = *BikeState::getInstance();
    if (battle.isDeathParty()) {
        const auto section = getDeathPartySection();
        // A duel without a section is described like one whose schedule is closed.
        return describeEvent(section && Schedule::canPlay(section->getScheduleIds()));
    }
    if (const auto& ranking = battle.getQuest()->getRankingMaster())
        return describeEvent(Schedule::canPlay(ranking->getScheduleIds()));

    const auto book = QuestBook::get(battle.getQuest()->getQuestId());
    // The order of the checks matters: a duel or a ranking has returned by now, and its quest
    // limit is never looked at. A quest without a book counts as having no limit, and so gets no
    // note.
    const auto limit = book ? book->getLimitType() : NONE;
    if (limit == NONE)
        return nullptr;
    return limit == START ? "dialog_modal20.5.3" : "dialog_modal20.5.4";
}

}

ContinueDialog::ContinueDialog()
    : ContinueDialog({ Resources::Layout::Modal20, OWN_YES, OWN_NO, BALANCE })
{
}

void ContinueDialog::getRequiredAssets(AssetNames& names)
{
    AbsDialog::getRequiredAssets(names);
    addAssets(names, Resources::Layout::Modal20);
}

bool ContinueDialog::init(const AssetToken& assetToken)
{
    if (!AbsDialog::init(assetToken))
        return false;
    setAndroidBackButtonEnabled(false);
    return true;
}

Ref<Node> ContinueDialog::setupContent(LayoutLoader* loader)
{
    auto content = loader->loadFromJson(token, look.layout);
    content->onTap(look.yesButton, [this] { onYesClicked(); });
    content->onTap(look.noButton, [this] { onNoClicked(); });
    showBalance(*content->child<Label>(look.balance));
    // A layout may lack this label, or have another kind of node under the tag; the cast then
    // gives null and the note is left out.
    if (Label* note = dynamic_cast<Label*>(content->getChildByTag(NOTE))) {
        const char* key = getNoteKey();
        note->setVisible(key);
        note->setString(key ? tableText(key) : "");
    }
    return content;
}

void ContinueDialog::initQuestFreeContinue(const std::string& message)
{
    // Everything about the price goes, the note included, and the question moves to a height of
    // its own.
    for (const int tag : { NOTE, GEM, BALANCE, WELL, CAPTION })
        childOf<Node>(contentNode, tag)->setVisible(false);
    childOf<Node>(contentNode, QUESTION)->setPositionY(QUESTION_Y_WHEN_FREE);
    if (!message.empty())
        childOf<Label>(contentNode, MESSAGE)->setString(message);
}

}
