#include "server/game/answerAgain.h"

namespace server {

// The purse may have changed since, and the client would take the old amounts for the present ones.
void answerAgain(Call& call, const Row& first)
{
    json_object_update(call.answer, first);
    for (const char* purse : { "user_info", "hard_currency" }) {
        call.answer.erase(purse);
        call.send(purse);
    }
}

}
