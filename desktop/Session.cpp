/*
 * Takes the application from its launch to its end. openScreen() has to succeed before play(),
 * because the frames need the surface. play() then goes through up to three stages: the way to a
 * quest, a walk, and free play. They all advance through runFrame(), which waits for its time,
 * passes on window events, runs the Director and shows or saves the result. When the run is over,
 * runFrame() throws Interrupted, which unwinds whatever pilot code is in progress, and the stage
 * that was running catches it.
 */
#include "desktop/Session.h"

#include "desktop/GlSurface.h"
#include "desktop/WindowEvents.h"
#include "desktop/pilot/Walk.h"
#include "desktop/pilot/shortcuts.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Application.h"
#include "game/battle/stages/StageCatalogue.h"
#include "game/master/quests/QuestMaster.h"
#include "game/userdata/appdata/AppData.h"
#include "game/userdata/appdata/AppDataSnapshot.h"

#include <fmt/format.h>

#include <thread>

namespace desktop {

using namespace engine;

namespace {

// Without a window nobody can close the game, so a run with neither a time nor a walk gets this
// end.
constexpr float SECONDS_WITHOUT_SCREEN = 20;

// Ends a walk whose window has been closed, or whose time is up.
struct Interrupted {};

float secondsBetween(std::chrono::steady_clock::time_point from, std::chrono::steady_clock::time_point to)
{
    return std::chrono::duration<float>(to - from).count();
}

// Those of a longer run before would stand behind the new ones.
void removeOldPictures(const std::filesystem::path& folder)
{
    // With an error code, a folder that doesn't exist gives an empty loop instead of an exception.
    std::error_code ignored;
    for (const auto& entry : std::filesystem::directory_iterator(folder, ignored)) {
        if (entry.path().filename().string().starts_with("second-"))
            std::filesystem::remove(entry.path(), ignored);
    }
}

}

Session::Session(Options options, Application& application)
    : options(std::move(options))
    , application(application)
{
}

Session::~Session() = default;

bool Session::openScreen()
{
    // A window that can't be opened clears hasWindow, so the block below runs as if --no-window
    // had been given.
    if (options.hasWindow && !(surface = GlSurface::openWindow("Korvan", options.size, options.place))) {
        fmt::print("There is no display, so the game plays without a screen.\n");
        options.hasWindow = false;
    }
    if (!options.hasWindow) {
        surface = GlSurface::openOffscreen(options.size);
        if (options.seconds == 0 && options.walk.empty())
            options.seconds = SECONDS_WITHOUT_SCREEN;
        removeOldPictures(options.pictures);
        fmt::print("Pictures go to {}\n", options.pictures);
        if (options.walk.empty() && options.quest.empty())
            fmt::print("It stays at the title, and ends after {} s. --quest and --walk lead on: see ./play --help.\n",
                options.seconds);
    }
    // Into a pipe or a file, stdout is buffered, and these lines would otherwise appear long after
    // the game has begun.
    std::fflush(stdout);
    if (!surface)
        return false;

    View::getInstance().setFrameSize(surface->getPixelSize());
    if (const auto dots = surface->getDotsPerInch())
        View::getInstance().setDotsPerInch(*dots);
    Renderer::getInstance().setRasterizing(options.hasWindow);
    return true;
}

bool Session::play()
{
    application.initialize();
    if (!application.didFinishLaunching()) {
        fmt::print(stderr, "The game didn't start.\n");
        return false;
    }

    korvan::StageCatalogue::overrideStageId(options.stage);
    // Set again here, so that the seconds of the pictures don't include the launch. They do
    // include the way to a quest.
    start = Clock::now();
    if (!options.quest.empty() && !startQuest())
        return false;
    // Until here `end` is the largest time point, so the way to a quest can't run out of time. The
    // rounding is needed because the clock counts in whole ticks and takes no float duration as it
    // is.
    if (options.seconds > 0)
        end = Clock::now() + std::chrono::round<Clock::duration>(std::chrono::duration<float>(options.seconds));
    if (!options.walk.empty() && !playWalk())
        return false;
    // A walk without --seconds ends the run. With --seconds 30, a walk that took 12 s is followed
    // by 18 s of free play.
    if (options.walk.empty() || options.seconds > 0)
        playFreely();
    return true;
}

void Session::runFrame(float seconds)
{
    std::this_thread::sleep_until(pace.begin(Clock::now()));

    handleWindowEvents(*surface, application);
    Director::getInstance().runFrame(seconds);
    if (!options.hasWindow)
        takePicture();
    else if (Director::getInstance().isAnimating())
        surface->swap();

    // Checked last, so that the final frame has been run and shown or saved before the exception
    // leaves.
    if (isOver())
        throw Interrupted();
}

bool Session::startQuest()
{
    // A ride that was left open would be resumed first, with the tables and files from before the last build.
    korvan::AppData::getInstance()->deleteData(korvan::AppDataSnapshot::KEY_BATTLE);
    // An interruption on the way returns false without a message. Otherwise the catalogue tells a
    // quest that exists but didn't start from a name that is unknown.
    try {
        // Qualified, because the member of the same name hides the free function.
        if (enterGame(*this) && desktop::startQuest(*this, options.quest))
            return true;
        if (korvan::QuestMaster::get(options.quest))
            fmt::print(
                stderr, "Quest {} didn't start. With --fresh --player veteran all quests are open.\n", options.quest);
        else
            fmt::print(stderr, "There is no quest {}. content/master/quests holds them.\n", options.quest);
    } catch (const Interrupted&) {
    }
    return false;
}

bool Session::playWalk()
{
    std::optional<std::string> failure;
    try {
        failure = desktop::playWalk(options.walk, *this, options.pictures);
    } catch (const Interrupted&) {
        // An interrupted walk counts as failed, even if its steps had held so far. An empty
        // `failure` means that the walk held.
        failure = "The game ended before the walk did.";
    }
    fmt::print(failure ? stderr : stdout, "{}\n", failure.value_or("The walk held."));
    return !failure;
}

void Session::playFreely()
{
    try {
        // The exchange hands out the previous time and stores the new one, so a frame gets the
        // seconds since the one before it began, such as 0.016. The first gets nearly 0. The loop
        // has no other way out than the exception.
        for (auto last = Clock::now();;) {
            auto now = Clock::now();
            runFrame(secondsBetween(std::exchange(last, now), now));
        }
    } catch (const Interrupted&) {
    }
}

bool Session::isOver() const
{
    return Clock::now() >= end || Director::getInstance().hasEnded();
}

void Session::takePicture()
{
    // Picture n is due n seconds after `start`: with two taken, the next waits for 3 s and becomes
    // second-003.png. One call takes at most one, so after a leap from 2.9 s to 5.1 s the pictures
    // 3, 4 and 5 come from successive frames. The count also rises when writing fails, so a lost
    // picture isn't tried again.
    if (secondsBetween(start, Clock::now()) < static_cast<float>(pictureCount + 1))
        return;
    const auto file = std::filesystem::path(options.pictures) / fmt::format("second-{:03}.png", ++pictureCount);
    if (!savePictureAs(file))
        fmt::print(stderr, "The picture {} can't be written.\n", file.string());
}

}
