/*
 * Puts the home's board on show for a player whose rows and master tables the test has arranged.
 * The setters write into the device's data or the masters, mostly before enter or enterWholeHome,
 * which work out the home's contents for the current time as they build it. Those two also set
 * layer and board, on which node, push and the tag lookups depend, and leave clears them again.
 * Meanwhile a follower checks on each frame which areas are open and notes the new ones in the
 * trail.
 */
#include "tests/support/HubScreen.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/app/SceneBase.h"
#include "game/assets/AssetFileUtils.h"
#include "game/master/gacha/Gacha2.h"
#include "game/screens/decks/UnitOrganizationTopScene.h"
#include "game/screens/events/InvasionSectionMenuLayer.h"
#include "game/screens/gacha/GachaMenuLayer.h"
#include "game/screens/gacha/GachaScratchScene.h"
#include "game/screens/gacha/GachaTopScene.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/multiplayer/MultiplayMatchingScene.h"
#include "game/screens/other/MusicOptionScene.h"
#include "game/screens/other/OtherMenuLayer.h"
#include "game/screens/quest/MuseumMenuLayer.h"
#include "game/screens/quest/QuestMemoryTypeMenuLayer.h"
#include "game/screens/quest/SpecialSectionMenuLayer.h"
#include "game/screens/quest/world/StoryScene.h"
#include "game/screens/raid/idea/RaidIdeaScene.h"
#include "game/screens/shop/ShopMenuLayer.h"
#include "game/screens/social/FriendMenuLayer.h"
#include "game/screens/social/MailScene.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/events/EventPointManager.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

namespace support {

using namespace engine;
using namespace korvan;

namespace {

// So that a file which a part forgets to name shows in the log.
AssetToken grantOnly(const AssetNames& files)
{
    // The token is returned as it stands when prepareAssets comes back, so this counts on the
    // callback having run by then.
    AssetToken granted;
    AssetFileUtils::prepareAssets(files, [&](AssetToken given) { granted = given; });
    return granted;
}

template <class Menu>
bool isInFront(const Stage& stage)
{
    return stage.findFront<Menu>();
}

// The stage goes unused because the running scene is global; the parameter is there so that both
// checks fit the one function pointer in Area.
template <class Scene>
bool isRunning(const Stage&)
{
    return runningSceneAs<Scene>();
}

struct Area {
    const char* name;
    bool (*isOnShow)(const Stage&);
};

// The name is both the note in the trail and the key in areasOnShow, so it must be unique. With
// two rows of one name, the row that isn't on show would erase what the other had entered, and the
// area would be noted on every frame.
constexpr Area AREAS[] = {
    { "story", isRunning<StoryScene> },
    { "specialQuests", isInFront<SpecialSectionMenuLayer> },
    { "invasion", isInFront<InvasionSectionMenuLayer> },
    { "multiplay", isRunning<MultiplayMatchingScene> },
    { "raid", isRunning<RaidIdeaScene> },
    { "questMemories", isInFront<QuestMemoryTypeMenuLayer> },
    { "museum", isInFront<MuseumMenuLayer> },
    { "shop", isInFront<ShopMenuLayer> },
    { "mail", isInFront<MailScene> },
    { "friends", isInFront<FriendMenuLayer> },
    { "gachaMenu", isInFront<GachaMenuLayer> },
    { "gacha", isRunning<GachaTopScene> },
    { "scratchCard", isRunning<GachaScratchScene> },
    { "decks", isRunning<UnitOrganizationTopScene> },
    { "otherMenu", isInFront<OtherMenuLayer> },
    { "music", isRunning<MusicOptionScene> },
};

}

// The player's rows are fetched before the clock is told to update. The follower comes last, so
// that the frames of the set-up leave no notes.
HubScreen::HubScreen(Size display)
    : OnlineScreen(display)
{
    call("user_data");
    Time::getInstance()->notifyUpdate();
    Time::getInstance()->updateRebootTime();
    settle();
    follow([this](float) { noteAreas(); });
}

// An area is noted when it appears, not while it stays. A shop open for ten frames gives one note,
// and since closing it erases the name, opening it again gives a second.
void HubScreen::noteAreas()
{
    for (const Area& area : AREAS) {
        if (!area.isOnShow(*this))
            areasOnShow.erase(area.name);
        else if (areasOnShow.insert(area.name).second)
            note(area.name);
    }
}

void HubScreen::setTutorialStep(int step)
{
    // The place in the sequence is the step, so step 2 is content 92, the gacha. Both tables are
    // in place before the progress points into them.
    Masters::put("tutorial_content", R"([{ "id": "90", "type": "quest" }, { "id": "91", "type": "deck" },
        { "id": "92", "type": "gacha" }, { "id": "93", "type": "supporter" }, { "id": "94", "type": "special_quest" },
        { "id": "95", "type": "friend" }])");
    Masters::put("tutorial_sequence", R"([{ "id": "1", "contents": [{ "content_id": "90" }, { "content_id": "91" },
        { "content_id": "92" }, { "content_id": "93" }, { "content_id": "94" }, { "content_id": "95" }] }])");
    UserData::getInstance()->setTutorialProgress(step);
}

