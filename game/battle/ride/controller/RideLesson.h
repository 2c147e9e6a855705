#pragma once

#include <memory>

namespace korvan {

class TutorialEventMaster;
struct BikeRide;

// A lesson's road steers the bike until the player has been given control, and now and then prompts for a touch.
class RideLesson {
public:
    explicit RideLesson(BikeRide& ride)
        : ride(ride)
    {
    }

    // For the next battle's road.
    void reset();

    void update(float dt);
    void checkTutorialEvents();
    // One that is unknown, or comes while another holds the ride, is dropped: false.
    bool executeTutorialEvent(const std::shared_ptr<TutorialEventMaster>& event);
    void finishTutorial();
    const std::shared_ptr<TutorialEventMaster>& getTutorialEvent() const { return tutorialEvent; }
    void enableTutorialControl() { tutorialControlEnabled = true; }

    // A touch answers the prompt, if one is shown. True when it also moves the bike.
    bool answerWithTap(bool goDown);
    bool answerWithSwipe();

private:
    bool isSteering() const;

    BikeRide& ride;
    std::shared_ptr<TutorialEventMaster> tutorialEvent;
    float tutorialTime = 0;
    bool tutorialControlEnabled = false;
};

}
