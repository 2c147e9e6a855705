#pragma once

#include "engine/base/Ref.h"

#include <functional>

namespace engine {
class Scene;
}

namespace korvan {

class LoadingLayer;
struct PhotonRemotePlayer;

// Holds a shared run until all the others have come as far. A rider who lets them wait too long after anybody's last
// answer counts as gone, and they ride on: all who wait come to that at the same moment, so they agree on who is left.
class WaitForOthers {
public:
    using HasCome = std::function<bool(const PhotonRemotePlayer&)>;

    WaitForOthers();
    ~WaitForOthers();

    // The notice can come later than the wait, so that it doesn't flash up where the others are close behind.
    void begin(engine::Scene& scene, HasCome hasCome, std::function<void()> onAllHere, float noticeDelay = 0);
    void update(float seconds);

private:
    void describe() const;

    HasCome hasCome;
    std::function<void()> onAllHere;
    engine::Ref<LoadingLayer> layer;
    size_t missingCount = 0;
    float silence = 0;
};

}
