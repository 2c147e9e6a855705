#include "game/master/bonuses/LoginBonusReward2Master.h"

#include "game/base/Resources.h"
#include "game/base/StringResource.h"
#include "game/master/Vocabulary.h"
#include "game/master/gacha/GachaTicketMaster.h"
#include "game/master/schema/raids_rows.h"
#include "game/master/units/UnitMaster.h"

namespace korvan {

namespace {

using Image = Resources::Image;

constexpr int FEWEST_UNITS_SHOWN_WITH_COUNT = 3;
constexpr Image UNKNOWN_REWARD = Image::TrunkCopper112;

constexpr Word<Image> CURRENCIES[] = {
    { "hc", Image::Brenholt112 },
    { "sc1", Image::Sizuku112 },
    { "sc2", Image::Chip112 },
    { "quest_open_key", Image::Questkey112 },
};

}

LoginBonusReward2Master::LoginBonusReward2Master(Source source)
    : JsonRow(std::move(source))
{
    const JsonFields reward = object("reward");
    const std::string type = reward.text("type");
    const Image currency = valueOf(CURRENCIES, type, UNKNOWN_REWARD);

    if (currency != UNKNOWN_REWARD) {
        const int amount = reward.integer("amount");
        show(Resources::getPath(currency), tableText("loginbonus_reward_" + type, amount), amount);
    } else if (type == "gacha_ticket") {
        const auto ticket = GachaTicketMaster::get(reward.text("gacha_ticket_master_id"));
        const int count = reward.integer("count");
        show(ticket->getImagePath(), tableText("loginbonus_reward_gacha_ticket", ticket->getName(), count), count);
    } else if (type == "raid_item") {
        const auto item = rows::RaidItem::find(reward.text("raid_item_master_id"));
        const int quantity = reward.integer("quantity");
        show(item.image_path(), tableText("loginbonus_reward_raid_item", item.name(), quantity), quantity);
    } else if (type == "unit") {
        showUnit(reward);
    } else {
        imagePath = Resources::getPath(UNKNOWN_REWARD);
    }
}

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
