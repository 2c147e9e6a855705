#pragma once

#include "server/game/Call.h"

namespace server {

// Who may call a path.
enum class Access {
    CurrentPlayer, // a registered player whose client and master data are up to date
    Player, // a registered player
    Anyone,
};

struct Path {
    std::string_view name;
    void (*answer)(Call&) = nullptr; // null: the file data/answers/<name>.json is the answer
    Access access = Access::CurrentPlayer;
};

// The entry of the table of paths; a path that has none is a fixed answer for current players.
Path findPath(std::string_view name);

// paths/Account.cpp
void registerPlayer(Call& call);
void logIn(Call& call);
void sendUserData(Call& call);
void storeSettings(Call& call);

// paths/Campaigns.cpp
void creditCollaborations(Call& call);
void exchangeSerialCode(Call& call);

// paths/Friends.cpp
void sendFriends(Call& call);
void sendSupporters(Call& call);
void sendRentalFrame(Call& call);

// paths/LoginBonus.cpp: part of "user_data", on its first call of a day
void handOutLoginBonus(Call& call);

// paths/Missions.cpp
void refreshMissions(Call& call);
void payMissions(Call& call);
void payMissionGroup(Call& call);
void updateMissions(Call& call); // part of "user_data"; it sends nothing

// paths/SignIn.cpp
void listSignIns(Call& call);
void signToday(Call& call);
void signPassedDay(Call& call);
void takeMonthRewards(Call& call);
void sendSignInSection(Call& call); // part of "user_data"

// paths/Tutorial.cpp
void advanceTutorial(Call& call);

}
