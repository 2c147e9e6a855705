/*
 * Advances lists of managers and members frame by frame, while entries may join or leave in the
 * middle of it.
 */
#include "game/base/state/Manager.h"

#include <algorithm>

namespace korvan {

void Manager::gameloop(float seconds)
{
    if (updateManager)
        groupManagers.advance(seconds);
    if (updateMember)
        groupMembers.advance(seconds);
}

void Manager::reset()
{
    for (Manager* manager : groupManagers.copy())
        manager->reset();
}

template <class Entry>
std::vector<Entry*> Manager::Group<Entry>::copy() const
{
    const std::lock_guard lock(mutex);
    return entries;
}

template <class Entry>
void Manager::Group<Entry>::push(Entry* entry)
{
    const std::lock_guard lock(mutex);
    entries.push_back(entry);
}

template <class Entry>
void Manager::Group<Entry>::pop(Entry* entry)
{
    const std::lock_guard lock(mutex);
    std::erase(entries, entry);
}

template <class Entry>
void Manager::Group<Entry>::advance(float seconds)
{
    // Held during the calls. Another thread's push or pop waits, while an entry may do either from
    // its own gameloop, because the mutex is recursive.
    const std::lock_guard lock(mutex);
    // Goes through a copy but asks the live list before each call, so a pointer removed meanwhile
    // isn't used.
    for (Entry* entry : copy()) {
        if (std::ranges::count(entries, entry) > 0)
            entry->gameloop(seconds);
    }
}

template class Manager::Group<GroupMember>;
template class Manager::Group<Manager>;

}
