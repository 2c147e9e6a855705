#pragma once

#include "desktop/pilot/Pilot.h"

#include <gtest/gtest.h>

namespace desktop {
class GlSurface;
}

namespace support {

inline constexpr engine::Size NORMAL_DISPLAY{ 1136, 640 };
inline constexpr engine::Size WIDE_DISPLAY{ 1529, 640 };

// Where a test plays: a screen in memory with an empty scene on it, and frames that run only when they are asked for.
// Waiting, touching and finding are the Pilot's. Pixels are painted only for pictures, so frames are cheap.
class Stage : public desktop::Pilot {
public:
    explicit Stage(engine::Size display = NORMAL_DISPLAY);
    ~Stage() override;

    void runFrame(float seconds) override;

    // Called with the seconds of every frame before it runs: how other clocks follow the stage's.
    void follow(std::function<void(float)> clock) { followers.push_back(std::move(clock)); }

    // Replaces the running scene, and runs the frame in which the new one enters.
    template <class T>
    engine::Ref<T> open(engine::Ref<T> scene)
    {
        engine::Director::getInstance().replaceScene(scene);
        step();
        return scene;
    }

    // Puts a node on the running scene.
    template <class T>
    engine::Ref<T> add(engine::Ref<T> node)
    {
        engine::runningScene()->addChild(node);
        return node;
    }

    // Writes build/test/pictures/<name>.png, or <name>-wide.png on a wide display.
    void savePicture(const std::string& name);

    // Plays on for so long, and writes 24 small pictures of it to one sheet, build/test/pictures/<name>.png.
    void film(const std::string& name, float seconds);

    // Plays tests/walks/<name>.walk.
    testing::AssertionResult walk(const std::string& name);
    static std::filesystem::path walkFile(const std::string& name);

protected:
    // Lets go of all scenes.
    void close();

private:
    std::unique_ptr<desktop::GlSurface> surface;
    std::vector<std::function<void(float)>> followers;
};

}
