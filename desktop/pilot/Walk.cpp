#include "desktop/pilot/Walk.h"

#include "desktop/pilot/AutoRider.h"
#include "desktop/pilot/Pupil.h"
#include "desktop/pilot/film.h"
#include "desktop/pilot/fixChances.h"
#include "desktop/pilot/readStory.h"
#include "desktop/pilot/shortcuts.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/scene/BikeScene.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/home/hub/HomeLayer.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/story/playStory.h"
#include "game/ui/DoubleTapCover.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/ZOrder.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/userdata/settings/UserSettings.h"

#include <fmt/format.h>

#include <fstream>
#include <iomanip>
#include <sstream>

namespace desktop {

namespace {

constexpr uint32_t SEED = 1;
constexpr std::chrono::minutes FOR_ANOTHER_PLAYER{ 10 }; // who may be a person

// The home's buttons pause at times, for too short a moment to be seen.
bool isPausing(const engine::Node* thing)
{
    const auto* home = engine::runningSceneAs<korvan::HomeScene>();
    if (!home || home->isHomeLayerTouchable())
        return false;
    const engine::Node* board = home->getHomeLayer();
    while (thing && thing != board)
        thing = thing->getParent();
    return thing;
}

// Many units show as a picture without a name. Those outside the display, on another page of a list, don't count.
engine::Node* findUnit(const Pilot& pilot, const std::string& name)
{
    return pilot.findFront([&](engine::Node& node) {
        const auto* picture = dynamic_cast<const korvan::UnitNode*>(&node);
        const bool isNamed = picture && picture->getUnit()
            && picture->getUnit()->getUnitMaster()->getName().find(name) != std::string::npos;
        const engine::Rect display({}, engine::visibleSize());
        return isNamed && picture->isVisibleInTree() && display.contains(Pilot::centerOf(node));
    });
}

// One line, read from after its first word.
struct Step {
    Pilot& pilot;
    std::istream& words;
    const std::filesystem::path& file;
    const std::filesystem::path& pictureFolder;
    std::optional<std::string> failure; // of a walk within this one
    std::function<engine::Node*()> aim = {}; // the thing whose place was read last, if it was one

    float number()
    {
        float value = 0;
        words >> value;
        return value;
    }

    std::string text()
    {
        std::string value;
        words >> std::quoted(value);
        return value;
    }

    bool nextIs(char first) { return (words >> std::ws).peek() == first; }

    // Reads on past this word, if it comes next.
    bool skip(std::string_view word)
    {
        if ((words >> std::ws).eof()) {
            words.clear();
            return false;
        }
        const auto start = words.tellg();
        std::string next;
        if (words >> next && next == word)
            return true;
        words.clear();
        words.seekg(start);
        return false;
    }

    // A "text", a path of tags such as #9/1 or a unit "NAME", as a way to look for it.
    std::function<engine::Node*()> thing()
    {
        if (skip("unit"))
            return [this, name = text()] { return findUnit(pilot, name); };
        if (!nextIs('#'))
            return [this, wanted = text()] { return pilot.findText(wanted); };

        std::vector<int> tags;
        while (!words.eof() && (words.peek() == '#' || words.peek() == '/')) {
            words.ignore();
            words >> tags.emplace_back();
        }
        return [this, tags] {
            engine::Node* node = pilot.find(tags);
            return node && node->isVisibleInTree() ? node : nullptr;
        };
    }

    // It counts from where the game's layouts begin, since a wide display has them in its middle.
    engine::Point point()
    {
        const engine::Point inLayout{ number(), number() };
        return inLayout + engine::Point{ korvan::ScreenResolution::getOffsetXForSuperWideScreen(), 0 };
    }

