/*
 * Wipes the player's rows in a fixed order: the account name is saved, the data reset, the
 * rankings dropped, and the name written back.
 */
#include "game/userdata/player/clearPlayersRows.h"

#include "game/userdata/UserData.h"
#include "game/userdata/rows/isOfRankings.h"
#include "game/userdata/storage/LocalStorage.h"

namespace korvan {

namespace {

// Those that this start hasn't needed yet aren't registered, so their files go too.
void dropRankings()
{
    // Registered rankings are dropped through UserData; the directory scan below then removes the
    // files that are left.
    for (const std::string& type : UserData::getInstance()->getTypes()) {
        if (isOfRankings(type))
            UserData::getInstance()->dropTableByType(type);
    }
    const LocalStorage* storage = LocalStorage::getInstance();
    std::vector<std::string> files;
    LocalStorage::lookupFileInDirectory(storage->getJsonFilePath(""), files);
    for (const std::string& file : files) {
        if (isOfRankings(file))
            LocalStorage::removeFile(storage->getJsonFilePath(file));
    }
}

}

void clearPlayersRows()
{
    UserData* userData = UserData::getInstance();
    // Read before the reset, which would otherwise take it along.
    const std::string account = userData->getChannelUserName();
    userData->reset();
    dropRankings();
    userData->setChannelUserName(account);
}

}
