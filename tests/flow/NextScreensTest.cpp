/*
 * Compares the lists of files that screens ask for, without opening the screens themselves. Small
 * helpers collect the lists, and findMissing takes away from the lists of the following screens
 * what the first list already brings; whatever is left fails the test and is printed by name. One
 * test goes from each screen to those behind its buttons, the other holds the sets of
 * AssetPreloader against screens and stories that lie further on. Nothing is downloaded for the
 * comparison.
 */
#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AssetPreloader.h"
#include "game/master/shops/rings/RingShopMaster.h"
#include "game/screens/decks/UnitOrganizationTopScene.h"
#include "game/screens/decks/editor/UnitOrganizationBikeSelectScene.h"
#include "game/screens/duel/letters/DeathPartyReceiveInviteLayer.h"
#include "game/screens/duel/standing/DeathPartyGradeRemunerationScene.h"
#include "game/screens/events/InvasionQuestMenuLayer.h"
#include "game/screens/events/InvasionSectionMenuLayer.h"
#include "game/screens/events/RankingQuestMenuLayer.h"
#include "game/screens/events/decks/InvasionInfoScene.h"
#include "game/screens/gacha/GachaMovieScene.h"
#include "game/screens/gacha/GachaScratchScene.h"
#include "game/screens/gacha/GachaTopScene.h"
#include "game/screens/gacha/RingShopScene.h"
#include "game/screens/growth/enhancing/EnhanceCheckScene.h"
#include "game/screens/growth/enhancing/EnhanceMaterialScene.h"
#include "game/screens/growth/enhancing/EnhanceTopScene.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/home/arrival/supporters/HomeSupportUserListScene.h"
#include "game/screens/home/hub/menu/SmartphoneMenuLayer.h"
#include "game/screens/home/signin/DailySignScene.h"
#include "game/screens/multiplayer/MultiplayMatchingScene.h"
#include "game/screens/multiplayer/MultiplayRoomSettingDialog.h"
#include "game/screens/other/account/OtherPurchaseHistoryScene.h"
#include "game/screens/other/music/MusicOptionLayer.h"
#include "game/screens/quest/KiokuGetScene.h"
#include "game/screens/quest/MuseumMenuLayer.h"
#include "game/screens/quest/PlayModeSelectLayer.h"
#include "game/screens/quest/QuestConfirmLayer.h"
#include "game/screens/quest/QuestMemoryTypeMenuLayer.h"
#include "game/screens/quest/QuestMenuLayer.h"
#include "game/screens/quest/QuestSupporterLayer.h"
#include "game/screens/quest/menus/MuseumUnitNovelListLayer.h"
#include "game/screens/quest/world/KiokuSectionListScene.h"
#include "game/screens/raid/RaidEntranceScene.h"
#include "game/screens/raid/RaidEventScene.h"
#include "game/screens/raid/RaidResultScene.h"
#include "game/screens/raid/battles/RaidBattleListLayer.h"
#include "game/screens/raid/incubator/RaidIncubatorLayer.h"
#include "game/screens/raid/shop/RaidShopLayer.h"
#include "game/screens/raid/story/RaidStoryScene.h"
#include "game/screens/results/BikeDeathPartyResultScene.h"
#include "game/screens/results/BikeRankingResultScene.h"
#include "game/screens/shop/ShopExpandBoxDialog.h"
#include "game/screens/shop/ShopMenuLayer.h"
#include "game/screens/shop/ShopStaminaRecoverConfirmDialog.h"
#include "game/screens/shop/ShopTierDialog.h"
#include "game/screens/social/FriendMenuLayer.h"
#include "game/screens/social/MailScene.h"
#include "game/screens/social/friends/FriendDialog.h"
#include "game/screens/social/friends/FriendListScene.h"
#include "game/screens/social/friends/FriendRequestListScene.h"
#include "game/screens/social/friends/FriendSearchScene.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/units/UnitMenuLayer.h"
#include "game/screens/units/UnitProfileTopScene.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/screens/units/book/UnitProfileDetailScene.h"
#include "game/title/OpeningManager.h"
#include "game/ui/dialogs/MissionCheckDialog.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/userdata/clock/Time.h"
#include "tests/support/OnlineScreen.h"

using namespace korvan;

