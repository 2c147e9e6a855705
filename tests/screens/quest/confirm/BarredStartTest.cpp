// What keeps a player from a quest: told by the device when it knows, and by the server when only that does.
#include "game/base/StringResource.h"
#include "game/screens/decks/UnitOrganizationTopScene.h"
#include "game/screens/quest/QuestMenuLayer.h"
#include "game/ui/dialogs/AbsDialog.h"
#include "game/userdata/clock/Time.h"
#include "server/game/goods/Units.h"
#include "server/game/quests/QuestBooks.h"
#include "tests/screens/quest/confirm/Confirmation.h"
#include "tests/support/GameCalls.h"

#include <gmock/gmock.h>

namespace {

using namespace korvan;
using namespace support;

class BarredStart : public Confirmation {
protected:
    // Opens the confirmation directly, without the list of quests, and pushes the start button.
    void start(const std::string& questId)
    {
        open(questId);
        push(START);
    }

    // As a player does, from the list of its section.
    void pick(const std::string& questId)
    {
        const auto list = QuestMenuLayer::create(token(), *QuestStart::of(questId));
        list->show();
        wait(0.5f);
        list->tapQuestNode(questId);
        settle();
        // The list may have refused the quest already. push looks for its button among the
        // children of the confirmation, so it can't be called without one.
        if (screen())
            push(START);
        settle();
    }

    // Back to where the test began, by the back key and the one dialog that only its button closes.
    void leave()
    {
        // The test is back when the first scene runs again and no dialog, confirmation or quest
        // list is left over it.
        const auto isBack = [this] {
            return engine::runningScene() == entrance && !findFront<AbsDialog>() && !screen()
                && !findFront<QuestMenuLayer>();
        };
        // Each turn closes one thing and looks again, since a refusal may leave a different pile
        // of screens each time. Passing through the deck editor is noted in the trail for the
        // check at the end of the test.
        while (!isBack()) {
            const auto* dialog = findFront<AbsDialog>();
            if (!dialog || dialog->takesBackKey())
                back();
            else
                tapText("OK");
            settle();
            wait(0.5f);
            if (engine::runningSceneAs<UnitOrganizationTopScene>())
                note("decks");
        }
    }

    // Taken after the base constructor has settled, so it is the scene that the confirmation is
    // opened over.
    engine::Scene* entrance = engine::runningScene();
};

void emptyStamina(server::Player& player)
{
    player.info().set("current_stamina", 0);
}

void shrinkBox(server::Player& player)
{
    player.info().set("max_number_of_units", 1);
}

void fillDeckWithGiants(server::Player& player)
{
    for (const server::Row& member : server::getMembers(player, server::getCurrentDeck(player)))
        member.set(server::unit::MASTER_ID, "16");
}

void useUpPlays(server::Player& player)
{
    const server::Row limited = server::findBook(player, "20002");
    limited.set(server::book::LIMIT_TYPE, 1);
    limited.set(server::book::PLAYS_LEFT, 0);
    limited.setTime(server::book::COUNTED_AT, Time::now());
}

}

TEST_F(BarredStart, IsExplainedWhetherTheDeviceKnowsOrOnlyTheServer)
{
    // One row for each obstacle: the quest, the change to the player on the server, and the texts
    // with which the server and then the device explain it.
    const struct {
        const char* questId;
        void (*happens)(server::Player&);
        const char* byServer;
        const char* byDevice;
    } CASES[] = {
        { "20402", emptyStamina, "api_stamina_is_not_enough_error", "dialog_error_stamina_shortage" },
        { "20402", shrinkBox, "api_unit_bag_is_full_error", "dialog_error_unit_box_full" },
        { "20402", fillDeckWithGiants, "api_quest_deck_cost_over_error", "dialog_error_cost_over" },
        { "20002", useUpPlays, "api_locked_quest_error", "dialog_error_quest_limit_clear" },
    };
    for (const auto& [questId, happens, byServer, byDevice] : CASES) {
        server::Row before;
        server.editPlayer([&](server::Player& player) {
            // The obstacle changes the same JSON in place, so a shared reference would change with
            // it. A deep copy keeps the old values.
            before = json::deepCopy(player.sections);
            happens(player);
        });
        // The device hasn't heard of the change yet, so it lets the start through and the server
        // is the one to refuse it.
        start(questId);
        EXPECT_TRUE(answer(byServer));
        push(START);
        EXPECT_TRUE(answer(byServer)) << "the button works again";
        leave();

        // Now the device learns of the change. From here it must explain the obstacle itself, and
        // the number of start calls must stay as it was.
        call("user_data");
        const size_t asked = starts().size();
        pick(questId);
        EXPECT_TRUE(shows(tableText(byDevice, UserData::getInstance()->getUnitBoxSize(), 1))) << byDevice;
        EXPECT_EQ(starts().size(), asked) << byDevice;
        leave();

        // The update puts back each section that was copied, and the second "user_data" tells the
        // device, so the next row starts from an unspoilt player.
        server.editPlayer([&](server::Player& player) { json_object_update(player.sections, before); });
        call("user_data");
    }
    EXPECT_THAT(trail, testing::HasSubstr("decks")) << "a deck that costs too much leads to the editor";
}

TEST_F(BarredStart, AQuestOutOfItsTimeIsRefused)
{
    const std::time_t beforeItsSectionOpened = 1580000000;
    // Only the server's clock is moved, so the refusal comes from there and the confirmation stays
    // open behind it.
    server.game.setTime(beforeItsSectionOpened);
    start("20006");
    EXPECT_TRUE(answer("api_unscheduled_error"));
    EXPECT_TRUE(screen());
}
