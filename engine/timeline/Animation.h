#pragma once

#include "engine/base/Ref.h"
#include "engine/timeline/Movie.h"

#include <functional>
#include <memory>

namespace engine::QAV {

// One playing of a timeline: its movies, and the handlers of its events. It draws nothing; QAVNode does.
// A second handler for an event replaces the first, and a jump to a missing label leaves the movie as it is.
class Animation {
public:
    // A part where it stands now. The transform leads from its own points to the stage's, both with y down.
    struct Placement {
        const Part* part;
        Transform toStage;
        std::array<float, 4> color; // red, green, blue and alpha, multiplied by its parents'
    };

    // `owner` is kept alive to the end of a frame in which a handler drops it.
    explicit Animation(std::shared_ptr<const Timeline> timeline, const RefCounted* owner = nullptr);
    Animation(const Animation&) = delete;
    Animation& operator=(const Animation&) = delete;

    // Moves all playheads on. Events fire inside this call, in the order of their times, and a child's before its
    // parent's of the same moment. Their handlers may jump, set handlers and step again.
    // A step of 0 fires the events of the present moment.
    void Exec(float seconds);

    // Drops what is left of the step that is under way, if any.
    void Interrupt() { ++interruptions; }

    // While paused, steps do nothing.
    void SetPaused(bool pause) { isPaused = pause; }

    // Back to the start. The handlers stay.
    void Reset() { GetRootMovie()->Restart(); }

    Movie* GetRootMovie() { return &movies.front(); }
    Movie* SearchMovieInstance(std::string_view name) { return GetRootMovie()->SearchMovieInstance(name); }

    void AddEventHandler(const std::string& event, std::function<void()> handler);
    void AddEventHandler(const std::string& event, std::function<void(Movie& sender)> handler);
    void RemoveEventHandler(const std::string& event) { handlers.erase(event); }

    // Fires the event of the front part with a `tap=` that `isHit` accepts. False when there is none.
    bool Tap(const std::function<bool(const Placement&)>& isHit);

    // The pictures and rectangles that can be seen, back to front.
    void ForEachShown(const std::function<void(const Placement&)>& visit) const;

    const Timeline& GetTimeline() const { return *timeline; }
    Size GetStageSize() const { return timeline->stage; }

private:
    friend class Movie;

    Movie& findFirstDue(double withinSeconds);
    void advancePlayheads(double seconds);
    void fire(const std::string& event, Movie& sender);
    void show(const Movie& movie, const Placement& parent, const std::function<void(const Placement&)>& visit) const;

    std::shared_ptr<const Timeline> timeline;
    const RefCounted* owner;
    std::vector<Movie> movies; // one for each part
    std::map<std::string, std::function<void(Movie&)>> handlers;
    int interruptions = 0;
    bool isPaused = false;
};

}