void HubScreen::clearQuests(std::initializer_list<const char*> ids)
{
    for (const char* id : ids)
        device.update("quest_book", fmt::format(R"([{{ "a": "cleared", "b": "{}" }}])", id));
}

void HubScreen::unlockEverything()
{
    clearQuests({ UserData::UNIT_PROFILE_UNLOCK_QUEST_ID, "10201", UserData::MAIN_SCENARIO_CHAPTER_1_LAST_QUEST_ID,
        UserData::MAIN_SCENARIO_CHAPTER_2_LAST_QUEST_ID, UserData::MULTIPLAY_TUTORIAL_QUEST_ID });
}

void HubScreen::releaseStories(std::initializer_list<const char*> ids)
{
    for (const char* id : ids)
        UserSettings::setUnitNovelReleaseStatus(id, UnitNovelReleaseStatusType::ANNOUNCED);
}

long HubScreen::now()
{
    return Time::getInstance()->getCurrentTime(true);
}

void HubScreen::startFestival()
{
    offerGachas({ "1", "2", "4" });
    Masters::put("chapter", R"([{ "id": "4", "section_list": ["4302"] }])");
    device.update(
        "quest_book", R"([{ "b": "20001", "a": "not_played" }, { "b": "430101", "a": "cleared" }, { "b": "430201" }])");
    // Open since an hour ago, for three days and an hour more. The spare hour keeps three full
    // days on the clock while the test runs.
    putSchedule("festival", -Time::HOUR, 3 * Time::DAY + Time::HOUR);
    Masters::put("event_point", R"([{ "id": "1", "name": "The Lantern Festival", "schedule_id": "festival",
        "quest_ids": ["420101"], "reward_ids": ["1", "2", "3", "4", "5"], "news_id": "1",
        "home_image_path": "event/home/lantern_festival.png", "modal_image_path": "event/point/lantern_festival.png" }])");
    setEventPoints(1000);
}

void HubScreen::setEventPoints(int total)
{
    // The reset has to follow the update, so that the manager starts over with the new total.
    device.update("quest_mission_event", fmt::format(R"({{ "event_point_master_id": "1", "point": {} }})", total));
    EventPointManager::getInstance()->reset();
}

void HubScreen::offerGachas(const std::vector<std::string>& ids)
{
    std::string rows;
    // Every known gacha first gets a row with the schedule "none". The chosen ones then get rows
    // that name no schedule and are numbered by place: "1", "2", "4" take the orders 0, 1, 2.
    for (const auto& known : Gacha2::getAll())
        rows += fmt::format(R"({{ "id": "{}", "schedule_ids": ["none"] }},)", known->getID());
    // Cuts off the last comma. Without any gacha the length wraps to a huge number, which substr
    // clamps, and the table text is "[]".
    Masters::put("gacha2", "[" + rows.substr(0, rows.size() - 1) + "]");
    for (size_t place = 0; place < ids.size(); ++place)
        Masters::put("gacha2", fmt::format(R"([{{ "id": "{}", "order": {} }}])", ids[place], place));
}

