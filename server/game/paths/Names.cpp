/*
 * Lets a player take a new name and hands out the banned keywords. Both paths read the same table,
 * so a name is refused by the very rows that the keyword list sends.
 */
#include "game/base/StringUtil.h"
#include "game/base/leadingNumber.h"
#include "game/net/KeywordsList.h"
#include "game/userdata/player/chosenNames.h"
#include "server/game/Area.h"

namespace server {

namespace {

constexpr char BANNED_NAMES[] = "banned_names";
constexpr int LIST_CHANGED_AT = 1700000000;

void sendBannedNames(Call& call)
{
    call.answer.set("last_modified_timestamp", LIST_CHANGED_AT);
    // Each row is copied, so that later changes to the answer can't reach the table.
    for (const Row& entry : call.world.ownTables.all(BANNED_NAMES))
        call.answer.open("keywords").set(entry.text("id"), json::deepCopy(entry));
}

bool isBanned(Call& call, const std::string& name)
{
    return std::ranges::any_of(call.world.ownTables.all(BANNED_NAMES), [&name](const Row& entry) {
        const int type = korvan::leadingNumber(entry.text("keyword_type"));
        return Keyword{ .keywordType = type, .keyword = entry.text("keyword") }.bans(name);
    });
}

void renamePlayer(Call& call)
{
    const std::string name = call.params.text("name");
    // All checks come before the name is stored, so a refused one leaves the old name in place.
    require(!korvan::isBlankName(name) && !korvan::StringUtil::hasLineCode(name), BAD_REQUEST, "the name is no line");
    // Counted in UTF-16 units: a character beyond the basic plane, such as many an emoji, takes
    // two.
    require(korvan::StringUtil::countUtf16(name) <= korvan::LONGEST_USER_NAME, BAD_REQUEST, "too long a name");
    require(!isBanned(call, name), BAD_REQUEST, "the name holds a banned word");
    call.player.info().set("name", name);
    call.send("user_info", call.player.info());
}

}

Area areaOfNames()
{
    return { {
        { "user/name", renamePlayer },
        { "keyword_list", sendBannedNames, Access::Anyone },
    } };
}

}
