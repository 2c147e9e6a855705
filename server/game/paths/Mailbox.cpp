#include "server/game/Area.h"
#include "server/game/goods/Mail.h"

namespace server {

namespace {

void postStarterMail(Call& call, const Row& file)
{
    for (const Row& letter : file.list("mail"))
        postMail(call, letter);
}

}

Area areaOfMailbox()
{
    return { .onStarterFile = postStarterMail };
}

}
