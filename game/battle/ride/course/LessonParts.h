#pragma once

#include "game/battle/ride/course/CourseMap.h"

namespace korvan {

// The pieces with which the road of a lesson begins, and the events on them. Every other road has none.
class LessonParts {
public:
    // At the start of an empty course.
    void lay(CourseMap& map);
    void clear();
    int getCount() const { return count; }

    // The riding lesson's story is called for when the reader has come far enough, and told on flat road.
    void planStory(const CourseMap::Place& reader);
    void endFirstPart();
    void dropPassedPart();

    // Gives each event once.
    const BikeMapTutorialEvent* popTutorialEvent(const CourseMap& map, float x);

private:
    int count = 0;
    CourseMap::Place lastEvent{ 0, -1 };
    bool isStoryPending = false;
};

}
