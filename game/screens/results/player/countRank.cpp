/*
 * Sets up the count of the player's experience, from a given place to the level and experience now
 * in the user data.
 */
#include "game/screens/results/player/countRank.h"

#include "game/master/player/UserInfoLevelMaster.h"
#include "game/userdata/UserData.h"

namespace korvan {

ExperienceCount countRank(ExperienceCount::Place before)
{
    const UserData* player = UserData::getInstance();
    // Tells the count how much each level it passes needs; a level without a row gives 0.
    const auto getNextExperience = [player](int level) {
        const auto limits = player->getUserInfoLevelMasterAt(level);
        return limits ? limits->getNextExperience() : 0;
    };
    return { before, { static_cast<int>(player->getLevel()), static_cast<int>(player->getExperience()) },
        getNextExperience };
}

}
