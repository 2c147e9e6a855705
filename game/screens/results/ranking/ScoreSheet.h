#pragma once

#include "game/assets/AssetToken.h"
#include "game/platform/sound/ManagedSound.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class BikeScore;
class SceneParams;

// The lines of a score. They come in three groups; each slides in, and then counts up together with the total.
class ScoreSheet {
public:
    static constexpr int GROUP_COUNT = 3;

    ScoreSheet(const AssetToken& token, engine::Node& scene, const SceneParams& battle);

    int64_t getTotal() const;

    void slideIn(int group);
    void finishSliding(int group);

    void startCounting(int group);
    // True once the group's numbers have stood still for a moment.
    bool count(float seconds);
    void finishCounting();

    // Makes room for the new high score, and tells where it belongs.
    engine::Point clearHighScore();
    // All but the quest's name leaves.
    void slideOut();
    static engine::Ref<engine::Action> createSlideOut();
    static constexpr float SLIDE_SECONDS = 0.2f;

private:
    void writeValues(float share);
    void write(int tag, int64_t value, bool isBonus);

    engine::Ref<LayoutLoaderNode> layout;
    const BikeScore* score; // null when nothing is scored
    std::vector<engine::Point> restingPlaces;
    ManagedSound countingSound;
    int countedGroup = 0;
    float elapsed = 0;
};

}
