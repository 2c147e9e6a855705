/*
 * Stores two flags and a callback for others to read; setting them here neither shows a layer nor
 * blocks a touch.
 */
#pragma once

#include "game/platform/Singleton.h"

#include <functional>

namespace korvan {

// Loading state that screens share. A LoadingLayer keeps its own and doesn't look here.
class LoadingManager : public Singleton<LoadingManager> {
public:
    bool getIsLoading() const { return isLoading; }
    void setIsLoading(bool loading) { isLoading = loading; }

    bool getSwallowTouch() const { return swallowTouch; }
    void setSwallowTouch(bool swallow) { swallowTouch = swallow; }

    // Empty until one is set, so test it before calling. The reference shows whatever is set
    // later, so copy it to keep the present one.
    const std::function<void(float)>& getUpdateCallback() const { return updateCallback; }
    void setUpdateCallback(std::function<void(float)> callback) { updateCallback = std::move(callback); }

private:
    std::function<void(float)> updateCallback;
    bool isLoading = false;
    bool swallowTouch = false;
};

}
