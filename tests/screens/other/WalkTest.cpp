/*
 * Walks through the options and the account as a whole game, and checks that changes survive a
 * restart.
 */
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Game.h"

using korvan::UserData;
using korvan::UserSettings;

TEST(OtherWalk, WhatThePlayerChangesOutlastsARestart)
{
    const support::TempFolder folder;
    // The walk runs in another process, so this one can know its changes only from the shared
    // folder.
    ASSERT_TRUE(support::runInChildProcess([&] {
        support::Game game(folder);
        EXPECT_TRUE(game.walk("options"));
    }));

    support::Game game(folder);
    ASSERT_TRUE(game.reachHome());
    EXPECT_EQ(UserData::getInstance()->getName(), "Wayfarer");
    EXPECT_TRUE(UserSettings::enableStoryReplay());
    EXPECT_EQ(UserSettings::getMusicOptionMasterId(), "10013");
}

TEST(OtherWalk, AnAccountIsPreparedAndTheTitleAsksForOne)
{
    support::Game game;
    EXPECT_TRUE(game.walk("account"));
}
