#include "game/userdata/player/clearPlayersRows.h"

#include "game/userdata/UserData.h"
#include "game/userdata/storage/LocalStorage.h"

#include <algorithm>

namespace korvan {

namespace {

// The types of these come up one by one, and their files are named after them.
constexpr std::string_view RANKING_PREFIXES[] = {
    UserData::TYPE_RANKING_DETAIL_PREFIX,
    UserData::TYPE_RANKING_TOP_DETAIL_PREFIX,
    UserData::TYPE_LEAGUE_PREFIX,
};

bool isOfRankings(std::string_view name)
{
    return std::ranges::any_of(RANKING_PREFIXES, [name](auto prefix) { return name.starts_with(prefix); });
}

// Those that this start hasn't needed yet aren't registered, so their files go too.
void dropRankings()
{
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
    const std::string account = userData->getChannelUserName();
    userData->reset();
    dropRankings();
    userData->setChannelUserName(account);
}

}
