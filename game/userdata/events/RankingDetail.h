#pragma once

#include "game/base/leadingNumber.h"
#include "game/base/saturatingInt.h"
#include "game/master/row/JsonFields.h"
#include "game/userdata/UserData.h"
#include "game/userdata/friends/Davozi.h"

namespace korvan {

// A score comes as an integer or as a real, and may need more than 32 bits.
inline int64_t readScore(const json_t* score)
{
    return json_is_integer(score) ? json_integer_value(score) : saturatingInt<int64_t>(json_number_value(score));
}

// One player's place in a list of a ranking. Each ranking has a row type of its own for each list.
template <class Self, std::string (*TYPE_OF)(const std::string&)>
class RankingEntry : protected JsonFields {
public:
    explicit RankingEntry(json_t* row = nullptr)
        : JsonFields(row)
    {
    }
    static std::shared_ptr<Self> create(json_t* row) { return std::make_shared<Self>(row); }

    // Null for a player who isn't listed.
    static std::shared_ptr<Self> get(const std::string& rankingId, const std::string& userId)
    {
        return UserData::toRecord<Self>(UserData::getInstance()->findByIdentifier(TYPE_OF(rankingId), userId));
    }

    static UserData::List<Self> getAll(const std::string& rankingId)
    {
        auto entries = UserData::toRecords<Self>(UserData::getInstance()->findRows(TYPE_OF(rankingId)));
        std::erase_if(entries, [&](const auto& entry) { return entry->getRankingId() != rankingId; });
        return entries;
    }

    std::string getRankingId() const { return text("ranking_id"); }
    std::string getUserId() const { return text("user_id"); }
    // The player's own may have changed since the list came.
    std::string getUserName() const
    {
        const auto* player = UserData::getInstance();
        return getUserId() == player->getID() ? player->getName() : text("name");
    }
    std::string getLeaderUnitMasterId() const { return text("leader_unit_master_id"); }
    int64_t getScore() const { return readScore(value("score")); }
    int getRank() const { return integer("rank"); }
    // When it reached the device.
    long getTime() const { return leadingNumber<long>(text("time")); }
    int getLastChallengedDifficulty() const { return integer("last_challenged_difficulty"); }
    auto getDavozi() const { return Davozi::create(value("davozi")); }

    JsonPtr toJson() const { return getSource() ? json::deepCopy(getSource().get()) : json::object(); }
    bool save() const { return UserData::getInstance()->saveRecord(TYPE_OF(getRankingId()), getUserId(), toJson()); }
};

// In the group that the server has placed the player in.
class RankingDetail : public RankingEntry<RankingDetail, UserData::getTypeOfRankingDetail> {
public:
    using RankingEntry::RankingEntry;

    std::string getGroupId() const { return text("group_id"); }
    bool getHasNoDamage() const { return flag("has_no_damage"); }
    bool getHasNoMiss() const { return flag("has_no_miss"); }
    bool getIsTopRanker() const { return flag("is_top_ranker"); }
};

// Among the best of all.
class RankingTopDetail : public RankingEntry<RankingTopDetail, UserData::getTypeOfRankingTopDetail> {
public:
    using RankingEntry::RankingEntry;

    std::string getLeagueId() const { return text("league_id"); }
};

}