void HubScreen::putSchedule(const std::string& id, long opensIn, long closesIn)
{
    Masters::put("schedule",
        fmt::format(R"([{{ "id": "{}", "open_at": {}, "close_at": {} }}])", id, now() + opensIn, now() + closesIn));
}

// The timeout is stored as a point in time, so secondsLeft counts from this call and not from
// enter.
void HubScreen::putDuel(int status, long secondsLeft)
{
    device.put(UserData::TYPE_DEATH_PARTY_CURRENT, UserData::getInstance()->getID(),
        fmt::format(R"({{ "matching_status": {}, "matching_timeout": {} }})", status, now() + secondsLeft));
}

// Writes the rows 1 to count and removes none, so a smaller count later doesn't shrink the box.
void HubScreen::putFriendRequests(int count)
{
    for (int id = 1; id <= count; ++id)
        device.update("friend_request_box", fmt::format(R"({{ "id": "{}" }})", id));
}

void HubScreen::setFinishedRaids(int count)
{
    device.update("raid_finished", fmt::format(R"({{ "raid_finished": {} }})", count));
}

// The contents are worked out once and used for the files and the layer alike, so that both speak
// of the same moment. The next screens' files are granted too, because a test may go on into them.
void HubScreen::enter()
{
    const auto contents = HomeLayer::getArgumentsAtTime(now());
    AssetNames files;
    HomeLayer::getRequiredAssets(files);
    HomeLayer::getNextScreensAssets(files);
    HomeLayer::getRequiredContentsAssets(files);
    HomeLayer::getRequiredContentsAssets(files, contents);

    auto scene = SceneBase::create();
    auto home = HomeLayer::create(grantOnly(files), contents);
    scene->addChild(home);
    open(scene);
    home->setEnable(true);
    take(home);
    step();
}

void HubScreen::enterWholeHome()
{
    const auto contents = HomeScene::getArgumentsAtTime(now());
    auto scene = HomeScene::create(grantOnly(HomeScene::getAllAssets(contents)), contents);
    // Set before the scene opens, with the clean-up after it, so that the home stands as if its
    // arrival were over.
    scene->setOutOfControlStateStart(true);
    open(scene);
    scene->stateCleanUp();
    take(scene->getHomeLayer());
}

// The board is the home layer's first child, so the layer must have built its children by now.
void HubScreen::take(HomeLayer* shown)
{
    layer = shown;
    board = shown->getChildren().front();
}

// The pointers don't own their nodes, so they are cleared before the empty scene takes the home's
// place.
void HubScreen::leave()
{
    layer = nullptr;
    board = nullptr;
    open(SceneBase::create());
}

void HubScreen::push(int tag)
{
    // A poll for the raid's badge would lock the buttons under the finger.
    UserSettings::setRaidBadgeUpdatedAt(now());
    // A disabled layer ends the wait too, so that a test can tap a board that isn't taking
    // touches.
    EXPECT_TRUE(waitUntil([this] { return layer->canTouchButton() || !layer->getEnable(); }));
    tap(node(tag));
    wait(1.1f);
}

// Joins the texts in the order of the walk through the subtree, leaving out hidden and empty
// parts. Labels "3", a hidden "new" and "days" give "3 days".
std::string HubScreen::textOf(Node* node)
{
    std::string all;
    node->forEachInSubtree([&](Node& part) {
        if (part.isVisibleInTree() && !part.getReadableText().empty())
            all += (all.empty() ? "" : " ") + std::string(part.getReadableText());
    });
    return all;
}

std::string HubScreen::pictureOf(Node* node)
{
    if (!node->isVisibleInTree())
        return "";
    // Buttons are asked for their normal background, whatever state they are in. Any other node
    // must be a Sprite, or the cast throws. The path "event/home/lantern_festival.png" gives
    // "lantern_festival".
    auto* button = dynamic_cast<Button*>(node);
    const auto texture =
        button ? button->getBackground(ControlState::Normal)->getTexture() : dynamic_cast<Sprite&>(*node).getTexture();
    return std::filesystem::path(texture->getPath()).stem();
}

}
