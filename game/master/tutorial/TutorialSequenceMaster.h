#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

class TutorialSequenceItem : public NestedJsonRow<TutorialSequenceItem> {
public:
    using NestedJsonRow::NestedJsonRow;

    std::string getContentID() const { return text("content_id"); }
    std::string getUnlockQuest() const { return text("unlock_quest"); }
};

// The lessons of the guided first play, in order. The player's tutorial progress counts its steps from 0.
class TutorialSequenceMaster : public JsonRow<TutorialSequenceMaster, MasterTypes::TYPE_TUTORIAL_SEQUENCE> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    auto getContents() const { return children<TutorialSequenceItem>("contents"); }
};

}
