#pragma once

#include "engine/controls/EditBox.h"
#include "engine/scene/Director.h"
#include "game/app/SceneBase.h"
#include "game/base/StringResource.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/ui/dialogs/AbsDialog.h"
#include "game/ui/grid/GridBase.h"
#include "game/ui/header/HeaderNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/OnlineScreen.h"

// The garage as the veteran finds it, over an empty scene and without its story.
enum TopTag { SORT = 17, NEXT = 36 };

class GarageScreen : public support::OnlineScreen {
public:
    explicit GarageScreen(engine::Size display = support::NORMAL_DISPLAY, const std::string& player = "veteran")
        : OnlineScreen(display, player)
    {
        korvan::UserSettings::setReadBikeGarageTutorialNovel("t_bike_garage_00");
        korvan::BikeGarageManager::getInstance()->reset();
    }

    korvan::BikeGarageManager& garage = *korvan::BikeGarageManager::getInstance();

    [[nodiscard]] bool openMenu()
    {
        garage.showBikeGarageMenu();
        settle();
        return shows("Garage");
    }

    // By a tap on a row of the menu.
    [[nodiscard]] bool openFromMenu(const std::string& row)
    {
        if (!openMenu())
            return false;
        wait(0.5f);
        tapText(row);
        return arrive();
    }

    // Waits for a new scene, and until it has slid in.
    [[nodiscard]] bool arrive()
    {
        const int before = scenes;
        const bool changed = waitUntil([&] { return engine::Director::getInstance().getSceneCount() != before; });
        scenes = engine::Director::getInstance().getSceneCount();
        wait(0.6f);
        return changed;
    }

    // Taps a button and waits until whatever it opens is there.
    void press(int tag)
    {
        tap(find({ tag }));
        settle();
    }
    void press(const std::string& text)
    {
        tapText(text);
        settle();
    }

    // Closes whatever lies over the garage's first screen.
    void returnToTop()
    {
        while (findFront<korvan::AbsDialog>()) {
            back();
            settle();
        }
        if (!shows("Take apart")) {
            back();
            EXPECT_TRUE(arrive());
        }
    }

    static std::shared_ptr<korvan::BikeBox> bike(const std::string& id) { return korvan::BikeBox::get(id); }

private:
    int scenes = 1;
};
