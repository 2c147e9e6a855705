/*
 * Turns the comma-joined texts of the store into lists and maps and back. Reads and plain sets act
 * at once, while `change` queues its whole read, edit and write.
 */
#include "game/userdata/settings/SettingKinds.h"

#include "engine/dispatch/Queue.h"
#include "game/base/StringUtil.h"

#include <algorithm>

namespace korvan::settings {

std::vector<std::string> split(const std::string& text, char separator)
{
    // "a,b," splits into "a", "b" and "", and the last is dropped. Relies on at least one piece,
    // since `back()` needs one.
    auto pieces = StringUtil::split(text, separator);
    if (pieces.back().empty())
        pieces.pop_back();
    return pieces;
}

bool IdList::has(const std::string& id) const
{
    return std::ranges::count(get(), id) > 0;
}

void IdList::set(const Ids& ids) const
{
    set(StringUtil::join(ids, ","));
}

void IdList::change(size_t most, std::function<void(Ids&)> change) const
{
    // The key is copied into a string because the task outlives this call.
    engine::mainQueue().async([key = std::string(key), most, change = std::move(change)] {
        const IdList list{ key };
        Ids ids = list.get();
        change(ids);
        // Trims from the front: with 12 ids and `most` 10, the first two go.
        ids.erase(ids.begin(), ids.end() - std::min(ids.size(), most));
        list.set(ids);
    });
}

void ShownStories::add(const std::string& id) const
{
    constexpr size_t MOST_STORIES = 10;
    change(MOST_STORIES, [id](Ids& ids) { ids.push_back(id); });
}

Pairs::Values Pairs::get() const
{
    Values values;
    for (const std::string& entry : split(Text::get(), ',')) {
        // An entry without a colon is skipped.
        if (const auto halves = StringUtil::split(entry, ':'); halves.size() > 1)
            values[halves[0]] = halves[1];
    }
    return values;
}

void Pairs::set(const Values& values) const
{
    Ids entries;
    for (const auto& [id, value] : values)
        entries.push_back(id + ':' + value);
    Text::set(StringUtil::join(entries, ","));
}

}