    // A point, or the middle of a thing once it has appeared, when nothing is under way that could still cover it.
    std::optional<engine::Point> place()
    {
        const bool isAnywhere = skip("anywhere");
        if (isAnywhere || std::isdigit((words >> std::ws).peek())) {
            const engine::Point spot = isAnywhere ? engine::visibleSize().center() : point();
            return pilot.waitUntil(Pilot::isIdle) ? std::optional(spot) : std::nullopt;
        }
        aim = thing();
        const auto canBeTouched = [this] {
            const engine::Node* found = Pilot::isIdle() ? aim() : nullptr;
            return found && !isPausing(found) && !pilot.findFront<korvan::DoubleTapCover>();
        };
        return pilot.waitUntil(canBeTouched) ? std::optional(Pilot::centerOf(*aim())) : std::nullopt;
    }
};

bool see(Step& step)
{
    auto look = step.thing();
    return step.words && step.pilot.waitUntil(look);
}

bool walk(Step& step)
{
    const std::string name = step.text() + ".walk";
    step.failure = playWalk(step.file.parent_path() / name, step.pilot, step.pictureFolder);
    return !step.failure;
}

// For what another player does. A list of that is as old as its last visit, so a walk may look again and again.
bool await(Step& step)
{
    auto look = step.thing();
    if (!step.skip("by"))
        return step.words && step.pilot.waitUntil(look, FOR_ANOTHER_PLAYER);

    const auto name = step.words.tellg();
    const auto walkAndLook = [&] {
        step.words.clear();
        step.words.seekg(name);
        return !walk(step) || look();
    };
    return step.pilot.waitUntil(walkAndLook, FOR_ANOTHER_PLAYER) && !step.failure;
}

bool gone(Step& step)
{
    auto look = step.thing();
    return step.words && step.pilot.waitUntil(std::not_fn(look));
}

bool tap(Step& step)
{
    const auto place = step.place();
    if (!place)
        return false;

    // The home may begin to pause under the finger, and then the tap wouldn't count.
    const auto isPaused = [&] { return step.aim && isPausing(step.aim()); };
    for (step.pilot.press(*place); isPaused(); step.pilot.press(*place)) {
        step.pilot.cancelTouch();
        if (!step.pilot.waitUntil(std::not_fn(isPaused)))
            return false;
    }
    step.pilot.release();
    return true;
}

bool hold(Step& step)
{
    auto place = step.place();
    if (place)
        step.pilot.hold(*place, step.number());
    return place.has_value();
}

bool drag(Step& step)
{
    auto from = step.place();
    auto to = step.place();
    if (from && to)
        step.pilot.drag(*from, *to, step.number());
    return from && to;
}

// Begins when what is under way has ended.
bool wait(Step& step)
{
    const float seconds = step.number();
    const bool isIdle = step.pilot.waitUntil(Pilot::isIdle);
    step.pilot.wait(seconds);
    return isIdle;
}

bool back(Step& step)
{
    step.pilot.back();
    return true;
}

bool type(Step& step)
{
    step.pilot.type(step.text());
    return true;
}

bool story(Step& step)
{
    const std::string id = step.text();
    korvan::UserSettings::unreadNovelId(id);
    korvan::playStory(*engine::runningScene(), korvan::ZOrder::DIALOG, id, {});
    return korvan::NovelLayer::exists(id);
}

bool read(Step& step)
{
    return readStory(step.pilot, step.nextIs('"') ? step.text() : (step.words.clear(), ""));
}

bool picture(Step& step)
{
    return step.pilot.savePictureIn(step.pictureFolder, step.text());
}

bool film(Step& step)
{
    const std::string name = step.text();
    const float seconds = step.number();
    return step.words && desktop::film(step.pilot, seconds).savePng(step.pictureFolder / (name + ".png"));
}

// The head of a walk says who plays it, and with whom. Whoever started the game has read it.
bool head(Step& step)
{
    return !step.text().empty();
}

bool enter(Step& step)
{
    return enterGame(step.pilot);
}

bool quest(Step& step)
{
    const std::string id = step.text();
    return step.words && startQuest(step.pilot, id);
}

// True when the lesson asked for anything at all.
bool lesson(Step& step)
{
    const std::string name = step.text();
    step.words.clear();
    int pictures = 0;
    Pupil pupil(step.pilot);
    if (!name.empty())
        pupil.onPointedAt = [&] {
            step.pilot.savePictureIn(step.pictureFolder, fmt::format("{}-{:02}", name, ++pictures));
        };
    bool isTaught = false;
    while (pupil.obey())
        isTaught = true;
    return isTaught;
}

bool ride(Step& step)
{
    std::string how;
    if (!step.words.eof())
        std::getline(step.words >> std::ws, how);
    step.words.clear();

    // In a room, the start is another player's business.
    const bool isInRoom = korvan::PhotonManager::getInstance()->isInRoom();
    if (!step.pilot.waitUntil(
            [] { return korvan::BikeScene::getRunning() != nullptr; }, isInRoom ? FOR_ANOTHER_PLAYER : Pilot::PATIENCE))
        return false;
    fixChances(SEED);
    AutoRider rider(step.pilot);
    if (how.empty())
        return rider.ride() == AutoRider::Outcome::WON;
    if (how == "to lose")
        return rider.rideToLose() == AutoRider::Outcome::LOST;
    const float seconds = std::strtof(how.c_str(), nullptr);
    return seconds > 0 && rider.rideFor(seconds) == AutoRider::Outcome::RIDING;
}

bool result(Step& step)
{
    return leaveResult(step.pilot);
}

struct Command {
    std::string_view name;
    bool (*play)(Step&);
};

constexpr Command COMMANDS[] = {
    { "player", head },
    { "awaits", head },
    { "joins", head },
    { "enter", enter },
    { "quest", quest },
    { "lesson", lesson },
    { "ride", ride },
    { "result", result },
    { "walk", walk },
    { "see", see },
    { "await", await },
    { "gone", gone },
    { "tap", tap },
    { "hold", hold },
    { "drag", drag },
    { "wait", wait },
    { "back", back },
    { "type", type },
    { "story", story },
    { "read", read },
    { "picture", picture },
    { "film", film },
};

// Answers with what went wrong, after "FILE:NUMBER: " unless that happened in a walk within this one.
std::optional<std::string> playLine(const std::string& line, int number, Pilot& pilot,
    const std::filesystem::path& file, const std::filesystem::path& pictures)
{
    const auto fail = [&](const char* why) { return fmt::format("{}:{}: {}: {}", file.string(), number, why, line); };
    std::istringstream words(line);
    std::string name;
    if (!(words >> name) || name.starts_with("//"))
        return std::nullopt;

    auto* command = std::ranges::find(COMMANDS, name, &Command::name);
    if (command == std::end(COMMANDS))
        return fail("no such command");

    Step step{ pilot, words, file, pictures, std::nullopt };
    const bool held = command->play(step);
    if (step.failure)
        return step.failure;
    if (!words)
        return fail("can't be read");
    return held ? std::nullopt : std::optional(fail("didn't happen"));
}

}

WalkHead WalkHead::read(const std::filesystem::path& file)
{
    WalkHead head;
    std::ifstream words(file);
    std::string command;
    for (std::string name; words >> command >> name;) {
        if (command == "player")
            head.player = name;
        else if (command == "awaits" || command == "joins")
            head.partner = name;
        else
            break;
    }
    return head;
}

std::optional<std::string> playWalk(
    const std::filesystem::path& file, Pilot& pilot, const std::filesystem::path& pictureFolder)
{
    std::ifstream lines(file);
    if (!lines)
        return fmt::format("{}: can't be opened", file.string());

    fixChances(SEED);
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number) {
        if (auto failure = playLine(line, number, pilot, file, pictureFolder))
            return failure;
    }
    return std::nullopt;
}

}