namespace {

// The files that a screen names, whatever it is to show.
template <class Screen>
AssetNames listOf()
{
    // getRequiredAssets puts its names into the set it is given, so it has to start empty for the
    // list to be that of this screen alone.
    AssetNames files;
    Screen::getRequiredAssets(files);
    return files;
}

// All the novels go into one set, so a picture or voice that several of them use is held against
// the other list once.
AssetNames storiesOf(const std::vector<std::string>& novelIds)
{
    AssetNames files;
    for (const std::string& id : novelIds)
        NovelLayer::getRequiredContentAssets(files, id);
    return files;
}

// The home's list depends on the hour, so it is asked for anew at each call and holds for the
// present moment.
AssetNames homeFiles()
{
    return HomeScene::getAllAssetsAtTime(Time::now());
}

// What the first list doesn't bring of the others.
AssetNames findMissing(const AssetNames& files, const std::vector<AssetNames>& next)
{
    // Names are compared by the files that they expand to, on both sides. The first list is
    // expanded once here, as every name of the others is looked up in it.
    const AssetNames brought = AssetFileUtils::expandAssetFiles(files);
    // Keeps the names as the screens give them and not as expanded, so that a failure prints what
    // can be searched for in a screen's own list. A name missing for two screens appears once.
    AssetNames missing;
    for (const AssetNames& list : next)
        std::ranges::copy_if(list, std::inserter(missing, missing.end()), [&](const std::string& file) {
            // A name counts as brought only if each of its files is there: one that expands to two
            // files, of which the first list has one, is missing. A name that expands to nothing
            // counts as brought, as an empty range is included in any other. std::ranges::includes
            // needs both ranges sorted.
            return !std::ranges::includes(brought, AssetFileUtils::expandAssetFiles({ file }));
        });
    return missing;
}

}

// Nobody waits for a download at a first tap: a screen's list brings those of the screens that its buttons open.
TEST(NextScreens, ComeWithTheScreenThatLeadsToThem)
{
    // Comes before the table, because filling the table already calls the screens' functions for
    // their lists.
    support::Screen screen;
    // A row goes one way and one step: the files of the next screens must be in the first list,
    // while the first may hold more. Longer ways are covered link by link, as from the smartphone
    // menu to the friends' menu, from there to the list of friends, and from that to the dialog of
    // a friend. A screen that gets a new button needs the screen behind it added to its row.
    // listOf serves for lists without arguments, filesOf for those that take some, such as the
    // deck editor, which gets an empty quest here.
    const struct {
        // Serves the message of a failure and nothing else.
        const char* screen;
        AssetNames files;
        std::vector<AssetNames> next;
    } lists[] = {
        { "the home", homeFiles(),
            { listOf<ShopMenuLayer>(), listOf<MuseumMenuLayer>(), listOf<QuestMemoryTypeMenuLayer>(),
                listOf<DailySignScene>(), listOf<InvasionSectionMenuLayer>(), listOf<InvasionQuestMenuLayer>(),
                listOf<RankingQuestMenuLayer>(), filesOf<MusicOptionLayer>(Time::now()) } },
        { "the smartphone menu", listOf<SmartphoneMenuLayer>(), { listOf<MailScene>(), listOf<FriendMenuLayer>() } },

        { "a list of quests", listOf<QuestMenuLayer>(),
            { listOf<QuestConfirmLayer>(), listOf<QuestSupporterLayer>() } },
        { "a list of sections", listOf<QuestSectionMenuBaseLayer>(), { listOf<RankingQuestMenuLayer>() } },
        { "the missions of a quest", listOf<MissionCheckDialog>(), { listOf<VerticalScrollBar>() } },
        { "the museum", listOf<MuseumMenuLayer>(), { listOf<MuseumUnitNovelListLayer>() } },
        { "the units' profiles", listOf<UnitProfileTopScene>(), { listOf<UnitProfileDetailScene>() } },

        { "alone or together", listOf<PlayModeSelectLayer>(), { listOf<MultiplayMatchingScene>() } },
        { "a new room", listOf<MultiplayRoomSettingDialog>(), { listOf<MultiplayMatchingScene>() } },
        { "the lobby", listOf<MultiplayMatchingScene>(), { storiesOf({ "t_multi_05", "t_multi_roomselect_00" }) } },

        { "the lab's menu", listOf<UnitMenuLayer>(), { listOf<UnitOrganizationTopScene>() } },
        { "the deck editor", filesOf<UnitOrganizationTopScene>(std::shared_ptr<QuestMaster>()),
            { filesOf<UnitOrganizationBikeSelectScene>() } },
        { "a unit to enhance", listOf<EnhanceTopScene>(), { listOf<EnhanceCheckScene>() } },
        { "an enhancement", listOf<EnhanceCheckScene>(), { listOf<EnhanceMaterialScene>() } },

        { "a gacha", listOf<GachaTopScene>(), { listOf<GachaMovieScene>() } },
        { "more stamina", listOf<ShopStaminaRecoverConfirmDialog>(), { listOf<ShopTierDialog>() } },
        { "more room", listOf<ShopExpandBoxDialog>(), { listOf<ShopTierDialog>() } },
        { "the friends' menu", listOf<FriendMenuLayer>(),
            { listOf<FriendListScene>(), listOf<FriendRequestListScene>(), listOf<FriendSearchScene>() } },
        { "the friends", listOf<FriendListScene>(), { listOf<FriendDialog>() } },
        { "the friend requests", listOf<FriendRequestListScene>(),
            { listOf<FriendDialog>(), listOf<ShopExpandBoxDialog>() } },
        { "the invasions", listOf<InvasionSectionMenuLayer>(), { listOf<InvasionQuestMenuLayer>() } },
        { "the incubator", listOf<RaidIncubatorLayer>(), { listOf<UnitStatusScene>() } },
    };
    // EXPECT and not ASSERT, so one run tells of every row that lacks something.
    for (const auto& [name, files, next] : lists)
        EXPECT_THAT(findMissing(files, next), testing::IsEmpty()) << name;
}

