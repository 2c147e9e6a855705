/*
 * Rebuilds an earlier answer for a repeated call: it starts from a copy of the first answer and
 * then brings the sections with player rows up to date. Rows with an identifier are renewed one by
 * one, other sections as a whole.
 */
#include "server/game/answerAgain.h"

#include "game/userdata/sections/RowSections.h"

namespace server {

namespace {

void replaceSection(Call& call, const char* section)
{
    // Drops the rows of the first answer before the section is sent anew.
    call.answer.set(section, json::array());
    call.send(section);
}

// Each row as it is by now, or as gone.
void renewRows(const Call& call, const char* section, const char* idKey)
{
    for (const Row& entry : call.answer.list(section)) {
        // A row that is gone keeps its old data, which tells the client what to delete.
        const Row now = call.player.find(section, idKey, entry.object("data").text(idKey));
        entry.set("operation", now ? "update" : "delete");
        if (now)
            entry.set("data", now.get());
    }
}

}

// The client would take the old rows for the present ones.
void answerAgain(Call& call, const Row& first)
{
    // A deep copy, because the rows are changed below and `first` must stay as it was.
    json_object_update(call.answer, json::deepCopy(first).get());
    if (call.answer.has("user_info"))
        replaceSection(call, "user_info");
    for (const auto& section : korvan::sections::getRowSections()) {
        if (!call.answer.has(section.key) || !call.player.sections.has(section.key))
            continue;
        if (const auto* idKey = std::get_if<const char*>(&section.identifier))
            renewRows(call, section.key, *idKey);
        else
            replaceSection(call, section.key);
    }
}

}
