/*
 * Handles collaborations, serial codes, invitations and the link to a partner. Serial codes and
 * invitations are first checked, then marked as used, and then paid out by mail. What a player has
 * used, been given or brought about as a host is kept in the player's notes, while "invited"
 * stands in the player's info.
 */
#include "server/game/Area.h"
#include "server/game/Schedules.h"
#include "server/game/goods/Mail.h"
#include "server/game/news.h"

#include <algorithm>
#include <cctype>

namespace server {

namespace {

constexpr int CODE_ALREADY_USED = 10490101;
constexpr int WRONG_CODE = 10490102;
constexpr int NO_CODE_TO_GIVE = 10490104;
constexpr int CODE_IS_USED_UP = 10490105;
constexpr int ALREADY_INVITED = 10470101;

constexpr char CODE_LETTERS[] = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789"; // none that is taken for another
constexpr int CODE_LENGTH = 12;

void creditCollaborations(Call& call)
{
    // The count is set to 1, not raised, so naming a collaboration again changes nothing.
    for (const std::string& id : call.params.texts("collaboration_master_ids"))
        call.player.open("collaboration", "collaboration_master_id", id).set("count", 1);
    call.send("collaboration");
}

// Codes are handed out in capitals, but who types one may use small letters.
std::string readCode(const Call& call, const char* parameter)
{
    std::string code = call.params.text(parameter);
    // The letter is an unsigned char because std::toupper is undefined for negative values.
    std::ranges::transform(code, code.begin(), [](unsigned char letter) { return std::toupper(letter); });
    return code;
}

void exchangeSerialCode(Call& call)
{
    const Row campaign = call.tables.find("serial_campaign", call.params.text("serial_campaign_master_id"));
    const Row code = call.world.ownTables.find("serial_codes", readCode(call, "serial_code"));
    // The code must belong to the very campaign that the call names. `campaign` is tested too, so
    // that two rows that weren't found can't pass as equal.
    require(campaign && code.text("serial_campaign_master_id") == campaign.text("id"), WRONG_CODE, "no such code");
    require(isOnSchedule(call.tables, campaign, call.now), OUT_OF_SCHEDULE, "the campaign is over");

    const Row used = call.player.notes.open("used_serial_codes"); // their number by campaign, and each code
    const int count = used.integer(campaign.text("id"));
    require(!used.flag(code.text("id")), CODE_ALREADY_USED, "the player has had this code");
    // With a limit of 2, the counts 0 and 1 pass and a third code is refused.
    require(count < campaign.integer("limit_count_per_user"), CODE_ALREADY_USED, "no more codes in this campaign");
    used.set(campaign.text("id"), count + 1);
    used.set(code.text("id"), true);
    postMail(call, code.object("mail"));
}

std::string inventCode(Call& call)
{
    std::string code;
    // std::size counts the closing null as well, so for these 32 letters it is 33, and 33 - 2 = 31
    // is the index of the last letter.
    while (code.size() < CODE_LENGTH)
        code += CODE_LETTERS[call.random.getRandomInt(0, std::size(CODE_LETTERS) - 2)];
    return code;
}

// Always the same one for a player and a campaign.
void payOutSerialCode(Call& call)
{
    const Row campaign = call.tables.find("serial_campaign", call.params.text("serial_campaign_master_id"));
    require(campaign && campaign.text("type") != "input" && isOnSchedule(call.tables, campaign, call.now),
        NO_CODE_TO_GIVE, "this campaign gives no codes");
    const Row given = call.player.notes.open("given_serial_codes");
    // Invented at the first call and kept in the notes, where later calls find it.
    if (given.text(campaign.text("id")).empty())
        given.set(campaign.text("id"), inventCode(call));
    call.answer.set("serial_code", given.text(campaign.text("id")));
}

// An invitation code is an R and the player's id.
Player findHost(Call& call, const std::string& code)
{
    // The empty code is caught first, because substr(1) throws on an empty string.
    const Player host = code.empty() ? Player() : call.findPlayer(code.substr(1));
    // The whole code is compared with the host's own, since the search ignores its first letter:
    // "X12" would find player 12 but doesn't equal "R12". The player's own code is refused as
    // well.
    const bool isHost = host && host.id != call.player.id && host.row("invite_code").text("invite_code") == code;
    return isHost ? host : Player();
}

void acceptInvitation(Call& call)
{
    const Row campaign = call.tables.find("invite_campaign", call.params.text("campaign_id"));
    require(campaign && isOnSchedule(call.tables, campaign, call.now), OUT_OF_SCHEDULE, "the campaign is over");
    require(!call.player.info().flag("invited"), ALREADY_INVITED, "the player has been invited before");
    const Player host = findHost(call, readCode(call, "invite_code"));
    require(bool(host), WRONG_CODE, "nobody else has this code");
    // Guests are counted over all campaigns together, while the limit comes from the present one.
    // With a limit of 5, a host with 4 guests can take one more.
    const int guests = host.notes.integer("guests");
    require(
        guests < campaign.integer("max_number_of_invitation"), CODE_IS_USED_UP, "the host has invited enough players");

    host.notes.set("guests", guests + 1);
    call.player.info().set("invited", true);
    call.send("user_info", call.player.info());
    postMail(call, call.world.ownTables.find("invitation_mail", "guest"));
    // The host's mail needs a call in the host's name, as this one acts for the guest.
    Call hosting = call.onBehalfOf(host);
    const Row thanks = postMail(hosting, call.world.ownTables.find("invitation_mail", "host"));
    // This answer goes to the guest, so the mail is noted for the host's next one.
    noteArrival(host, MAIL_BOX, thanks.text("id"));
}

// The partner's service, which would know whose token it is, isn't part of this server.
void changePartnerLink(Call& call)
{
    const std::string action = call.params.text("action");
    // Only a new link needs a token; ending one works without it.
    require(action == "disconnect" || (action == "connect" && !call.params.text("token").empty()), BAD_REQUEST,
        "neither a link nor its end");
    call.player.row("davozi").set("is_connected_davozi", action == "connect");
    call.send("davozi");
}

}

Area areaOfCampaigns()
{
    return { {
        { "collaboration", creditCollaborations },
        { "exchange_serial_code", exchangeSerialCode },
        { "paying_out_serial_code", payOutSerialCode },
        { "invite", acceptInvitation },
        { "davozi_connection", changePartnerLink },
    } };
}

}
