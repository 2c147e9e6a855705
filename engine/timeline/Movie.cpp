/*
 * Moves one playhead through a part's marks, which are sorted by time. A jump or a passed mark
 * brings `time`, `label` and `nextMark` into line and then calls refreshChildren, which takes
 * children on or off the stage; between marks just `time` runs on. A child that comes on restarts,
 * which refreshes its own children in turn.
 */
#include "engine/timeline/Movie.h"

#include "engine/timeline/Animation.h"

namespace engine::QAV {

namespace {
constexpr double NEVER = std::numeric_limits<double>::infinity();
}

Movie::Movie(Animation& animation, int index)
    : animation(animation)
    , part(animation.timeline->parts[index])
    , index(index)
{
}

Movie* Movie::SearchMovieInstance(std::string_view name, bool recursive) const
{
    const auto named = animation.timeline->partsByName.find(name);
    if (named == animation.timeline->partsByName.end())
        return nullptr;
    for (const int candidate : named->second) {
        Movie& movie = animation.movies[candidate];
        const bool isInReach = recursive ? index < candidate && candidate < part.end : movie.part.parent == index;
        if (isInReach && movie.isOnStage)
            return &movie;
    }
    return nullptr;
}

void Movie::Restart()
{
    // Off the stage first, so that refreshChildren takes them for newcomers and restarts them. A
    // plain jump leaves those that stay playing.
    for (int child = index + 1; child < part.end; ++child)
        animation.movies[child].isOnStage = false;
    isPlaying = true;
    moveTo("");
}

bool Movie::jump(std::string_view target, bool plays)
{
    if (part.findLabel(target) == Part::NONE)
        return false;
    isPlaying = plays;
    moveTo(target);
    return true;
}

// To a label, or with "" to the start, where a label that opens the movie counts as reached.
void Movie::moveTo(std::string_view target)
{
    int mark = part.findLabel(target);
    if (mark == Part::NONE && !part.marks.empty() && part.marks[0].kind == Mark::Kind::Label && part.marks[0].time == 0)
        mark = 0;
    time = mark == Part::NONE ? 0 : part.marks[mark].time;
    label = mark == Part::NONE ? std::string_view() : part.marks[mark].name;
    // Marks at the label's own time that come after it are still ahead. Of an event, the label and
    // another event, all at 1, a jump leaves the second event to fire.
    nextMark = mark + 1;
    refreshChildren();
}

// A stopped movie still fires the events of the moment at which it stands.
double Movie::getSecondsToNextMark() const
{
    if (!isOnStage || nextMark == part.marks.size())
        return NEVER;
    const Mark& mark = part.marks[nextMark];
    if (isPlaying)
        return std::max(0.0, mark.time - time);
    const bool movesOn = mark.kind == Mark::Kind::Label || mark.kind == Mark::Kind::Loop;
    // A label or a loop holds a stopped movie back, and with it the marks behind, even those of
    // the same time.
    return mark.time <= time && !movesOn ? 0 : NEVER;
}

const Mark& Movie::passNextMark()
{
    const Mark& mark = part.marks[nextMark++];
    time = mark.time;
    if (mark.kind == Mark::Kind::Stop)
        isPlaying = false;
    else if (mark.kind == Mark::Kind::Label)
        label = mark.name;
    refreshChildren(); // before a loop too: a child that ends with the round plays again in the next
    if (mark.kind == Mark::Kind::Loop)
        moveTo(mark.name);
    return mark;
}

void Movie::refreshChildren()
{
    // Steps over grandchildren. `until` is exclusive: a part that ends at 2 and one that starts at
    // 2 change places at once.
    for (int next = index + 1; next < part.end; next = animation.movies[next].part.end) {
        Movie& child = animation.movies[next];
        const Part& plan = child.part;
        const bool belongs = isOnStage && plan.from <= time && time < plan.until
            && (plan.during.empty() || std::ranges::count(plan.during, label) > 0);
        if (belongs && !child.isOnStage) {
            child.isOnStage = true;
            child.isVisible = true;
            child.Restart();
        } else if (!belongs && child.isOnStage) {
            child.leaveStage();
        }
    }
}

void Movie::leaveStage()
{
    for (int each = index; each < part.end; ++each)
        animation.movies[each].isOnStage = false;
}

float Movie::get(Property property, float withoutKeys) const
{
    if (part.parent == Part::NONE)
        return withoutKeys;
    // Keys count on the parent's playhead, so a stopped movie still moves while its parent plays.
    return part.tracks[property].valueAt(animation.movies[part.parent].time, withoutKeys);
}

}
