#pragma once

#include <memory>

namespace korvan {

class BikeMapSphereGroupInstance;
struct BikeRide;

// The chain of sphere groups that the bike has taken whole. Falls and traps halve it.
class Chain {
public:
    explicit Chain(BikeRide& ride)
        : ride(ride)
    {
    }

    void onGotSphere(const std::shared_ptr<BikeMapSphereGroupInstance>& group, float strength);

    // A fever lets only a forced gain through.
    void increaseChainCount(bool isForced, bool bySphere, int count);
    // By half, unless a guard takes the blow.
    void decreaseChainCount();
    void decreaseChainCount(int count);
    void startChainUp(int count);
    void startChainDown(int count);

    // The longer the chain, the faster the course.
    void updateChainStatus();

private:
    BikeRide& ride;
};

}
