/*
 * Declares the kinds of login reward, the words that name them in the tables, and the row that
 * turns them into a picture, a text and a label. The row's constructor settles all three, and the
 * getters hand out references to them.
 */
#pragma once

#include "game/master/Vocabulary.h"
#include "game/master/row/JsonRow.h"

namespace korvan {

enum class LoginRewardType { HC, SC1, SC2, QUEST_OPEN_KEY, GACHA_TICKET, RAID_ITEM, UNIT, UNKNOWN };

// UNKNOWN has no word here, as it stands for words that the list lacks.
inline constexpr Word<LoginRewardType> LOGIN_REWARD_TYPES[] = {
    { "hc", LoginRewardType::HC },
    { "sc1", LoginRewardType::SC1 },
    { "sc2", LoginRewardType::SC2 },
    { "quest_open_key", LoginRewardType::QUEST_OPEN_KEY },
    { "gacha_ticket", LoginRewardType::GACHA_TICKET },
    { "raid_item", LoginRewardType::RAID_ITEM },
    { "unit", LoginRewardType::UNIT },
};

// One day's login bonus as the screen shows it. Its texts are put together when it is built.
class LoginBonusReward2Master : public JsonRow<LoginBonusReward2Master, MasterTypes::TYPE_LOGIN_BONUS_REWARD_2> {
public:
    explicit LoginBonusReward2Master(Source source);

    std::string getID() const { return text("id"); }
    // The reference lives no longer than this object.
    const std::string& getImagePath() const { return imagePath; }
    const std::string& getText() const { return displayText; }
    const std::string& getLabel() const { return label; }

private:
    void show(std::string picture, std::string words, int count);
    void showUnit(const JsonFields& reward);

    std::string imagePath;
    std::string displayText;
    std::string label;
};

}
