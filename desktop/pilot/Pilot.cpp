#include "desktop/pilot/Pilot.h"

#include "engine/dispatch/Queue.h"
#include "engine/frame/Scheduler.h"
#include "engine/graphics/Renderer.h"
#include "engine/input/Input.h"
#include "engine/input/fingers.h"
#include "game/ui/DoubleTapCover.h"

#include <fmt/format.h>

#include <ranges>
#include <thread>
#include <unistd.h>

namespace desktop {

using namespace engine;

namespace {

int framesIn(float seconds)
{
    return static_cast<int>(std::ceil(seconds / Director::FRAME_SECONDS - 0.001f));
}

Node* follow(Node* node, std::span<const int> tags)
{
    for (int tag : tags)
        node = node ? node->getChildByTag(tag) : nullptr;
    return node;
}

// The last touch, until the player does something else or waits.
struct LastTouch {
    Point place;
    uint64_t frame = 0;

    bool isDoubledAt(Point next) const
    {
        const uint64_t framesSince = Scheduler::getInstance().getFrame() - frame;
        return place == next && framesSince <= uint64_t(framesIn(DOUBLE_TAP_SECONDS));
    }
};
std::optional<LastTouch> lastTouch;

// What has just come to the front takes none for a moment, nor does what is about to go.
void waitForTouches(Pilot& pilot)
{
    constexpr int LONGEST_WAIT = 60; // frames: a screen that stands still never will
    const auto mustWait = [&] {
        return !Input::getInstance().isEnabled() || pilot.findFront<korvan::DoubleTapCover>();
    };
    for (int frame = 0; frame < LONGEST_WAIT && mustWait(); ++frame)
        pilot.step();
}

bool canBeSeen(const Node& node)
{
    return node.isVisibleInTree() && node.getDisplayedOpacity() > 0
        && node.getWorldBoundingBox().intersects({ {}, visibleSize() });
}

}

void Pilot::step(int frames)
{
    for (int frame = 0; frame < frames; ++frame)
        runFrame(Director::FRAME_SECONDS);
}

void Pilot::wait(float seconds)
{
    lastTouch.reset();
    step(framesIn(seconds));
}

bool Pilot::waitUntil(const Condition& holds, std::chrono::milliseconds patience)
{
    auto end = std::chrono::steady_clock::now() + patience;
    while (!holds()) {
        if (std::chrono::steady_clock::now() > end)
            return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        step();
    }
    return true;
}

bool Pilot::waitForText(std::string_view text)
{
    return waitUntil([&] { return shows(text); });
}

bool Pilot::isIdle()
{
    return !hasBackgroundWork() && mainQueue().isEmpty() && engineQueue().isEmpty();
}

// Like a person, who looks first; but not before the second touch of a double tap, right where the first was.
void Pilot::press(Point place, int finger)
{
    if (!lastTouch || !lastTouch->isDoubledAt(place))
        waitForTouches(*this);
    lastTouch = { place, Scheduler::getInstance().getFrame() };
    Input::getInstance().postTouch(Input::TouchPhase::Began, finger, fingers[finger] = place);
    step();
}

void Pilot::moveTo(Point place, int finger)
{
    Input::getInstance().postTouch(Input::TouchPhase::Moved, finger, fingers[finger] = place);
    step();
}

void Pilot::release(int finger)
{
    Input::getInstance().postTouch(Input::TouchPhase::Ended, finger, fingers[finger]);
    step();
}

void Pilot::cancelTouch(int finger)
{
    Input::getInstance().postTouch(Input::TouchPhase::Cancelled, finger, fingers[finger]);
    step();
}

void Pilot::tap(Point place)
{
    hold(place, 0);
}

void Pilot::hold(Point place, float seconds)
{
    press(place);
    step(framesIn(seconds));
    release();
}

void Pilot::drag(Point from, Point to, float seconds)
{
    press(from);
    int moves = std::max(1, framesIn(seconds));
    for (int move = 1; move <= moves; ++move)
        moveTo(from + (to - from) * static_cast<float>(move) / static_cast<float>(moves));
    release();
}

void Pilot::pressKey(Key key)
{
    lastTouch.reset();
    Input::getInstance().postKey(key);
    step();
}

void Pilot::type(std::string text)
{
    Input::getInstance().postText(std::move(text));
    step();
}

bool Pilot::tap(const Node* node)
{
    const Ref<const Node> held(node);
    if (!node)
        return false;
    waitForTouches(*this);
    tap(centerOf(*node));
    return true;
}

bool Pilot::tapText(std::string_view text)
{
    return tap(findText(text));
}

Point Pilot::centerOf(const Node& node)
{
    return node.getWorldBoundingBox().center();
}

Node* Pilot::find(std::span<const int> tags, Node* root) const
{
    auto leadsToVisible = [tags](Node& node) {
        Node* end = follow(&node, tags);
        return end && end->isVisibleInTree();
    };
    Node* start = findFront(leadsToVisible, root);
    if (!start)
        start = findFront([tags](Node& node) { return follow(&node, tags); }, root);
    return follow(start, tags);
}

Node* Pilot::findFront(const std::function<bool(Node&)>& matches, Node* root) const
{
    if (!root && !(root = runningScene()))
        return nullptr;

    root->sortChildren();
    for (auto& child : root->getChildren() | std::views::reverse) {
        if (Node* found = findFront(matches, child))
            return found;
    }
    return matches(*root) ? root : nullptr;
}

Node* Pilot::findText(std::string_view text) const
{
    auto saysIt = [text](Node& node) { return node.getReadableText() == text && canBeSeen(node); };
    auto holdsIt = [text](Node& node) { return node.getReadableText().find(text) != text.npos && canBeSeen(node); };
    Node* exact = findFront(saysIt);
    return exact ? exact : findFront(holdsIt);
}

Image Pilot::capture()
{
    Renderer& renderer = Renderer::getInstance();
    bool wasRasterizing = renderer.isRasterizing();
    renderer.setRasterizing(true);
    Director::getInstance().draw();
    renderer.setRasterizing(wasRasterizing);
    return renderer.capture(View::getInstance().getFrameSize());
}

bool Pilot::savePictureIn(const std::filesystem::path& folder, const std::string& name)
{
    const bool isWide = View::getInstance().getResolutionPolicy() == ResolutionPolicy::FixedHeight;
    return savePictureAs(folder / (name + (isWide ? "-wide.png" : ".png")));
}

bool Pilot::savePictureAs(const std::filesystem::path& file)
{
    std::error_code shownByTheFailedSave;
    std::filesystem::create_directories(file.parent_path(), shownByTheFailedSave);

    // Several tests may play one walk at the same time.
    const std::string own = fmt::format("{}.{}", file.string(), ::getpid());
    return capture().savePng(own) && std::rename(own.c_str(), file.c_str()) == 0;
}

}
