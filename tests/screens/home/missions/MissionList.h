#pragma once

#include "desktop/pilot/Pilot.h"
#include "game/screens/home/missions/HomeOrderLayer.h"
#include "game/screens/home/missions/HomeOrderScene.h"

#include <gtest/gtest.h>

namespace support {

// The missions scene as a player's fingers find it. A row is named by its mission's id, the group's own by "".
class MissionList {
public:
    using Category = korvan::HomeOrderGroupCategory;

    explicit MissionList(desktop::Pilot& pilot)
        : pilot(pilot)
    {
    }

    static korvan::HomeOrderScene* scene() { return engine::runningSceneAs<korvan::HomeOrderScene>(); }
    static korvan::HomeOrderLayer* layer() { return scene()->getLayer(scene()->getCurrentCategory()); }
    static engine::Node* part(int tag) { return layer()->getParent()->getParent()->getChildByTag(tag); }

    static engine::Node* row(const std::string& id)
    {
        const auto& items = layer()->getItemList();
        auto index = std::ranges::find(items, id, &korvan::HomeOrder::getOrderId) - items.begin();
        return layer()->getScrollLayer()->getCell(static_cast<int>(index));
    }
    static engine::Node* partOfRow(const std::string& id, int tag)
    {
        return row(id)->getChildren().front()->getChildByTag(tag);
    }

    void switchTo(Category category)
    {
        constexpr int CLOSED_TABS[] = { 10, 8, 15 };
        pilot.tap(part(CLOSED_TABS[static_cast<int>(category)]));
        pilot.wait(0.3f);
    }

    // These two wait first, since a button rests for a second after a tap.
    void collect(const std::string& id)
    {
        pilot.wait(1);
        pilot.tap(partOfRow(id, 8));
    }
    void collectAll()
    {
        pilot.wait(1);
        pilot.tap(part(1));
    }

    // Until the rewards have been announced, and a dialog that follows them has opened.
    void rest()
    {
        ASSERT_TRUE(pilot.waitUntil([] { return !scene()->getIsGainProcess(); }));
        pilot.wait(0.3f);
    }

private:
    desktop::Pilot& pilot;
};

}
