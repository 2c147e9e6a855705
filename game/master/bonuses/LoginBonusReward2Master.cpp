/*
 * Reads the reward object of a row once, in the constructor, and turns it into a picture, a text
 * and a label. The type word picks the branch, and each branch for a known type gathers its
 * picture and words and passes them to show, which fills the three fields together. Later changes
 * to the tables do not reach a reward already built.
 */
#include "game/master/bonuses/LoginBonusReward2Master.h"

#include "game/base/Resources.h"
#include "game/base/StringResource.h"
#include "game/master/gacha/GachaTicketMaster.h"
#include "game/master/schema/raids_rows.h"
#include "game/master/units/UnitMaster.h"

namespace korvan {

namespace {

using Image = Resources::Image;

// Below this the text names the unit alone; the label still carries the count.
constexpr int FEWEST_UNITS_SHOWN_WITH_COUNT = 3;

// These types share one branch, so a new one here also needs a text under its own word.
constexpr std::pair<LoginRewardType, Image> CURRENCIES[] = {
    { LoginRewardType::HC, Image::Brenholt112 },
    { LoginRewardType::SC1, Image::Sizuku112 },
    { LoginRewardType::SC2, Image::Chip112 },
    { LoginRewardType::QUEST_OPEN_KEY, Image::Questkey112 },
};

}

LoginBonusReward2Master::LoginBonusReward2Master(Source source)
    : JsonRow(std::move(source))
{
    using enum LoginRewardType;
    const JsonFields reward = object("reward");
    const std::string word = reward.text("type");
    // A word that is not in the list gives UNKNOWN and ends in the last branch.
    const LoginRewardType type = valueOf(LOGIN_REWARD_TYPES, word, UNKNOWN);

    const auto* currency = std::ranges::find(CURRENCIES, type, &std::pair<LoginRewardType, Image>::first);

    if (currency != std::end(CURRENCIES)) {
        const int amount = reward.integer("amount");
        // The text key is built from the type word: "hc" leads to "loginbonus_reward_hc".
        show(Resources::getPath(currency->second), tableText("loginbonus_reward_" + word, amount), amount);
    } else if (type == GACHA_TICKET) {
        const auto ticket = GachaTicketMaster::get(reward.text("gacha_ticket_master_id"));
        const int count = reward.integer("count");
        show(ticket->getImagePath(), tableText("loginbonus_reward_gacha_ticket", ticket->getName(), count), count);
    } else if (type == RAID_ITEM) {
        const auto item = rows::RaidItem::find(reward.text("raid_item_master_id"));
        const int quantity = reward.integer("quantity");
        show(item.image_path(), tableText("loginbonus_reward_raid_item", item.name(), quantity), quantity);
    } else if (type == UNIT) {
        showUnit(reward);
    } else {
        // Only the picture is set here; text and label stay empty.
        imagePath = Resources::getPath(Image::TrunkCopper112);
    }
}

// When no unit is found, name and picture are empty, but text and label are still built.
void LoginBonusReward2Master::showUnit(const JsonFields& reward)
{
    const auto unit = UnitMaster::get(reward.text("unit_master_id"));
    const std::string name = unit ? unit->getRow().name() : "";
    const int count = reward.integer("count");
    std::string words = count >= FEWEST_UNITS_SHOWN_WITH_COUNT ? tableText("loginbonus_reward_unit_multi", name, count)
                                                               : tableText("loginbonus_reward_unit", name);
    show(unit ? unit->getFrameImagePath() : "", std::move(words), count);
}

void LoginBonusReward2Master::show(std::string picture, std::string words, int count)
{
    imagePath = std::move(picture);
    displayText = std::move(words);
    label = tableText("loginbonus_label", count);
}

}
