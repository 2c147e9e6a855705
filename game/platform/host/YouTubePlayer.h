#pragma once

#include "game/platform/CallbackSlot.h"
#include "game/platform/Singleton.h"

#include <string>

// The host's video screen. Its events reach the callbacks on the engine thread.
// A layer names itself as the owner of its callbacks and releases them when it ends.
class YouTubePlayer : public korvan::Singleton<YouTubePlayer> {
public:
    using Callback = std::function<void()>;

    void play(const std::string& videoId) const;

    // Empties the ended slot: the host reports one end in several ways.
    void dismiss();

    void setDidChangeToEndedStateCallback(Callback callback, const void* owner = nullptr)
    {
        ended.set(callback, owner);
    }
    void setErrorReceiveCallback(Callback callback, const void* owner = nullptr) { failed.set(callback, owner); }

    // This host has no such events and leaves the music alone, so these callbacks never run.
    void setDidBecomeReadyCallback(const Callback&) {}
    void setDidChangeToPlayingStateCallback(const Callback&) {}
    void setDismissCallback(const Callback&) {}
    void setMuteBGMCallback(const Callback&) {}
    void setPlayBGMCallback(const Callback&) {}

    // Empties the slots that this owner filled, but not those that a newer one has taken over.
    void releaseCallbacks(const void* owner);

    // From the host, on any thread.
    void onYouTubeResult(const std::string& event) const;

private:
    korvan::CallbackSlot<> ended;
    korvan::CallbackSlot<> failed;
};