// Those that the home's own list leaves out, since nobody should wait for them at the title.
TEST(NextScreens, ThatLieDeeperAreFetchedAhead)
{
    // The lists below are asked for with the screen in place and the player "raider" signed in,
    // since the open ring shop and the raid's files are looked up while they are being gathered.
    support::OnlineScreen screen(support::NORMAL_DISPLAY, "raider");
    AssetNames ahead;
    // Counts through the sets by number, from 0 up to and including WORLDS. That holds as long as
    // they are numbered without gaps and WORLDS is the last; files of a set added behind it would
    // be reported as missing until this bound moves. Merging drops the names that an earlier set
    // has brought already.
    for (int set = 0; set <= int(AssetPreloader::FileSet::WORLDS); ++set)
        ahead.merge(AssetPreloader::getFiles(AssetPreloader::FileSet(set)));

    const auto ringShop = RingShopMaster::getOpenRingShop();
    // The shop's id is needed to ask for its files, so the test stops here if no shop is open;
    // going on would reach through a null pointer.
    ASSERT_TRUE(ringShop);
    // Asked of all the sets together: it matters that one of them brings a file, not which. A new
    // screen that no list on the way to it covers belongs in this row of lists.
    EXPECT_THAT(findMissing(ahead,
                    { listOf<OtherPurchaseHistoryScene>(), filesOf<UnitProfileTopScene>(), listOf<InvasionInfoScene>(),
                        filesOf<RingShopScene>(ringShop->getId(), Time::now()), listOf<GachaScratchScene>(),
                        listOf<BikeRankingResultScene>(), listOf<BikeDeathPartyResultScene>(),
                        filesOf<RaidEventScene>(std::string("10001")), listOf<RaidShopLayer>(),
                        listOf<RaidIncubatorLayer>(), listOf<RaidBattleListLayer>(), listOf<RaidStoryScene>(),
                        listOf<RaidResultScene>(), listOf<KiokuSectionListScene>(), listOf<OpeningManager>(),
                        listOf<KiokuGetScene>(), listOf<HomeSupportUserListScene>(),
                        listOf<DeathPartyReceiveInviteLayer>(), listOf<DeathPartyGradeRemunerationScene>() }),
        testing::IsEmpty());
    // No button leads to these novels, so no row of the first test could stand for them. They are
    // kept apart from the screens so that a failure says which kind is lacking.
    EXPECT_THAT(findMissing(ahead,
                    { storiesOf({ "t_home_second_00", "rental_unit_tutorial", "artifact_tutorial", "t_multi_01",
                        "labelinst_01", "labelinst_02", "t_worldmemory_00", "raid_map", "raid_tutorial_01",
                        "raid_tutorial_05", "raid_clocks", "raid_level_3", "raid_chapter_4" }) }),
        testing::IsEmpty())
        << "stories that begin by themselves";
    // The entrance to the raids has to come with the HOME set itself. Checked against the merged
    // sets, it would also pass if a later one brought it.
    EXPECT_THAT(findMissing(AssetPreloader::getFiles(AssetPreloader::FileSet::HOME), { filesOf<RaidEntranceScene>() }),
        testing::IsEmpty());
}
