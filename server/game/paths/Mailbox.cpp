#include "server/game/Area.h"
#include "server/game/goods/Mail.h"

namespace server {

namespace {

constexpr int NO_SUCH_MAIL = 10440101;

void sendMail(Call& call)
{
    call.answer.set(MAIL_BOX, json::array());
    for (const Row& mail : call.player.rows(MAIL_BOX)) {
        if (mail.time("can_read_at") <= call.now)
            call.send(MAIL_BOX, mail);
    }
}

// A letter that brings a single amount keeps what a full purse has no room for, and stays unread. Of several gifts,
// each such rest comes by a letter of its own.
void openMail(Call& call, const Row& mail)
{
    const auto enclosed = readItems(mail);
    Row rest;
    if (enclosed.size() == 1)
        rest = giveWhatFits(call, enclosed.front());
    else
        giveAllOrPost(call, mail);
    json_object_update(mail, rest);
    if (rest)
        nameEnclosed(call.tables, mail);
    mail.set("status", rest ? "unread" : "read");
}

// What is enclosed is given once. Whoever asks again has lost the answer, and hears again what there is now.
void readMail(Call& call)
{
    bool isAnyKnown = false;
    for (const std::string& id : call.params.texts("mail_ids")) {
        const Row mail = call.player.find(MAIL_BOX, "id", id);
        if (!mail || mail.time("can_read_at") > call.now)
            continue;
        isAnyKnown = true;
        if (mail.text("status") == "read")
            sendHeld(call, mail);
        else
            openMail(call, mail);
        call.send(MAIL_BOX, mail);
    }
    require(isAnyKnown, NO_SUCH_MAIL, "no such mail");
}

void postStarterMail(Call& call, const Row& file)
{
    for (const Row& letter : file.list("mail"))
        postMail(call, letter).setTime("can_read_at", call.now - letter.integer("hours_old") * 3600);
}

}

Area areaOfMailbox()
{
    return {
        .paths = {
            { "mail/get", sendMail },
            { "mail/read", readMail },
        },
        .onStarterFile = postStarterMail,
    };
}

}
