#include "server/game/goods/Mail.h"

namespace server {

namespace {
constexpr char USUAL_SENDER[] = "1";
}

Row postMail(Call& call, const Row& letter)
{
    const Row mail = call.player.open(MAIL_BOX, "id", std::to_string(call.store.count("mail")));
    mail.set("status", "unread");
    mail.set("sender_id", USUAL_SENDER);
    mail.setTime("can_read_at", call.now);
    json_object_update(mail, json::deepCopy(letter).get());
    call.send(MAIL_BOX, mail);
    return mail;
}

}
