/*
 * Shows the dialog that tells where a material comes from, and can add a way to the quest that
 * drops it. For that it goes from the material to its reward row, from the row's id to the quest,
 * and from the quest to the section that lists it. If any link is missing, the dialog shows
 * without the extra button.
 */
#include "game/screens/growth/common/showHint.h"

#include "engine/settings/Settings.h"
#include "game/base/StringResource.h"
#include "game/master/campaigns/SpecialRewardUnitMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/story/ChapterMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/master/story/SectionMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/home/HomeScene.h"
#include "game/ui/units/EvolveHintDialog.h"
#include "game/userdata/UserData.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr size_t REWARD_DIGITS = 3; // a reward's id is its quest's, and these

std::string findQuestWith(const std::string& unitMasterId)
{
    const auto rewards = SpecialRewardUnitMaster::getAll();
    // Takes the first row for the material; further rows for the same one aren't looked at.
    const auto reward = std::ranges::find(rewards, unitMasterId, [](const auto& row) { return row->getMasterId(); });
    // An id of three characters or fewer leaves nothing for the quest, and a shorter one would
    // make the subtraction below wrap round.
    if (reward == rewards.end() || (*reward)->getID().size() <= REWARD_DIGITS)
        return "";

    const std::string id = (*reward)->getID();
    // Cuts the reward's own digits off the end: "12345001" has eight characters, so the first
    // five, "12345", name the quest.
    const auto quest = QuestMaster::get(id.substr(0, id.size() - REWARD_DIGITS));
    // A quest of any other category counts as none.
    return quest && quest->getCategoryType() == QuestMaster::CategoryType::TENSEI ? quest->getID() : "";
}

// Where the player can ride for the material.
std::optional<HomeArrival::QuestList> findQuestList(const std::string& unitMasterId)
{
    const std::string questId = findQuestWith(unitMasterId);
    const auto chapter = ChapterMaster::getInvasionQuestChapter();
    // The chapter can be null, and a quest that the player hasn't unlocked must not be offered.
    if (questId.empty() || !chapter || !UserData::getInstance()->isInvasionQuestUnlocked())
        return std::nullopt;
    for (const auto& section : chapter->getSections()) {
        // The section is needed as well, because the home opens the list by scenario, chapter and
        // section together.
        if (std::ranges::count(section->getQuestMasterIds(), questId) > 0)
            return HomeArrival::QuestList{ ScenarioMaster::INVASION_SCENARIO_ID, chapter->getID(), section->getID() };
    }
    return std::nullopt;
}

void returnToQuestList(const HomeArrival::QuestList& list)
{
    // The list is captured by value, since the dialog that led here is gone by the time the home
    // arrives.
    HomeScene::returnToHome([list](HomeScene& home) {
        engine::Settings::getInstance()->setString("key_rightmenu_opened_layer", "");
        home.arriveFromBattle({ .showsOpenMusicLineMessage = true, .showsQuestSection = true, .questList = list });
    });
}

engine::Ref<EvolveHintDialog> createHint(const AssetToken& token, const std::shared_ptr<Unit2>& material)
{
    MenuSound::play(MenuSound::DECIDE01);
    auto dialog = EvolveHintDialog::create(token);
    dialog->setUnit(material);
    return dialog;
}

}

void getHintAssets(AssetNames& files)
{
    EvolveHintDialog::getRequiredAssets(files);
}

void showHint(const AssetToken& token, const std::shared_ptr<Unit2>& material)
{
    createHint(token, material)->show();
}

void showHintWithQuest(const AssetToken& token, const std::shared_ptr<Unit2>& material)
{
    const auto dialog = createHint(token, material);
    // The buttons are set up before the dialog is shown. The left one closes it and then leaves;
    // the right one gets only its label here.
    if (const auto list = findQuestList(material->getUnitMasterId())) {
        dialog->setupButtons(DIALOG_TYPE_DOUBLE_ORANGE);
        dialog->getDoubleOrangeLeftLabel()->setString(tableText("dialog_evolve_hint_button_move"));
        dialog->getDoubleOrangeRightLabel()->setString(tableText("dialog_evolve_hint_button_close"));
        dialog->setDoubleOrangeLeftCallback(dialog->dismissAfter([list] { returnToQuestList(*list); }));
    }
    dialog->show();
}

}
