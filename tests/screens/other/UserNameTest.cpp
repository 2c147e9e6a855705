/*
 * Tests the dialog that renames the player, both opened freely and as a step of a lesson. A name
 * is checked on the device first, then sent to the server, and the callback runs once the player
 * has answered the confirmation. The tests follow this through the notes shown, the number of
 * calls, the name on device and server, and the trail. In a lesson the pointing finger decides
 * where the next tap goes.
 */
#include "engine/controls/EditBox.h"
#include "game/app/SceneBase.h"
#include "game/base/StringResource.h"
#include "game/net/KeywordsList.h"
#include "game/screens/other/UserNameDialog.h"
#include "game/ui/tutorial/TutorialFingerNode.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/UserData.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Masters.h"
#include "tests/support/OnlineScreen.h"
#include "tests/support/Rider.h"

namespace {

using namespace korvan;
using namespace support;

class UserName : public testing::Test, public OnlineScreen {
protected:
    UserName()
    {
        // The list of refused words must be loaded before a name is judged, hence the settling
        // here.
        KeywordsList::UpdateKeywordsList();
        settle();
    }

    void open()
    {
        auto dialog = UserNameDialog::create(token());
        dialog->setOkCallback([this] { note("renamed"); });
        dialog->show();
        settle();
    }

    void write(const std::string& name)
    {
        findFront<engine::EditBox>()->setText(name);
        EXPECT_TRUE(tapText("Rename"));
        settle();
    }

    // Where the lesson points.
    bool followFinger()
    {
        // The finger may still be on its way after the last step, and the tap goes to wherever it
        // stands.
        settle();
        auto* pointer = findFront<TutorialLayer>();
        if (pointer)
            tap(pointer->getFingerNode()->getPosition());
        // False when no lesson is in front; nothing has been tapped then.
        return pointer;
    }

    size_t countCalls() const { return server.arrivals("user/name").size(); }

    UserData& player = *UserData::getInstance();
};

// Serves as the scene under the dialog and records the lesson's page at the moment the lesson is
// started again.
class LessonScene : public SceneBase {
public:
    static engine::Ref<LessonScene> create() { return engine::create<LessonScene>(); }
    void startTutorial() override { lastPage = UserData::getInstance()->getTutorialPage(); }

    int lastPage = 0;
};

// That makes 20 units, well over the 10 that the note about the length names.
constexpr char TEN_FACES[] = "🙂🙂🙂🙂🙂🙂🙂🙂🙂🙂"; // two units each

}

TEST_F(UserName, MustBeReadableShortAndDecent)
{
    // Blanks count as no input, the wide space U+3000 among them, and so does a name with a line
    // break inside.
    const std::pair<const char*, const char*> REFUSED[] = {
        { "", "dialog_modal25.not_input" },
        { " \u3000 ", "dialog_modal25.not_input" },
        { "Ri\nder", "dialog_modal25.not_input" },
        { "scoundrel", "dialog_modal25.3" },
    };
    open();
    for (auto [name, note] : REFUSED) {
        write(name);
        EXPECT_TRUE(shows(tableText(note))) << name;
    }
    findFront<engine::EditBox>()->setText("");
    tap(findFront<engine::EditBox>());
    // Typed through the keyboard and not set, so the note about the length must appear before
    // Rename is tapped.
    type(TEN_FACES);
    EXPECT_TRUE(shows(tableText("dialog_modal25.ext.1", 10)));
    savePicture("name-too-long");
    write(TEN_FACES);
    // Covers every name tried above: none may reach the server.
    EXPECT_EQ(countCalls(), 0u);
    back();
    settle();
    EXPECT_FALSE(findFront<UserNameDialog>());
}

TEST_F(UserName, IsKeptByTheServerAsItWasTyped)
{
    open();
    // The braces look like a placeholder, so a name that is run through text formatting on its way
    // would come out changed.
    write("A {0} B");
    savePicture("name-confirmed");
    EXPECT_EQ(player.getName(), "A {0} B");
    EXPECT_EQ(Rider::withId(server, player.getID()).look().info().text("name"), "A {0} B");
    // The name is already kept, but the callback waits until the confirmation is answered.
    EXPECT_EQ(trail, "");
    ASSERT_TRUE(answer("A {0} B"));
    EXPECT_EQ(trail, "renamed");

    open();
    write("A {0} B");
    EXPECT_FALSE(findFront<UserNameDialog>());
    EXPECT_EQ(countCalls(), 1u) << "the same name again";
}

TEST_F(UserName, ThatTheServerRefusesCanBeCorrected)
{
    open();
    allowInLog("user/name");
    server.script("user/name", fault::error(10100102));
    write("Corvin");
    EXPECT_TRUE(findFront<UserNameDialog>());
    EXPECT_EQ(findFront<engine::EditBox>()->getText(), "Corvin");
}

TEST_F(UserName, IsAskedForByALessonThatHasNoOtherWayOut)
{
    Masters::put("tutorial_sequence", R"([{ "id": "1", "contents": [{ "content_id": "2" }] }])");
    Masters::put("tutorial_content", R"([{ "id": "2", "type": "supporter" }])");
    // The server's progress is set to 0 along with the device's, so that the two agree about the
    // unfinished lesson.
    Rider::withId(server, player.getID()).act([](server::Call& call) {
        call.player.info().set("tutorial_progress", 0);
    });
    player.setTutorialProgress(0);
    player.setTutorialPage(3);
    const auto scene = LessonScene::create();
    Stage::open(scene);
    open();
    // Back must not close the dialog during a lesson; the finger is still expected at the field
    // afterwards.
    back();
    ASSERT_TRUE(followFinger()) << "at the field";
    auto* field = findFront<engine::EditBox>();
    ASSERT_TRUE(field->isEditing());
    savePicture("name-lesson");

    field->setText("scoundrel");
    // The end of editing is what moves the finger on: to the button if there is text, back to the
    // field if there is none.
    field->endEditing();
    EXPECT_TRUE(followFinger()) << "at the button";
    EXPECT_TRUE(shows(tableText("dialog_modal25.3")));

    EXPECT_TRUE(followFinger()) << "at the field again";
    field->setText("");
    field->endEditing();
    EXPECT_TRUE(followFinger()) << "at the field, since nothing was typed";
    field->setText("Wick");
    field->endEditing();
    allowInLog("user/name");
    // One request goes unanswered. The page moves from 3 to 4 all the same, and the second try is
    // answered.
    server.script("user/name", fault::noAnswer(), 1);
    EXPECT_TRUE(followFinger());
    settle();
    EXPECT_EQ(player.getTutorialPage(), 4) << "the notice may lead home, where the last page would end the lesson";
    EXPECT_TRUE(answer("api_generic_error_communication_traffic"));
    EXPECT_TRUE(followFinger());
    ASSERT_TRUE(answer("Wick"));
    // The lesson resumed in the scene after the confirmation, with the page already moved on from
    // 4 to 5.
    EXPECT_EQ(scene->lastPage, 5);
    EXPECT_EQ(player.getName(), "Wick");
}
