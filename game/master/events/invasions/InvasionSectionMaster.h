/*
 * Reads the presentation of an invasion section from a JSON row and finds that row for a given
 * section.
 */
#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// A declaration is enough here because the header takes sections by reference; the source file
// includes the full class.
class SectionMaster;

// How a section of an invasion is presented.
class InvasionSectionMaster
    : public JsonRow<InvasionSectionMaster, MasterTypes::TYPE_INVASION_SECTION, UnknownId::NONE> {
public:
    // isInvasion compares this with the type of the section's extension, not with getType of this
    // row.
    static constexpr char TYPE_INVASION[] = "invasion";
    static constexpr char INVASION_LINK_TYPE_ASSETSWEB[] = "assets-web";
    static constexpr char INVASION_LINK_TYPE_NEWS[] = "news";

    using JsonRow::JsonRow;

    static bool isInvasion(const SectionMaster& section);
    // Null for a section that isn't presented in a way of its own.
    static Answer of(const SectionMaster& section);

    std::string getID() const { return text("id"); }
    std::string getType() const { return text("type"); }
    std::string getBannerPath() const { return text("banner_path"); }
    std::string getInfoPath() const { return text("info_path"); }
    std::string getHelpPath() const { return text("help_path"); }
    std::string getLink() const { return text("link"); }
    std::string getNewsId() const { return text("news_id"); }
    std::vector<std::string> getDisplayScheduleIds() const { return texts("display_schedule_ids"); }
};

}
