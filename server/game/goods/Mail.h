#pragma once

#include "server/game/Call.h"

namespace server {

constexpr char MAIL_BOX[] = "mail_box";

// Puts a letter into the mailbox of the call's player, unread, and sends it along. The letter has "title", "body" and
// what is enclosed, as a row of "mail_box" does, which `giveAllOrPost` pays when it is read. The body's end names it.
Row postMail(Call& call, const Row& letter);

// Names at the body's end what the letter holds now, since its page shows only the text, and that there were gifts.
void nameEnclosed(Tables& tables, const Row& mail);

}
