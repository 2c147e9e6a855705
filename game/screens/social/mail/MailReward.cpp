/*
 * Works out what reading mail has brought by comparing the server's answer with the state before
 * the call. Held::now has to run before the request is sent, and create after the player's data
 * has taken in the answer, since it reads the Chips from there. Read letters give their own
 * contents, letters that stay unread give what has gone from them, and tickets and keys give the
 * difference of two totals.
 */
#include "game/screens/social/mail/MailReward.h"

#include "game/base/CurrencyUtil.h"
#include "game/screens/social/mail/fullPurses.h"
#include "game/userdata/UserData.h"
#include "game/userdata/gacha/GachaTicketData.h"
#include "game/userdata/mail/Mail.h"
#include "game/userdata/rows/RowFields.h"

#include <algorithm>
#include <unordered_map>

namespace korvan {

namespace {

using enum MailRewardType;

constexpr std::pair<const char*, MailRewardType> AMOUNTS[] = {
    { "sc1", SC1 },
    { "sc2", SC2 },
    { "hc", HC },
    { "ring", RING },
    { "anima", ANIMA },
};

// The rows that an answer carries in one of its sections.
std::vector<json_t*> rowsOf(const json_t* answer, const char* section)
{
    // The rows are borrowed from the answer and must not outlive it. Entries without an object
    // under "data" are left out.
    std::vector<json_t*> rows;
    for (json_t* entry : json::items(json_object_get(answer, section))) {
        if (json_t* data = json_object_get(entry, "data"); json_is_object(data))
            rows.push_back(data);
    }
    return rows;
}

int integerOf(const json_t* row, const char* key)
{
    return static_cast<int>(json_integer_value(json_object_get(row, key)));
}

}

MailReward::Held MailReward::Held::now()
{
    const auto* player = UserData::getInstance();
    Held held{ .questKeys = player->getQuestOpenKey(), .chips = player->getSC2() };
    for (const auto& ticket : player->getCurrentGachaTicketList())
        held.tickets[ticket->getMasterId()] = ticket->getCount();
    std::ranges::copy_if(player->getMailBox(), std::back_inserter(held.unread),
        [](const auto& mail) { return mail->getStatus() == Mail::UNREAD; });
    return held;
}

std::shared_ptr<MailReward> MailReward::create(const JsonPtr& answer, const Held& before)
{
    auto reward = std::make_shared<MailReward>();
    // Holds plain pointers, which the shared ones in `before` keep alive for as long as the map is
    // used.
    std::unordered_map<std::string, const Mail*> unread; // up to thousands of them
    for (const auto& mail : before.unread)
        unread.emplace(mail->getID(), mail.get());
    for (json_t* mail : rowsOf(answer.get(), "mail_box")) {
        if (Mail::getStatus(mail) == Mail::READ)
            reward->addMail(mail);
        else if (const auto earlier = unread.find(Mail(mail).getID()); earlier != unread.end())
            reward->addAmounts(earlier->second->toJson().get(), mail); // else it has just come, and waits to be opened
    }
    // Only a purse that is full now can have lost Chips; otherwise the amounts in the letters
    // stand as they are.
    if (const long chips = UserData::getInstance()->getSC2(); chips >= CurrencyUtil::MaxSc2())
        reward->leaveOutLostChips(chips - before.chips);
    reward->addTotals(answer.get(), before);
    // Comes last, since both Chips cut down to 0 and totals that have not changed leave lines of
    // 0.
    std::erase_if(reward->dataList, [](const MailRewardData& data) { return data.count == 0; });
    reward->fullPurses = findFullPurses(before.unread);
    return reward;
}

void MailReward::addMail(const json_t* mail)
{
    addAmounts(mail, nullptr);
    addEach(json_object_get(mail, "units"), "unit_master_id", UNIT);
    addEach(json_object_get(mail, "artifacts"), "artifact_master_id", ARTIFACT);
}

void MailReward::addAmounts(const json_t* mail, const json_t* rest)
{
    for (const auto& [key, type] : AMOUNTS) {
        // Without `rest` the whole amount counts, as Jansson reads a missing value as 0. With it,
        // a letter that held 500 and still holds 200 has brought 300.
        const int amount = integerOf(mail, key) - integerOf(rest, key);
        if (type == ANIMA ? amount > 0 : amount != 0)
            dataList.push_back({ .type = type, .count = amount });
    }
}

// Beside a full purse, a letter with several gifts brings fewer Chips than it holds.
void MailReward::leaveOutLostChips(long gained)
{
    for (MailRewardData& data : dataList) {
        if (data.type != SC2)
            continue;
        // With 600 gained, letters of 500 and 300 Chips give 500 and 100, and a later one gives 0.
        data.count = static_cast<int>(std::min<long>(data.count, gained));
        gained -= data.count;
    }
}

void MailReward::addEach(const json_t* list, const char* idKey, MailRewardType type)
{
    for (const json_t* row : json::items(list)) {
        const std::string id(json::text(json_object_get(row, idKey)));
        // A row that has no count stands for one piece, hence the least of 1.
        if (!id.empty())
            dataList.push_back({ type, id, std::max(integerOf(row, "count"), 1), integerOf(row, "level") });
    }
}

void MailReward::addTotals(const json_t* answer, const Held& before)
{
    for (const json_t* row : rowsOf(answer, "gacha_ticket")) {
        const std::string id(json::text(json_object_get(row, "gacha_ticket_master_id")));
        const auto held = before.tickets.find(id);
        // The answer has the new total: 5 tickets now and 3 before make 2, and a kind not held
        // before counts in full.
        const int count = integerOf(row, "count") - (held == before.tickets.end() ? 0 : held->second);
        if (!id.empty())
            dataList.push_back({ GACHA_TICKET, id, count });
    }
    for (const json_t* row : rowsOf(answer, "quest_open_key"))
        dataList.push_back({ .type = QUEST_OPEN_KEY, .count = integerOf(row, "count") - before.questKeys });
    for (const json_t* row : rowsOf(answer, "bike_skin_book")) {
        const std::string id(json::text(json_object_get(row, "bike_skin_master_id")));
        if (!id.empty())
            dataList.push_back({ BIKE_SKIN, id, 1 });
    }
}

}
