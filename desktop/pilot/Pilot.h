#pragma once

#include "engine/graphics/Image.h"
#include "engine/scene/Director.h"

#include <chrono>
#include <filesystem>
#include <functional>
#include <initializer_list>
#include <map>
#include <span>

namespace desktop {

// Plays the game as a person would, through the real input and real frames: waits, touches and looks.
// Tests do so on their stage, and ./play --walk does in its window. Places are world points.
class Pilot {
public:
    using Condition = std::function<bool()>;
    // Only what never comes lasts so long, even on a busy machine.
    static constexpr std::chrono::seconds PATIENCE{ 120 };

    virtual ~Pilot() = default;

    virtual void runFrame(float seconds) = 0;

    // Frames of 1/60 s.
    void step(int frames = 1);
    void wait(float seconds);

    // Runs frames until the condition holds, leaving other threads time to work. False after `patience` of real time.
    [[nodiscard]] bool waitUntil(const Condition& holds, std::chrono::milliseconds patience = PATIENCE);
    [[nodiscard]] bool waitForText(std::string_view text);

    // No call, download or decoding is under way. Game time runs ahead of such work on a busy machine.
    static bool isIdle();

    // Each of these runs the frames that deliver it.
    void press(engine::Point place, int finger = 0);
    void moveTo(engine::Point place, int finger = 0);
    void release(int finger = 0);
    void cancelTouch(int finger = 0);
    void tap(engine::Point place);
    void hold(engine::Point place, float seconds);
    // Lets go at full speed, so a quick drag is a fling.
    void drag(engine::Point from, engine::Point to, float seconds = 0.25f);
    void pressKey(engine::Key key);
    void back() { pressKey(engine::Key::Back); }
    void type(std::string text);

    // Taps the middle of a node, or of the label that shows the text. False when there is none.
    bool tap(const engine::Node* node);
    bool tapText(std::string_view text);
    static engine::Point centerOf(const engine::Node& node);

    // The node at a path of tags: the first anywhere below the running scene (or `root`), the rest direct children.
    // Of several, the visible one in front.
    engine::Node* find(std::span<const int> tags, engine::Node* root = nullptr) const;
    template <class T = engine::Node>
    T* find(std::initializer_list<int> tags, engine::Node* root = nullptr) const
    {
        return dynamic_cast<T*>(find(std::span(tags), root));
    }

    // The frontmost node of a class in the running scene.
    template <class T>
    T* findFront() const
    {
        return static_cast<T*>(findFront([](engine::Node& node) { return dynamic_cast<T*>(&node) != nullptr; }));
    }
    engine::Node* findFront(const std::function<bool(engine::Node&)>& matches, engine::Node* root = nullptr) const;

    // The frontmost label that can be seen and says exactly this, else one that holds it.
    engine::Node* findText(std::string_view text) const;
    bool shows(std::string_view text) const { return findText(text); }

    // The scene as it stands, as pixels or as a PNG file.
    engine::Image capture();
    bool savePictureAs(const std::filesystem::path& file);
    // As <name>.png, or <name>-wide.png on a wide display.
    bool savePictureIn(const std::filesystem::path& folder, const std::string& name);

private:
    std::map<int, engine::Point> fingers;
};

}
