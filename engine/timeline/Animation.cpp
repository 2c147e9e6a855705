/*
 * Runs a tree of movies that lies flat in one vector, where a part's descendants follow it up to
 * its `part.end`. A step goes from mark to mark: it finds the nearest one, moves the playheads
 * there, lets one movie pass it and fires its event, then looks again, because a handler may have
 * jumped or paused. Drawing and taps walk the same vector, parents before children, and multiply
 * transforms and colours on the way down.
 */
#include "engine/timeline/Animation.h"

#include "engine/frame/Scheduler.h"

#include <numbers>

namespace engine::QAV {

namespace {

// Thirty frames of a sixtieth of a second must reach a mark at 0.5, whichever way their sum is rounded.
constexpr double TOLERANCE = 1e-4;

// Ends the step of a handler that keeps jumping back before its own event.
constexpr int MOST_MARKS_IN_A_STEP = 1000;

Transform transformOf(const Movie& movie)
{
    const float radians = movie.GetRotation() * std::numbers::pi_v<float> / 180;
    const float sine = std::sin(radians);
    const float cosine = std::cos(radians);
    const Point scale{ movie.GetScaleX(), movie.GetScaleY() };
    return { cosine * scale.x, sine * scale.x, -sine * scale.y, cosine * scale.y, movie.GetX(), movie.GetY() };
}

}

Animation::Animation(std::shared_ptr<const Timeline> played, const RefCounted* owner)
    : timeline(std::move(played))
    , owner(owner)
{
    movies.reserve(timeline->parts.size());
    while (movies.size() < timeline->parts.size())
        movies.emplace_back(*this, static_cast<int>(movies.size()));
    // The root has no parent to bring it on, and refreshChildren puts no children on stage for a
    // movie that is off it.
    movies.front().isOnStage = true;
    Reset();
}

void Animation::Exec(float seconds)
{
    const StepHold held(owner);
    const int interruptionsBefore = interruptions;
    double left = std::isfinite(seconds) ? std::max(seconds, 0.f) : 0;
    for (int passed = 0; passed < MOST_MARKS_IN_A_STEP && !isPaused && interruptions == interruptionsBefore; ++passed) {
        const double wait = std::ranges::min_element(movies, {}, &Movie::getSecondsToNextMark)->getSecondsToNextMark();
        if (wait > left + TOLERANCE)
            return advancePlayheads(left);

        // Marks within the tolerance share a moment. If 0.49998 is left and the mark is 0.5 away,
        // the playheads get 0.49998 and passNextMark then sets the exact time.
        Movie& first = findFirstDue(wait + TOLERANCE);
        advancePlayheads(std::min(wait, left));
        left -= std::min(wait, left);
        if (const Mark& mark = first.passNextMark(); mark.kind == Mark::Kind::Event)
            fire(mark.name, first);
    }
}

// Of marks at one moment a child's come first, so that its last event fires before its parent takes it off the stage.
Movie& Animation::findFirstDue(double withinSeconds)
{
    Movie* first = &movies.front();
    // The search narrows to the subtree of a due movie once it meets one, as `first->part.end`
    // shrinks with it. A due sibling further on waits for the next round.
    for (int next = 1; next < first->part.end; ++next) {
        if (movies[next].getSecondsToNextMark() <= withinSeconds)
            first = &movies[next];
    }
    return *first;
}

void Animation::advancePlayheads(double seconds)
{
    for (Movie& movie : movies) {
        if (movie.isOnStage && movie.isPlaying)
            movie.time += seconds;
    }
}

void Animation::AddEventHandler(const std::string& event, std::function<void()> handler)
{
    AddEventHandler(event, [handler = std::move(handler)](Movie&) { handler(); });
}

void Animation::AddEventHandler(const std::string& event, std::function<void(Movie&)> handler)
{
    handlers[event] = std::move(handler);
}

// A copy runs, because a handler may replace itself.
void Animation::fire(const std::string& event, Movie& sender)
{
    if (const auto found = handlers.find(event); found != handlers.end())
        std::function(found->second)(sender);
}

bool Animation::Tap(const std::function<bool(const Placement&)>& isHit)
{
    const Part* front = nullptr;
    // Visits run back to front, so the last hit is the front one. The event waits until the walk
    // is over, since its handler may change the movies.
    ForEachShown([&](const Placement& placement) {
        if (!placement.part->tapEvent.empty() && isHit(placement))
            front = placement.part;
    });
    const Ref<const RefCounted> keepAlive(owner);
    if (front)
        fire(front->tapEvent, movies[front->parent]);
    return front;
}

void Animation::ForEachShown(const std::function<void(const Placement&)>& visit) const
{
    show(movies.front(), { nullptr, {}, { 1, 1, 1, 1 } }, visit);
}

void Animation::show(
    const Movie& movie, const Placement& parent, const std::function<void(const Placement&)>& visit) const
{
    const auto [red, green, blue, parentAlpha] = parent.color;
    // Alpha 0 ends the whole branch, whatever the children's own alpha.
    const float alpha = movie.isOnStage && movie.isVisible ? parentAlpha * movie.GetAlpha() : 0;
    if (alpha == 0)
        return;

    const Placement placement{ &movie.part, parent.toStage * transformOf(movie),
        { red * movie.GetRed(), green * movie.GetGreen(), blue * movie.GetBlue(), alpha } };
    if (movie.part.picture != Part::NONE || !movie.part.size.isEmpty())
        visit(placement);
    for (int child = movie.index + 1; child < movie.part.end; child = movies[child].part.end)
        show(movies[child], placement, visit);
}

}
