#pragma once

#include "engine/relay/Hashtable.h"

#include <deque>
#include <functional>
#include <set>

namespace relay {

// The room that a client has joined. Its own changes show at once; everybody's end up in the order in which the relay
// took them, so all members come to see the same; but one that the relay has no more room for shows only here.
class Room {
public:
    const std::string& getName() const { return name; }
    int getPlayerCount() const { return static_cast<int>(players.size()); }
    int getMasterClientID() const { return *players.begin(); }

    bool getIsOpen() const;
    void setIsOpen(bool isOpen);
    bool getIsVisible() const;
    void setIsVisible(bool isVisible);

    const Hashtable& getCustomProperties() const { return properties; }
    void mergeCustomProperties(const Hashtable& changes);

private:
    friend class Client;
    using Send = std::function<bool(const Hashtable& change)>;

    Room(const Hashtable& description, Send send);
    void change(Hashtable change);
    void takeChangeOfAnother(const Hashtable& change);
    void confirmOwnChange();
    void apply(const Hashtable& change);

    Send send;
    std::string name;
    int localPlayerNr = 0;
    std::set<int> players; // the local one always among them
    bool open = true;
    bool visible = true;
    Hashtable properties;
    std::deque<Hashtable> unconfirmed;
};

}
