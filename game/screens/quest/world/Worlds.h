#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"

#include <array>
#include <optional>
#include <span>

namespace engine {
class Node;
}

namespace korvan {

// What tells one world of the story from another: its pictures, its music and what flies through its air.
struct World {
    using Background = Resources::Background;

    const char* scenarioId;
    std::array<int, 2> titleTags; // in the layout of the choice of worlds
    Background panorama; // behind them
    std::optional<Resources::Music> music; // without one, it has that of the row MainStoryManager::MusicMasterIdZero
    const char* chapterBackground = nullptr; // the side stories have no chapters to choose from
    const char* laterChapterBackground = nullptr; // without one, only the first page of chapters is shown
    int bannerMark = 0; // a tag in the banner's layout

    bool hasChapters() const { return chapterBackground; }

    // In the order in which they are offered.
    static std::span<const World> all();
    // Null for a scenario outside the story.
    static const World* find(std::string_view scenarioId);

    // It has neither a closed schedule nor a release quest that is yet to be cleared. A missing row hides nothing.
    bool isReleased() const;
    // One world can show and yet be shut, and one can't be entered until its opening has been played.
    bool isOpen() const;
    bool beginsWithOpening() const;

    std::string getMusicPath() const;
    void playMusic(const AssetToken& token) const;
    static void addMusicFiles(AssetNames& files);

    // They drift over a scene from the top right.
    void addParticles(engine::Node& scene, const AssetToken& token, int zOrder, int tag) const;
    static void addParticleFiles(AssetNames& files);
};

}
