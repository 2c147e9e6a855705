/*
 * Puts the clock and the schedules of a test into a known state, and turns what objects return
 * into plain vectors and sets that matchers can compare. A test stores its rows first, reads the
 * objects back, and then passes them to each, assetsOf or featuresOf.
 */
#pragma once

#include "game/assets/BikeAssetFeature.h"
#include "game/userdata/clock/Time.h"
#include "tests/support/Device.h"
#include "tests/support/Masters.h"

#include <fmt/ranges.h>

using support::Masters;
using support::parseJson;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::UnorderedElementsAre;

// A device whose clock stands at NOW, between the schedules "past", "open" and "future".
struct ScheduledDevice : support::Device {
    static constexpr long NOW = 1'700'000'000;

    ScheduledDevice()
    {
        korvan::Time::getInstance()->setServerTime(std::to_string(NOW));
        korvan::Time::getInstance()->notifyUpdate();
        // At NOW the first schedule has closed, as 2000 lies before 1700000000, the second has no
        // closing time, and the third has yet to open.
        Masters::put(
            "schedule", R"([{ "id": "past", "open_at": 1000, "close_at": 2000 }, { "id": "open", "open_at": 1000 },
            { "id": "future", "open_at": 2100000000 }])");
    }
};

// What `getter` gives for each of the objects.
template <class Objects, class Getter>
auto each(const Objects& objects, Getter getter)
{
    // decltype does not run the getter, so an empty range is allowed and gives an empty vector.
    // decay_t strips references, so the vector holds copies.
    std::vector<std::decay_t<decltype(std::invoke(getter, *objects.begin()))>> values;
    for (const auto& object : objects)
        values.push_back(std::invoke(getter, object));
    return values;
}

template <class Master>
std::set<std::string> assetsOf(const Master& master)
{
    std::set<std::string> assets;
    master->getRequiredAssets(assets);
    return assets;
}

template <class Master>
std::vector<int> featuresOf(const Master& master)
{
    using korvan::BikeAssetFeature;
    const auto features = std::make_shared<BikeAssetFeature>();
    master->updateAssetFeature(features);

    std::vector<int> enabled;
    // The bound is inclusive, and numbers come out ascending whatever order the master enabled
    // them in.
    for (int number = 0; number <= BikeAssetFeature::GENERATE_AF; ++number) {
        if (features->getFeatureAvailable(BikeAssetFeature::Feature(number)))
            enabled.push_back(number);
    }
    return enabled;
}
