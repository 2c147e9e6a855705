#pragma once

#include "game/assets/AssetToken.h"

#include <functional>
#include <optional>
#include <string>

namespace korvan {

class HomeScene;

// The stories that play over the home, each once in a player's life.
class HomeStories {
public:
    using Callback = std::function<void()>;

    struct Story {
        std::string novelId;
        Callback markRead = {};
        bool endsWhenOffScreen = false; // rather than when the playback is complete
    };

    // The story of that kind that is due, if any.
    static std::optional<Story> findRenewal();
    static std::optional<Story> findRentalUnitTutorial();
    static std::optional<Story> findArtifactTutorial();
    static std::optional<Story> findMultiplayTutorial();
    static std::optional<Story> findDeathPartyGrade();
    static std::optional<Story> findCampaign();

    // Of those that every player comes to and hasn't read yet.
    static void addFilesToFetchAhead(AssetNames& files);

    // Fetches the files, plays the story and brings the home's music back. One that can't be played ends at once and
    // stays unread.
    static void play(HomeScene& scene, const Story& story, Callback onEnd);
    static void play(HomeScene& scene, const Story& story, int zOrder, Callback onEnd);
};

}
