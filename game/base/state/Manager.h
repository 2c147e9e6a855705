#pragma once

#include <mutex>
#include <vector>

namespace korvan {

// Something that takes part in a manager's frame.
class GroupMember {
public:
    virtual void gameloop(float seconds) = 0;

protected:
    ~GroupMember() = default;
};

// The base of the per-frame managers: advances its sub-managers, then its members, and owns neither. Both lists may
// change during a frame: who leaves isn't called any more, who joins is called from the next frame on.
class Manager {
public:
    virtual ~Manager() = default;

    // A manager that overrides this calls it last.
    virtual void gameloop(float seconds);

    // Forgets what is under way, since the player has been led to the title. A manager that overrides this calls it
    // too.
    virtual void reset();

    bool getUpdateMember() const { return updateMember; }
    void setUpdateMember(bool isOn) { updateMember = isOn; }
    bool getUpdateManager() const { return updateManager; }
    void setUpdateManager(bool isOn) { updateManager = isOn; }

    // Pushing twice means being advanced twice; one pop undoes all pushes.
    std::vector<GroupMember*> getGroupMember() const { return groupMembers.copy(); }
    void pushGroupMember(GroupMember* member) { groupMembers.push(member); }
    void popGroupMember(GroupMember* member) { groupMembers.pop(member); }

    std::vector<Manager*> getGroupManager() const { return groupManagers.copy(); }
    void pushGroupManager(Manager* manager) { groupManagers.push(manager); }
    void popGroupManager(Manager* manager) { groupManagers.pop(manager); }

private:
    template <class Entry>
    class Group {
    public:
        std::vector<Entry*> copy() const;
        void push(Entry* entry);
        void pop(Entry* entry);
        void advance(float seconds);

    private:
        std::vector<Entry*> entries;
        mutable std::recursive_mutex mutex;
    };

    bool updateMember = true;
    bool updateManager = true;
    Group<GroupMember> groupMembers;
    Group<Manager> groupManagers;
};

}
