#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// Short news that one screen queues and a later one plays. It lives as long as the process.
class OneLineMessages {
public:
    using Callback = std::function<void()>;

    // An empty text is ignored.
    void pushOneLineMessage(std::string text);
    const std::vector<std::string>& getOneLineMessages() const { return waiting; }

    // Plays what waits, over the running scene and with its touches blocked. While messages are playing there, it
    // only calls back, at once.
    void playOneLineMessage(Callback onPlayed);

protected:
    void dropOneLineMessages();

private:
    bool isPlaying() const;
    void playWaiting(const AssetToken& token, const Callback& onPlayed);

    std::vector<std::string> waiting;
    bool isFetchingFiles = false;
    engine::WeakRef<engine::Node> cover; // the playing ends with it, also when its scene goes first
};

}
