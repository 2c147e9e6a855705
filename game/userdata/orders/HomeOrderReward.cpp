/*
 * Builds a mission's reward from a server entry or a row of the common reward table, then turns
 * rewards into lines for the player. Both create methods fill the amounts and lists first and
 * finish with setupRewardCountAndType, which picks the one kind that stands for the whole reward.
 * The messages switch on that kind alone, so other contents of a mixed reward aren't announced.
 * Announcing sc1 or sc2 also moves the caller's running amounts on, which makes the order of a
 * list of rewards matter.
 */
#include "game/userdata/orders/HomeOrderReward.h"

#include "game/base/CurrencyUtil.h"
#include "game/base/LazyJSON.h"
#include "game/base/StringResource.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/gacha/GachaTicketMaster.h"
#include "game/master/orders/CommonRewardMaster.h"
#include "game/master/row/Relations.h"
#include "game/master/units/ArtifactMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/userdata/rows/RowFields.h"

namespace korvan {

namespace {

// The reward that crosses the limit still counts as gained.
std::string announceUpTo(int limit, int& held, int amount, const char* gainedKey, const char* fullKey)
{
    // A player already at the limit gets the "full" line, and the held amount stays as it is.
    if (held >= limit)
        return tableText(fullKey);
    // With a limit of 100, 95 held and 20 gained, this leaves 115 and announces 20; the next
    // reward of the same kind then finds 115 >= 100 and gets the "full" line.
    held += std::min(amount, limit);
    return tableText(gainedKey, amount);
}

}

std::shared_ptr<HomeOrderReward> HomeOrderReward::create(json_t* data)
{
    auto reward = std::make_shared<HomeOrderReward>();
    reward->sc1 = LazyJSON::getIntegerByPath(data, "sc1");
    reward->sc2 = LazyJSON::getIntegerByPath(data, "sc2");
    reward->hc = LazyJSON::getIntegerByPath(data, "hc");
    reward->artifacts = getExisting<ArtifactMaster>(LazyJSON::getStringVectorByPath(data, "artifact_master_ids"));
    reward->bikeSkins = getExisting<BikeSkinMaster>(LazyJSON::getStringVectorByPath(data, "bike_skin_master_ids"));
    for (json_t* entry : json::items(json_object_get(data, "units"))) {
        RowFields unit(json::share(entry));
        reward->addUnit(
            unit.text("unit_master_id"), unit.integer("level"), unit.integer("skill_level"), unit.integer("count"));
    }
    for (json_t* entry : json::items(json_object_get(data, "gacha_tickets"))) {
        RowFields ticket(json::share(entry));
        reward->addTicket(ticket.text("gacha_ticket_master_id"), ticket.integer("count"));
    }
    // Has to come after the lists are filled, since it reads them to choose the type.
    reward->setupRewardCountAndType();
    return reward;
}

std::shared_ptr<HomeOrderReward> HomeOrderReward::create(const std::string& commonRewardMasterId)
{
    auto reward = std::make_shared<HomeOrderReward>();
    auto master = CommonRewardMaster::get(commonRewardMasterId);
    // An unknown id gives an empty reward of type NOTHING, whose message is empty, so callers
    // needn't check for null.
    if (!master)
        return reward;

    reward->sc1 = master->getSc1();
    reward->sc2 = master->getSc2();
    reward->hc = master->getHc();
    reward->artifacts = getExisting<ArtifactMaster>(master->getArtifactMasterIds());
    reward->bikeSkins = getExisting<BikeSkinMaster>(master->getBikeSkinMasterIds());
    for (const auto& unit : master->getCommonRewardUnits())
        reward->addUnit(unit->getUnitMasterId(), unit->getLevel(), unit->getSkillLevel(), unit->getCount());
    for (const auto& ticket : master->getCommonRewardGachaTickets())
        reward->addTicket(ticket->getGachaTicketMasterId(), ticket->getCount());
    reward->setupRewardCountAndType();
    return reward;
}

// Looks the unit up before storing it, because the message later asks the stored master for its
// name without a check.
void HomeOrderReward::addUnit(const std::string& id, int level, int skillLevel, int amount)
{
    if (auto master = UnitMaster::get(id))
        units.push_back(std::make_shared<HomeOrderRewardUnit>(master, level, skillLevel, amount));
}

void HomeOrderReward::addTicket(const std::string& id, int amount)
{
    if (auto master = getNamed<GachaTicketMaster>(id))
        tickets.push_back(std::make_shared<HomeOrderRewardGachaTicket>(master, amount));
}

// Takes the first kind in the table that the reward holds: 50 sc2 together with a unit gives SC2
// and 50. A reward that holds none keeps the defaults, NOTHING and 0. Reordering the rows changes
// which kind a mixed reward is shown as.
void HomeOrderReward::setupRewardCountAndType()
{
    // The whole table is evaluated before the loop looks at it, so the rows for units and tickets
    // must guard front() against an empty list themselves.
    const struct {
        bool isHeld;
        Type type;
        int count;
    } byPrecedence[] = {
        { sc1 >= 1, SC1, sc1 },
        { sc2 >= 1, SC2, sc2 },
        { hc >= 1, HC, hc },
        { !units.empty(), UNIT, units.empty() ? 0 : units.front()->getCount() },
        { !tickets.empty(), GACHA_TICKET, tickets.empty() ? 0 : tickets.front()->getCount() },
        { !bikeSkins.empty(), BIKE_SKIN, 0 },
        { !artifacts.empty(), ARTIFACT, 0 },
    };
    for (const auto& kind : byPrecedence) {
        if (kind.isHeld) {
            type = kind.type;
            count = kind.count;
            return;
        }
    }
}

// Relies on setupRewardCountAndType having run: a type that names a list is set only if that list
// has an entry, so back() has something to return.
std::string HomeOrderReward::generateRewardMessage(const std::shared_ptr<HomeOrderReward>& reward, int& sc1, int& sc2)
{
    switch (reward->type) {
    case SC1:
        return announceUpTo(
            CurrencyUtil::MAX_SC1, sc1, reward->sc1, "order_gained_reward_sc1", "common_shizuku_is_over");
    case SC2:
        return announceUpTo(CurrencyUtil::MaxSc2(), sc2, reward->sc2, "order_gained_reward_sc2", "common_chip_is_over");
    case HC: return tableText("order_gained_reward_hc", reward->hc);
    case ARTIFACT: return tableText("order_gained_reward_artifact", reward->artifacts.back()->getName());
    case BIKE_SKIN: return tableText("order_gained_reward_bike_skin", reward->bikeSkins.back()->getName());
    case UNIT: {
        const auto& unit = *reward->units.back();
        return tableText("order_gained_reward_unit", unit.getUnitMaster()->getName(), unit.getCount());
    }
    case GACHA_TICKET: {
        const auto& ticket = *reward->tickets.back();
        return tableText(
            "order_gained_reward_gacha_ticket", ticket.getGachaTicketMaster()->getName(), ticket.getCount());
    }
    case NOTHING: break;
    }
    return "";
}

// Takes the amounts by value, so the running totals pass from one reward to the next but the
// caller's own stay untouched. The result has one line for each reward in the same order, with an
// empty one for NOTHING.
std::vector<std::string> HomeOrderReward::generateRewardMessageList(
    const List<HomeOrderReward>& rewards, int sc1, int sc2)
{
    std::vector<std::string> lines;
    for (const auto& reward : rewards)
        lines.push_back(generateRewardMessage(reward, sc1, sc2));
    return lines;
}

}
