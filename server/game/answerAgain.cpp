#include "server/game/answerAgain.h"

namespace server {

// The purse and the duel may have changed since, and the client would take the old rows for the present ones.
void answerAgain(Call& call, const Row& first)
{
    json_object_update(call.answer, first);
    for (const char* section : { "user_info", "hard_currency", "dp_current", "dp_status" }) {
        if (!call.answer.has(section))
            continue;
        call.answer.erase(section);
        call.send(section);
    }
}

}
