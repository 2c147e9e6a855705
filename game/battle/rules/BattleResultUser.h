/*
 * Holds what a result shows of one player, filled by BattleResultManager's `makeUser` and then
 * shared by pointer. That class later replaces just the bike skin and the unit, when the room
 * knows newer ones.
 */
#pragma once

#include <memory>
#include <string>

namespace korvan {

// Declared only, since shared pointers can be passed on without the full types.
class BikeSkinMaster;
class BikeUnit;

// One player on the result of a shared run.
class BattleResultUser {
public:
    static std::shared_ptr<BattleResultUser> create() { return std::make_shared<BattleResultUser>(); }

    int getPlayerIndex() const { return playerIndex; }
    void setPlayerIndex(int value) { playerIndex = value; }
    // The room's number for the player, by which rewards and scores name them.
    int getPlayerNr() const { return playerNr; }
    void setPlayerNr(int value) { playerNr = value; }
    const std::string& getUserName() const { return userName; }
    void setUserName(std::string value) { userName = std::move(value); }
    int getUserLevel() const { return userLevel; }
    void setUserLevel(int value) { userLevel = value; }
    // `checkAndCleanUpResultUser` finds the room's player by this, not by the number.
    const std::string& getUserID() const { return userId; }
    void setUserID(std::string value) { userId = std::move(value); }
    const std::shared_ptr<BikeSkinMaster>& getBikeSkin() const { return bikeSkin; }
    void setBikeSkin(std::shared_ptr<BikeSkinMaster> value) { bikeSkin = std::move(value); }
    const std::shared_ptr<BikeUnit>& getBikeUnit() const { return bikeUnit; }
    void setBikeUnit(std::shared_ptr<BikeUnit> value) { bikeUnit = std::move(value); }

private:
    int playerIndex = 0;
    int playerNr = 0;
    std::string userName;
    int userLevel = 0;
    std::string userId;
    // Null until set, and so is the unit.
    std::shared_ptr<BikeSkinMaster> bikeSkin;
    std::shared_ptr<BikeUnit> bikeUnit;
};

}
