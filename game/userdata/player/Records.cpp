// The getters of the records that belong to the user data itself.
#include "game/userdata/UserData.h"
#include "game/userdata/events/ClearTimeRanking.h"
#include "game/userdata/friends/Davozi.h"
#include "game/userdata/gacha/DrewLotteryCount.h"
#include "game/userdata/gacha/ScratchLotteryCount.h"
#include "game/userdata/quests/UnlockSection.h"
#include "game/userdata/settings/UserSetting.h"

namespace korvan {

// Like most getters here, finds the row and has toRecord build the record from it.
std::shared_ptr<ClearTimeRanking> UserData::getClearTimeRanking(const std::string& questId) const
{
    return toRecord<ClearTimeRanking>(findByIdentifier(TYPE_CLEAR_TIME_RANKING, questId));
}

std::shared_ptr<Davozi> UserData::getDavozi() const
{
    // The pointer is only borrowed from the row that the lookup returns, which lives until the end
    // of this statement. Splitting the line without keeping the row in a variable could leave
    // create with a dangling pointer.
    return Davozi::create(findOwnRow(TYPE_DAVOZI).get());
}

std::shared_ptr<DrewLotteryCount> UserData::getDrewLotteryCount() const
{
    return toRecord<DrewLotteryCount>(findOwnRow(TYPE_LOTTERY_COUNT));
}

std::shared_ptr<ScratchLotteryCount> UserData::getScratchLotteryCount(const std::string& scratchId) const
{
    return ScratchLotteryCount::get(scratchId);
}

// Callers must check for null before reading the status, as getMaxFriendBoxSize does.
std::shared_ptr<UserSetting> UserData::getSetting(const std::string& settingId) const
{
    return toRecord<UserSetting>(findByIdentifier(TYPE_USER_SETTING, settingId));
}

std::shared_ptr<UnlockSection> UserData::getUnlockSection() const
{
    return toRecord<UnlockSection>(findOwnRow(TYPE_UNLOCK_SECTION));
}

}
