#pragma once

#include "game/assets/BikeAssetFeature.h"

#include <cstddef>

namespace korvan {

// One line of a constant table that says which assets of the battle a type of skill or ability needs.
template <class Type>
struct FeatureOf {
    Type type;
    BikeAssetFeature::Feature feature;
};

template <class Type, size_t COUNT>
void enableFeatureOf(const FeatureOf<Type> (&table)[COUNT], Type type, BikeAssetFeature& features)
{
    for (const auto& line : table) {
        if (line.type == type)
            features.enableFeature(line.feature);
    }
}

}
