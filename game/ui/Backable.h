#pragma once

namespace korvan {

// How a layer on a scene's back-key stack takes the key. One that isn't a Backable is simply removed.
class Backable {
public:
    // False makes the key do nothing, not even a sound, while this layer is on top.
    virtual bool takesBackKey() const { return true; }
    virtual void handleBackKey() = 0;

protected:
    ~Backable() = default;
};

}
