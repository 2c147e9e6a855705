// The level of difficulty on the confirmation screen.
#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/master/quests/QuestMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/quest/QuestConfirmLayer.h"
#include "game/screens/quest/confirm/ConfirmTag.h"
#include "game/screens/quest/confirm/DifficultySelectDialog.h"
#include "game/screens/quest/confirm/QuestDifficultySelectDialog.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using namespace confirmTags;

// The label is written even when the controls are hidden, so its text always agrees with
// difficulty.level.
void QuestConfirmLayer::showDifficulty()
{
    node->setChildrenVisible({ DIFFICULTY, DIFFICULTY_CAPTION, DIFFICULTY_LABEL }, difficulty.isOffered);
    onTap(DIFFICULTY, &QuestConfirmLayer::onSelectDifficultyPressed);
    node->child<Label>(DIFFICULTY_CAPTION)
        ->setString(
            tableText(difficulty.ranking ? "quest_quest_difficulty_select_ranking" : "quest_quest_difficulty_select"));
    node->child<Label>(DIFFICULTY_LABEL)->setString(tableText("dialog_modal38.3", difficulty.level));
}

// Opens one of two dialogs, depending on where the levels come from. Both report to
// chooseDifficulty, and both get their levels before they are shown.
void QuestConfirmLayer::onSelectDifficultyPressed()
{
    // Only tests the flag and doesn't set it, unlike the deck buttons, which go through begin().
    if (isBusy)
        return;
    MenuSound::play(MenuSound::DECIDE01);
    const auto onChosen = whileAlive(this, [this](int level) { chooseDifficulty(level); });
    // DifficultyChoice sets either own or ranking, never both, so without own levels the button
    // can only mean those of the ranking.
    if (difficulty.own) {
        const auto dialog = QuestDifficultySelectDialog::create(token);
        dialog->setQuestId(choice.quest->getID());
        dialog->setDefaultDifficulty(difficulty.own, difficulty.level);
        dialog->setOnDifficultySelected(onChosen);
        return dialog->show();
    }

    // This dialog's files are loaded first and it is made with the token granted for them, while
    // the one above uses the token the screen already holds.
    openScreen(this, filesOf<DifficultySelectDialog>(), [this, onChosen](const AssetToken& granted) {
        const auto dialog = DifficultySelectDialog::create(granted);
        dialog->setDefaultDifficulty(difficulty.ranking, difficulty.level);
        dialog->setOnDifficultySelected(onChosen);
        return dialog;
    });
}

// The choice is kept in memory for this start and in the settings under the quest's id, and the
// label follows. The caption stays, since the source of the levels doesn't change.
void QuestConfirmLayer::chooseDifficulty(int level)
{
    difficulty.level = level;
    UserSettings::setQuestDifficulty(choice.quest->getID(), level);
    node->child<Label>(DIFFICULTY_LABEL)->setString(tableText("dialog_modal38.3", level));
}

}
