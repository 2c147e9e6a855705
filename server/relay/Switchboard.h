#pragma once

#include "server/relay/Lobby.h"

namespace server {

// Knows where each client of the relay is, checks its requests, and hands them to its lobby or its room.
class Switchboard {
public:
    using Peer = HostedRoom::Peer;

    static constexpr int MOST_CLIENTS = 2048;

    Switchboard(relay::wire::Socket& socket, std::string applicationId);

    void take(relay::wire::Socket::News news, Peer peer, std::string_view packet);
    void tidy();
    void closeLobbies();

private:
    struct Caller {
        Peer peer = 0;
        std::optional<std::string> version; // once it has said hello
        std::shared_ptr<Lobby> lobby; // once it is welcome
        bool watchesLobby = false;
        HostedRoom* room = nullptr;
        int playerNr = 0;
    };

    // Each is false for a request that is out of place or out of bounds.
    bool serve(Caller& caller, relay::wire::Message request);
    bool greet(Caller& caller, const relay::Hashtable& request);
    bool welcome(Caller& caller, const relay::Hashtable& request);
    bool raise(Caller& caller, relay::Hashtable request);
    bool change(Caller& caller, const relay::Hashtable& request);

    // These two return the code of a failure, or OK.
    int create(Caller& caller, const relay::Hashtable& request);
    int join(Caller& caller, const std::string& name);

    void enter(Caller& caller, HostedRoom& room, relay::wire::Kind answer);
    void leave(Caller& caller, bool wasCutOff);
    void answer(const Caller& caller, relay::wire::Kind kind, int code);

    relay::wire::Socket& socket;
    std::string applicationId;
    std::vector<Caller> callers; // by peer
    std::map<std::string, std::shared_ptr<Lobby>> lobbies; // by version
};

}
