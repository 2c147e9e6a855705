#pragma once

#include <functional>
#include <set>

namespace korvan {

// The actions of a story that happen together. The next ones wait until all of them have ended.
class NovelBatch {
public:
    explicit NovelBatch(std::function<void()> onEnd)
        : onEnd(std::move(onEnd))
    {
    }

    // The batch waits until what this returns has been called.
    std::function<void()> beginAction()
    {
        const int id = nextId++;
        pendingIds.insert(id);
        return [this, id] { completeAction(id); };
    }

private:
    void completeAction(int id)
    {
        if (pendingIds.erase(id) && pendingIds.empty())
            onEnd();
    }

    std::function<void()> onEnd;
    int nextId = 0;
    std::set<int> pendingIds;
};

}
