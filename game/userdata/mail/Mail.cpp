/*
 * Reads a mail with its enclosures from a JSON row, and writes it back to the player's data. The
 * constructor turns the three arrays of the row into lists of objects; from then on those lists
 * count, not the arrays. toJson joins the lists with the texts and amounts still held in the row,
 * and save stores the result under the mail's id.
 */
#include "game/userdata/mail/Mail.h"

#include "game/master/home/MailSenderMaster.h"
#include "game/userdata/UserData.h"

#include <algorithm>

namespace korvan {

namespace {

// hasReward and toJson both walk this table, so an amount missing here would neither count as a
// reward nor be saved.
constexpr const char* AMOUNTS[] = { "sc1", "sc2", "hc", "ring", "quest_open_key", "anima" };

template <class Enclosed>
Mail::List<Enclosed> readList(json_t* array)
{
    Mail::List<Enclosed> list;
    // A missing key arrives as null and gives an empty list, like any value that isn't an array.
    if (json_is_array(array)) {
        for (json_t* row : json::items(array))
            list.push_back(Enclosed::create(row));
    }
    return list;
}

template <class Enclosed>
JsonPtr writeList(const Mail::List<Enclosed>& list)
{
    const JsonPtr array = json::array();
    for (const auto& enclosed : list)
        json::append(array, enclosed->toJson());
    return array;
}

}

Mail::Mail(json_t* row)
    : EditableRow(row)
    , units(readList<RewardUnit>(value("units")))
    , tickets(readList<RewardTicket>(value("gacha_tickets")))
    , artifacts(readList<RewardArtifact>(value("artifacts")))
{
}

std::shared_ptr<Mail> Mail::get(const std::string& id)
{
    // The found row need only live until create returns, as the mail works on a copy.
    return create(UserData::getInstance()->findByIdentifier(UserData::TYPE_MAIL, id).get());
}

Mail::STATUS Mail::getStatus(const json_t* row)
{
    return json::text(json_object_get(row, "status")) == "read" ? READ : UNREAD;
}

bool Mail::hasReward() const
{
    // An amount counts only above 0: hc 5 alone makes a reward, ring 0 doesn't.
    return !units.empty() || !tickets.empty() || !artifacts.empty()
        || std::ranges::any_of(AMOUNTS, [this](const char* key) { return integer(key) > 0; });
}

std::shared_ptr<MailSenderMaster> Mail::getSender() const
{
    return getNamed<MailSenderMaster>(text("sender_id"));
}

void Mail::setSender(const std::shared_ptr<MailSenderMaster>& sender)
{
    set("sender_id", sender ? sender->getID() : "");
}

JsonPtr Mail::toJson() const
{
    // The status is written from the enum, so a missing or unknown word is stored as "unread".
    JsonPtr mail = json::object({ { "status", nameOf(getStatus()) }, { "units", writeList(units) },
        { "gacha_tickets", writeList(tickets) }, { "artifacts", writeList(artifacts) } });
    for (const char* key : { "id", "can_read_at", "title", "body", "sender_id" })
        json::set(mail, key, text(key));
    for (const char* key : AMOUNTS)
        json::set(mail, key, integer(key));
    return mail;
}

bool Mail::save() const
{
    return UserData::getInstance()->insertOrUpdateAndResize(UserData::TYPE_MAIL, getID(), toJson());
}

}
