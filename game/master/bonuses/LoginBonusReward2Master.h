#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// One day's login bonus as the screen shows it. Its texts are put together when it is built.
class LoginBonusReward2Master : public JsonRow<LoginBonusReward2Master, MasterTypes::TYPE_LOGIN_BONUS_REWARD_2> {
public:
    explicit LoginBonusReward2Master(Source source);

    std::string getID() const { return text("id"); }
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
