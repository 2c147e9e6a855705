/*
 * Holds what menus of story sections share: the filling of a plain row and the choice of the menu
 * that shows a section's quests. A derived menu sets scenario, chapter and sections, on which the
 * rows and the opening of quests draw, while init here reads the campaigns. When a section is
 * picked, createNextQuestMenuLayer makes the fitting quest menu and hands it to the caller's
 * function, either at once or through openScreen.
 */
#include "game/screens/quest/QuestSectionMenuBaseLayer.h"

#include "game/app/openScreen.h"
#include "game/base/StringUtil.h"
#include "game/master/events/invasions/InvasionSectionMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/screens/events/InvasionQuestMenuLayer.h"
#include "game/screens/events/RankingQuestMenuLayer.h"
#include "game/screens/quest/QuestMenuLayer.h"
#include "game/screens/quest/menus/SpecialQuestMenuLayer.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/quests/QuestBook.h"

namespace korvan {

using engine::Ref;

void QuestSectionMenuBaseLayer::getRequiredAssets(AssetNames& files)
{
    AbsMenuLayer::getRequiredAssets(files);
    QuestMenuLayer::getRequiredAssets(files);
    SpecialQuestMenuLayer::getRequiredAssets(files);
    InvasionQuestMenuLayer::getRequiredAssets(files);
    RankingQuestMenuLayer::getRequiredAssets(files);
}

bool QuestSectionMenuBaseLayer::init(const AssetToken& newToken)
{
    campaigns = QuestCampaign::getAllCampaigns();
    return AbsMenuLayer::init(newToken);
}

// The section's own schedule comes first, then one quest known to QuestBook is enough. A section
// without quests fails, since any_of is false on an empty list.
bool QuestSectionMenuBaseLayer::checkSectionHasQuest(const Section& section)
{
    return Schedule::canPlay(section->getScheduleIds())
        && std::ranges::any_of(
            section->getQuests(), [](const auto& quest) { return QuestBook::get(quest->getID()) != nullptr; });
}

// The rows

void QuestSectionMenuBaseLayer::updateSimpleItemNode(int index, MenuItemSimpleNode* row)
{
    row->setMessage(sections[index]->getName());
    row->setScheduleString(sections[index]->getScheduleIds());
}

// Campaigns "A" and "B" that are valid for the section give "A, B". With none, the row's message
// is left untouched.
void QuestSectionMenuBaseLayer::setCampaignMessage(int index, MenuItemNode& row) const
{
    std::vector<std::string> descriptions;
    for (const auto& campaign : QuestCampaign::getValidCampaigns(sections[index]->getID(), campaigns))
        descriptions.push_back(campaign->getDescription());
    if (!descriptions.empty())
        row.setCampaignMessage(StringUtil::join(descriptions, ", "));
}

// The quests of a section

template <class Menu>
void QuestSectionMenuBaseLayer::openFetched(const QuestPlace& place, const UseMenu& use)
{
    // The lambda copies place and use, because the caller's are locals and parameters that may be
    // gone when the files arrive.
    openScreen(this, filesOf<Menu>(place), [=](const AssetToken& granted) { use(*Menu::create(granted, place)); });
}

void QuestSectionMenuBaseLayer::createNextQuestMenuLayer(const Section& section, UseMenu use)
{
    const QuestPlace place{ scenario, chapter, section };
    const auto extension = section->getExtendSectionType();
    const bool isSpecial = extension && extension->getType() == SpecialQuestMenuLayer::SECTION_TYPE;

    // The order decides where a section fits more than one case: in the world of memories even an
    // invasion gets the plain quest menu, and a special section with a ranking gets the special
    // one. Invasion and ranking menus wait for files and a token of their own, so use may run
    // after this method has returned.
    if (scenario->isQuestMemory())
        use(*QuestMenuLayer::create(token, place));
    else if (InvasionSectionMaster::isInvasion(*section))
        openFetched<InvasionQuestMenuLayer>(place, use);
    else if (isSpecial)
        use(*SpecialQuestMenuLayer::create(token, place));
    else if (section->getRanking())
        openFetched<RankingQuestMenuLayer>(place, use);
    else
        use(*QuestMenuLayer::create(token, place));
}

}
