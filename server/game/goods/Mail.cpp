/*
 * Puts letters into the mailbox and writes at the end of their text what they hold. The goods are
 * read by readItems, which also reads them for payment, then named, added up by name and joined
 * into one line. Posting and later renaming share nameEnclosed, which replaces its own earlier
 * line.
 */
#include "server/game/goods/Mail.h"

#include "game/base/NumberUtil.h"
#include "server/game/goods/Goods.h"

#include <fmt/format.h>

#include <algorithm>

namespace server {

namespace {

constexpr char USUAL_SENDER[] = "1";

// What a letter can bring, by its name or by the table that has its names.
constexpr struct GoodName {
    Good good;
    std::string_view name;
    const char* table = nullptr;
} NAMES[] = {
    { Good::Hc, "Gems" },
    { Good::Sc1, "Drops" },
    { Good::Sc2, "Chips" },
    { Good::Ring, "Rings" },
    { Good::RaidPoint, "Raid points" },
    { Good::QuestKey, "Quest Key" },
    { Good::Unit, "", "unit" },
    { Good::Artifact, "", "artifact" },
    { Good::GachaTicket, "", "gacha_ticket" },
};

// Empty for goods that aren't in NAMES, such as Kioku; describeEnclosed then leaves them out.
std::string nameOf(Tables& tables, const Item& item)
{
    const auto* known = std::ranges::find(NAMES, item.good, &GoodName::good);
    if (known == std::end(NAMES))
        return "";
    return known->table ? tables.find(known->table, item.id).text("name") : std::string(known->name);
}

// Such as "Gems x5, Bronze Ticket x1"; equal units, which a letter may list one by one, are counted.
std::string describeEnclosed(Tables& tables, const Row& letter)
{
    std::vector<std::pair<std::string, int>> counts;
    for (const Item& item : readItems(letter)) {
        const std::string name = nameOf(tables, item);
        // Compares names, not ids, so different ids with one name share a count. Names keep the
        // order in which they first appear.
        const auto known = std::ranges::find(counts, name, [](const auto& each) { return each.first; });
        if (known != counts.end())
            known->second += item.count;
        else if (!name.empty())
            counts.emplace_back(name, item.count);
    }
    std::string text;
    for (const auto& [name, count] : counts)
        text += fmt::format(
            "{}{} x{}", text.empty() ? "" : ", ", name, korvan::NumberUtil::getNumberStringWithCommas(count));
    return text;
}

}

Row postMail(Call& call, const Row& letter)
{
    const Row mail = call.player.open(MAIL_BOX, "id", std::to_string(call.store.count("mail")));
    mail.set("status", "unread");
    mail.set("sender_id", USUAL_SENDER);
    mail.setTime("can_read_at", call.now);
    // After the defaults, so that a letter may bring its own sender or status, and before
    // nameEnclosed, which reads the body and the goods from the mail. The copy keeps the two from
    // sharing their lists.
    json_object_update(mail, json::deepCopy(letter).get());
    nameEnclosed(call.tables, mail);
    call.send(MAIL_BOX, mail);
    return mail;
}

void nameEnclosed(Tables& tables, const Row& mail)
{
    constexpr std::string_view CAPTION = "\n\nEnclosed: ";
    const std::string body = mail.text("body");
    // Without an earlier caption rfind gives npos, and substr keeps the whole body. When nothing
    // is enclosed any more, the old line stays.
    if (const std::string enclosed = describeEnclosed(tables, mail); !enclosed.empty())
        mail.set("body", fmt::format("{}{}{}", body.substr(0, body.rfind(CAPTION)), CAPTION, enclosed));
}

}
