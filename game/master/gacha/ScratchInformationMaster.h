/*
 * Reads the texts, link and picture paths of a scratch card's information page from its JSON row,
 * each under its own key; ScratchMaster names the page by getScratchInformationMasterId.
 */
#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// The page that explains a scratch card.
class ScratchInformationMaster : public JsonRow<ScratchInformationMaster, MasterTypes::TYPE_SCRATCH_INFORMATION> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::string getLink() const { return text("link"); }
    std::string getPath() const { return text("path"); }
    std::string getNewsId() const { return text("news_id"); }
    std::string getMessage() const { return text("message"); }
    std::string getPrImagePath() const { return text("pr_image_path"); }
    std::string getBgImagePath() const { return text("bg_image_path"); }
};

}
