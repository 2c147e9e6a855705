/*
 * Walks each tutorial sequence in its order, looks up the type of every step among the lessons,
 * and gathers a fault for a friend lesson that comes too early.
 */
#include "content/builder/master/checkLessons.h"

#include "content/builder/source/Faults.h"
#include "game/master/row/JsonFields.h"

namespace content {

using korvan::JsonFields;

namespace {

// A player meets new friends among the supporters, whom an earlier lesson brings.
void checkOrder(const SourceRow& sequence, const SourceTable& lessons)
{
    // Starts anew for each sequence, so a supporter lesson elsewhere doesn't count. Supporter,
    // then friend passes; friend, then supporter fails at the first step.
    bool hasSupporters = false;
    for (const JsonFields& step : JsonFields(sequence.value).objects("contents")) {
        const std::string id = step.text("content_id");
        const std::string type = JsonFields(lessons.at(id).value).text("type");
        hasSupporters = hasSupporters || type == "supporter";
        if (type == "friend" && !hasSupporters)
            sequence.fail("the lesson about friends never ends unless one about supporters comes before it", id);
    }
}

}

void checkLessons(const MasterSources& sources)
{
    Faults faults;
    for (const auto& [id, sequence] : sources.getTable("tutorial_sequence"))
        faults.gather([&] { checkOrder(sequence, sources.getTable("tutorial_content")); });
    faults.report();
}

}
