/*
 * Declares a list row that is created empty and then filled by setData(), which can be called
 * again to show another bike in the same row.
 */
#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class BikeBox;

// One bike as a row of a list.
class BikeBoxListNode : public engine::Node {
public:
    static engine::Ref<BikeBoxListNode> create(const AssetToken& token)
    {
        return engine::create<BikeBoxListNode>(token);
    }
    bool init(const AssetToken& token);

    void setData(const BikeBox& bike, bool isSelected);

private:
    AssetToken token;
    engine::Ref<LayoutLoaderNode> layout;
};

}
