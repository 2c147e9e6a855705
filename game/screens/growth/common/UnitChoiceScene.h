#pragma once

#include "game/app/SceneBase.h"
#include "game/app/ScreenFrame.h"
#include "game/assets/AssetToken.h"
#include "game/base/Lock.h"
#include "game/ui/units/AbilityRow.h"

namespace korvan {

class FastScrollView;

// A unit's picture and abilities, beside a list of what can become of it. An ability explains itself while the finger
// is on it, unless that came down on the picture: resting there opens the unit's page.
class UnitChoiceScene : public SceneBase {
public:
    using Unit = std::shared_ptr<Unit2>;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Unit& shown);

protected:
    bool init(const AssetToken& granted, const ScreenFrame& frame, Unit shown);

    FastScrollView* getListView() const;
    // False for a second tap, while the next screen opens.
    bool leave();

    engine::Ref<LayoutLoaderNode> baseNode;
    Unit unit;
    Lock lock;

private:
    void listenForFingers();
    bool beginTouch(engine::Point location);
    void endTouch();

    AbilityRow abilities;
    bool isUnitPressed = false;
};

}
